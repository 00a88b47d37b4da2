/*
 * Collects place, dates and additional filters in a draft, shown on tabs, and writes it to the
 * store once the rider asks for the map. The draft starts as a copy of the applied filters; each
 * tab sends its part back through `update`, and a station chosen on another screen arrives as a
 * route parameter and joins it the same way. Closing the screen just drops the draft. Whether
 * anything is set decides three things: the dots on the tabs, whether the main button works, and
 * whether leaving is reported as abandoned.
 */
import { HeaderHeightContext } from '@react-navigation/elements';
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { Page } from '#/components/layouts';
import {
  ActionBar,
  Icon,
  IconButton,
  type IconName,
  PressableWithRipple,
  StyleSheet,
  useStyles,
} from '#/design';
import {
  clearBookingFilters,
  type BookingFilters as Filters,
  setBookingFilters,
} from '#/foundation/actions/map';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { FilterAdditions } from './additions';
import {
  type AttributeGroup,
  hasActiveFilter,
  shouldShowFiltersTab,
  useGetVehicleAttributeGroupsQuery,
} from './attributes';
import { BookingSearch } from './booking-search';
import { FilterCalendar, type OlderCalendar } from './calendar';
import type { MapFilter } from './matching';
import { BookingFiltersTestID } from './test-ids';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /** The station that was chosen on another screen. */
    BookingFilters: { selectedStation?: MapFilter } | undefined;
  }
}

/**
 * `name` is the key of the filters that the tab edits, `report` the word sent to analytics, and
 * `testID` a key of `BookingFiltersTestID`. `as const` keeps them as literals, from which `Tab` is
 * derived.
 */
const tabs = [
  {
    name: 'map',
    report: 'location',
    icon: 'MapPin',
    label: 'Bookings.filters.stations',
    testID: 'locationTab',
  },
  {
    name: 'calendar',
    report: 'dates',
    icon: 'Calendar',
    label: 'Bookings.selectDate',
    testID: 'calendarTab',
  },
  {
    name: 'additionalFilters',
    report: 'filters',
    icon: 'Filters',
    label: 'Map.filters',
    testID: 'filtersTab',
  },
] as const;
type Tab = (typeof tabs)[number]['name'];

/**
 * Typed over all tabs, so a new tab without a test here doesn't compile.
 */
const isSet: { [tab in Tab]: (filters: Filters) => boolean } = {
  map: ({ map }) => Boolean(map.place_name),
  calendar: ({ calendar }) => Boolean(calendar.startTime),
  additionalFilters: ({ additionalFilters }) => hasActiveFilter(additionalFilters),
};

/** Reports riders who leave without having chosen anything. */
function useReportOfLeaving(hasDraft: boolean) {
  const navigation = useAppNavigation();
  const { track } = useAnalytics();
  // A ref, because the listener below is registered once and would otherwise keep the `hasDraft`
  // of its first render.
  const isQuiet = useRef(hasDraft);
  // Has no dependency list on purpose of freshness: it runs after each render and brings the ref
  // up to date.
  useEffect(() => {
    isQuiet.current = hasDraft;
  });
  useEffect(
    () =>
      navigation.addListener('beforeRemove', ({ data }) => {
        // Going back counts as leaving; NAVIGATE and RESET lead to another place in the app and
        // are not reported here.
        const isElsewhere = data.action.type === 'NAVIGATE' || data.action.type === 'RESET';
        if (!isElsewhere && !isQuiet.current) track(AnalyticsEvent.BookingSearchAbandoned);
      }),
    [navigation],
  );
  // Holds just until the next render, whose effect writes `hasDraft` back. The caller must
  // therefore leave in the same handler.
  return () => {
    isQuiet.current = true;
  };
}

