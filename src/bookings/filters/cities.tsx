/*
 * Lets the rider pick a place to book by city: one screen lists the cities, the next the stations
 * of the chosen one. The typed text is state of the screen and narrows what the query hook has
 * returned, so typing sends no request of its own. From the second screen the path splits: a
 * single station goes to the filters screen as a route parameter, while the whole city is written
 * to the store by `useApplyMapFilter` and shown on the map. The draft of the filters screen rides
 * along in the route parameters, so that its calendar and additional filters can be applied with
 * the city.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useSearchBookableBranchesQuery } from '#/backend/queries';
import { RootRoute } from '#/backend/routes';
import { HeadedPage } from '#/components/layouts';
import { ActionBar, EmptyState, FlatList, IconButton, ListRow, StyleSheet, useStyles } from '#/design';
import { clearBookingFilters, setBookingFilters } from '#/foundation/actions/map';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { getState, useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useGetBookingCitiesQuery } from '../service';
import { type FilterDraft, useOpenStation, useWithDistance } from './booking-search';
import {
  filterCities,
  filterStations,
  type MapFilter,
  stationsInCity,
  stationsToMapFilter,
  stationToMapFilter,
} from './matching';
import { GroupHeader, SearchInput, StationResultRow } from './rows';
import { BookingCitiesTestID } from './test-ids';

declare module '#/foundation/navigation' {
  // Merged into the navigation module's own interface, which is how `useRoute` learns the
  // parameters of these two screens.
  interface RouteParams {
    /**
     * May be opened without parameters, hence the `params?.draft` in the screen. The stations
     * screen can't do without its city and reads `params` directly.
     */
    BookingCities: { draft?: FilterDraft } | undefined;
    BookingCityStations: { city: string; draft?: FilterDraft };
  }
}

/** Leaves the whole search. */
export function SearchCloseButton({ testID }: { testID?: string }) {
  const navigation = useAppNavigation();
  const { track } = useAnalytics();
  return (
    <IconButton
      icon="X"
      variant="ghost"
      size="large"
      iconSize={26}
      accessibilityLabel={strings('PointsOfInterest.close')}
      onPress={() => {
        // Reported here by hand: the `beforeRemove` listener of the filters screen skips NAVIGATE
        // actions, so leaving this way is not counted there as well.
        track(AnalyticsEvent.BookingSearchAbandoned);
        navigation.navigate('Map');
      }}
      testID={testID}
    />
  );
}

/** Shows a place on the map, with what was chosen on the filters screen. */
export function useApplyMapFilter() {
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  return (map: MapFilter, draft?: FilterDraft) => {
    // Read when the function is called, not when the hook renders, so the filters are current
    // without a subscription to the store.
    const oldFilters = getState().map.bookingFilters;
    // The draft wins over the applied filters key by key, and without a draft the applied ones
    // stay. The `map` of both is left out, because the place passed in replaces it: a draft with
    // place A and a calendar, applied with place B, gives B with that calendar.
    const { calendar, additionalFilters } = { ...oldFilters, ...draft };
    dispatch(setBookingFilters({ filters: { calendar, additionalFilters, map }, oldFilters }));
    navigation.navigate('Map');
  };
}

/** The cities with stations to book at. */
export function BookingCitiesScreen() {
  const styles = useStyles(sheet);
  const navigation = useAppNavigation();
  const { track } = useAnalytics();
  // Not used by this screen, just handed on to the stations screen, which applies it with the
  // city.
  const draft = useRoute('BookingCities').params?.draft;
  const [text, setText] = useState('');
  const { data, isLoading, isError, error, refetch } = useGetBookingCitiesQuery();
  // While there is no data this is an empty list, and with no text typed it holds each city that
  // has stations. The header counts this list, so its number falls as the rider types.
  const cities = filterCities(data, text);
  return (
    <HeadedPage
      title={strings('BookingCities.title')}
      onBack={() => navigation.goBack()}
      action={<SearchCloseButton testID={BookingCitiesTestID.closeButton} />}
      scrollable={false}
      testID={BookingCitiesTestID.screen}
    >
      <SearchInput
        value={text}
        onChangeText={setText}
        placeholder={strings('BookingCities.searchPlaceholder')}
        testID={BookingCitiesTestID.searchInput}
        clearButtonTestID={BookingCitiesTestID.searchClearButton}
      />
      <FlatList
        style={styles.list}
        data={cities}
        isLoading={isLoading}
        isError={isError}
        error={error}
        onRetry={refetch}
        keyExtractor={({ city }) => city}
        keyboardShouldPersistTaps="handled"
        ListHeaderComponent={
          <View style={styles.inset}>
            <GroupHeader
              icon="Navigation"
              title={strings('BookingCities.resultsHeader', { count: cities.length })}
            />
          </View>
        }
        ListEmptyComponent={
          <EmptyState title={strings('BookingCities.noMatch')} testID={BookingCitiesTestID.noMatchText} />
        }
        renderItem={({ item: { city, stationCount } }) => (
          <View style={styles.line}>
            <ListRow
              // The count begins with the dot that parts it from the name.
              title={`${city} ${
                stationCount === 1
                  ? strings('BookingCities.stationCountOne')
                  : strings('BookingCities.stationCount', { count: stationCount })
              }`}
              onPress={() => {
                track(AnalyticsEvent.BookingSearchCitySelected, { city, stationCount });
                navigation.navigate(RootRoute.BookingCityStations, { city, draft });
              }}
              testID={BookingCitiesTestID.cityRow}
            />
          </View>
        )}
      />
    </HeadedPage>
  );
}