/** Where, when and with what the rider wants to drive. The map follows once they say so. */
export function BookingFilters({ OlderCalendar }: { OlderCalendar: OlderCalendar }) {
  const dispatch = useAppDispatch();
  const styles = useStyles(sheet);
  // This header is drawn by the screen itself, so its height is read from the style and given to
  // `HeaderHeightContext` for the page inside. With a top inset of 47 it is 119.
  const { height } = StyleSheet.flatten(styles.header);
  const navigation = useAppNavigation();
  const { track } = useAnalytics();
  const selectedStation = useRoute('BookingFilters').params?.selectedStation;
  const applied = useAppSelector(({ map }) => map.bookingFilters);
  // The applied filters are just the starting value; later changes in the store don't reach an
  // open draft.
  const [draft, setDraft] = useState(applied);
  const [active, setActive] = useState<Tab>('map');
  const { data: groups, isError } = useGetVehicleAttributeGroupsQuery(undefined, {
    refetchOnReconnect: true,
  });
  // Goes over all tabs, not just the offered ones: an additional filter that is set still counts
  // while its tab is hidden.
  const hasDraft = tabs.some(({ name }) => isSet[name](draft));
  const leaveQuietly = useReportOfLeaving(hasDraft);

  // Merges into the latest draft rather than the rendered one, so two changes before a render are
  // both kept.
  const update = (change: Partial<Filters>) => setDraft((before) => ({ ...before, ...change }));
  useEffect(() => {
    // The first tab opens without a press, and presses are what report the others.
    track(AnalyticsEvent.BookingSearchTabViewed, { tab: 'location' });
  }, []);
  useEffect(() => {
    if (!selectedStation) return;
    update({ map: selectedStation });
    // The parameter is emptied once taken, so that it is used one time. This runs the effect
    // again, which then stops at the check above.
    navigation.setParams({ selectedStation: undefined });
  }, [selectedStation]);

  const clearAll = () => {
    track(AnalyticsEvent.BookingSearchCleared, { source: 'search' });
    // With an empty draft, going back would be reported as abandoned on top of being cleared. It
    // comes before `goBack`, which sets off the listener.
    leaveQuietly();
    dispatch(clearBookingFilters());
    navigation.goBack();
  };
  // Needs no `leaveQuietly`: the button is disabled without a draft, and with one the listener is
  // quiet already.
  const showOnMap = () => {
    dispatch(setBookingFilters({ filters: draft, oldFilters: applied }));
    navigation.goBack();
  };

  // Place and dates are offered in any case; just the additional filters depend on the loaded
  // groups and on whether loading them failed.
  const offered = tabs.filter(
    ({ name }) => name !== 'additionalFilters' || shouldShowFiltersTab(groups, isError),
  );
  return (
    <View style={styles.screen} testID={BookingFiltersTestID.screen}>
      <View style={styles.header}>
        <View role="tablist" style={styles.tabs}>
          {offered.map(({ name, report, icon, label, testID }) => (
            <TabButton
              key={name}
              icon={icon}
              label={strings(label)}
              active={name === active}
              hasData={isSet[name](draft)}
              onPress={() => {
                track(AnalyticsEvent.BookingSearchTabViewed, { tab: report });
                setActive(name);
              }}
              testID={BookingFiltersTestID[testID]}
            />
          ))}
        </View>
        <IconButton
          icon="X"
          variant="ghost"
          size="large"
          iconSize={26}
          accessibilityLabel={strings('PointsOfInterest.close')}
          onPress={() => navigation.goBack()}
          testID={BookingFiltersTestID.closeButton}
        />
      </View>
      <HeaderHeightContext value={Number(height)}>
        <Page
          scrollable={false}
          footer={
            <ActionBar
              main={{
                title: strings('Bookings.filters.showOnMap'),
                onPress: showOnMap,
                disabled: !hasDraft,
                testID: BookingFiltersTestID.showOnMapButton,
              }}
              second={{
                title: strings('Bookings.filters.clearAll'),
                onPress: clearAll,
                testID: BookingFiltersTestID.clearAllButton,
              }}
            />
          }
        >
          {active === 'map' && (
            <BookingSearch place={draft.map} updateData={(map) => update({ map })} draft={draft} />
          )}
          {active === 'calendar' && (
            <FilterCalendar
              calendar={draft.calendar}
              updateData={(calendar) => update({ calendar })}
              OlderCalendar={OlderCalendar}
            />
          )}
          {active === 'additionalFilters' && (
            <FilterAdditions
              groups={draft.additionalFilters as AttributeGroup[]}
              updateData={(additionalFilters) => update({ additionalFilters })}
            />
          )}
        </Page>
      </HeaderHeightContext>
    </View>
  );
}

interface TabButtonProps {
  icon: IconName;
  label: string;
  active: boolean;
  /**
   * Puts a dot on the icon. It follows the draft, so it appears before anything is applied.
   */
  hasData: boolean;
  onPress(): void;
  testID: string;
}

function TabButton({ icon, label, active, hasData, onPress, testID }: TabButtonProps) {
  const styles = useStyles(sheet);
  return (
    <PressableWithRipple
      role="tab"
      aria-selected={active}
      accessibilityLabel={label}
      onPress={onPress}
      style={styles.tab}
      testID={testID}
    >
      <Icon name={icon} size="6" color={active ? 'brand.base' : 'icon.sub'} />
      {hasData && <View style={styles.dot} />}
    </PressableWithRipple>
  );
}

/**
 * The header's height must remain a plain number, as `BookingFilters` reads it back. The top inset
 * is both in the height and in the padding, which leaves 72 below the status bar for tabs and
 * close button.
 */
const sheet = StyleSheet.create(({ colors, spacing }, { insets }) => ({
  screen: { flex: 1, backgroundColor: colors.bg.white },
  header: {
    height: insets.top + 72,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: insets.top,
    paddingEnd: spacing['2'],
    borderBottomWidth: 1,
    borderBottomColor: colors.stroke.soft,
  },
  tabs: { flexDirection: 'row' },
  tab: {
    width: 75,
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderEndWidth: 1,
    borderEndColor: colors.stroke.soft,
  },
  dot: {
    position: 'absolute',
    top: 8,
    end: 20,
    width: 10,
    height: 10,
    borderRadius: 5,
    backgroundColor: colors.state.error.base,
  },
}));