/** The stations of a city. The rider takes one of them for the filters, or shows all of them on the map. */
export function BookingCityStationsScreen() {
  const dispatch = useAppDispatch();
  const styles = useStyles(sheet);
  const navigation = useAppNavigation();
  const { track } = useAnalytics();
  const { city, draft } = useRoute('BookingCityStations').params;
  const [text, setText] = useState('');
  // `currentData` belongs to the present city alone; `data` could still hold the answer for the
  // previous argument while a new one loads.
  const { currentData, isLoading, isError, error, refetch } = useSearchBookableBranchesQuery(city);
  // The search answer is narrowed to stations whose address names this very city, whatever the
  // case or outer spaces.
  const inCity = stationsInCity(currentData, city);
  // Each station is already wrapped with its distance here, so `filterStations` is asked about one
  // at a time: a list of length 0 drops the row, a list of length 1 keeps it.
  const stations = useWithDistance(inCity).filter(({ station }) => filterStations([station], text).length);
  // Built from `inCity`, not from `stations`: the map gets the whole city even while typed text
  // hides some rows. It is undefined when no station has coordinates, and that disables the
  // button.
  const whole = stationsToMapFilter(city, inCity);
  const apply = useApplyMapFilter();
  const openStation = useOpenStation('city');
  return (
    <HeadedPage
      title={city}
      onBack={() => navigation.goBack()}
      action={<SearchCloseButton testID={BookingCitiesTestID.cityCloseButton} />}
      scrollable={false}
      testID={BookingCitiesTestID.cityScreen}
      footer={
        <ActionBar
          main={{
            title: strings('Bookings.filters.showOnMap'),
            onPress: () => whole && apply(whole, draft),
            disabled: !whole,
            testID: BookingCitiesTestID.cityShowOnMapButton,
          }}
          second={{
            title: strings('Bookings.filters.clearAll'),
            onPress: () => {
              track(AnalyticsEvent.BookingSearchCleared, { source: 'city' });
              // The draft is not passed on from here, so what was chosen but not yet applied goes
              // the same way as the applied filters.
              dispatch(clearBookingFilters());
              navigation.navigate('Map');
            },
            testID: BookingCitiesTestID.cityClearAllButton,
          }}
        />
      }
    >
      <SearchInput
        value={text}
        onChangeText={setText}
        placeholder={strings('Bookings.filters.mapFilterPlaceholder')}
        testID={BookingCitiesTestID.citySearchInput}
        clearButtonTestID={BookingCitiesTestID.citySearchClearButton}
      />
      <FlatList
        style={styles.list}
        data={stations}
        isLoading={isLoading}
        isError={isError}
        error={error}
        onRetry={refetch}
        keyExtractor={({ station }) => `${station.id}`}
        keyboardShouldPersistTaps="handled"
        ListHeaderComponent={
          <View style={styles.inset}>
            <GroupHeader
              icon="FlagLine"
              title={strings('Bookings.filters.stationsHeader', { count: stations.length })}
            />
          </View>
        }
        ListEmptyComponent={<EmptyState title={strings('Bookings.filters.noStations')} />}
        renderItem={({ item: { station, distanceKm } }) => (
          <View style={[styles.line, styles.inset]}>
            <StationResultRow
              station={station}
              distanceKm={distanceKm}
              onPress={() => {
                track(AnalyticsEvent.BookingSearchCityStationSelected, { branchId: station.id });
                // Just the station travels. The filters screen keeps its draft in its own state
                // and merges this in as the `map` part, leaving the calendar and the additional
                // filters there untouched.
                navigation.navigate(RootRoute.BookingFilters, {
                  selectedStation: stationToMapFilter(station),
                });
              }}
              onInfoPress={() => openStation(station)}
              testID={BookingCitiesTestID.cityStationRow}
              infoButtonTestID={BookingCitiesTestID.cityStationInfoButton}
            />
          </View>
        )}
      />
    </HeadedPage>
  );
}

/**
 * `inset` gives back exactly the margin that `list` takes away. Headers and station rows need it,
 * while the city rows go without, since a `ListRow` has its own.
 */
const sheet = StyleSheet.create(({ colors, spacing }) => ({
  // A `ListRow` brings the page's margin with it, so the list goes from edge to edge.
  list: { marginHorizontal: -spacing['4'] },
  inset: { paddingHorizontal: spacing['4'] },
  line: { borderBottomWidth: 1, borderBottomColor: colors.stroke.soft },
}));
