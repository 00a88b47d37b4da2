/*
 * Lets the rider search for a station or an address and passes the chosen one to the filters as a
 * place. useBookingSearch holds the text and the results, and calls updateData when a row is
 * selected. Stations get their distance from the rider before they are drawn, and a station's info
 * button opens its page without choosing it. While there are no results, the screen shows the
 * place chosen so far or a hint. The row for browsing cities appears in both cases if the settings
 * allow it.
 */
import { useMemo } from 'react';
import { ScrollView, View } from 'react-native';
import { selectUserPosition } from '#/backend/auth/selectors';
import { RootRoute } from '#/backend/routes';
import { useSettings } from '#/components/settings';
import { PressableWithRipple, StyleSheet, Text, useStyles } from '#/design';
import type { BookingFilters } from '#/foundation/actions/map';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import type { Branch } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import {
  type MapFilter,
  parseUserPosition,
  stationLabel,
  stationToMapFilter,
  withDistance,
} from './matching';
import { BrowseCitiesRow, ResultGroup, SearchInput, StationResultRow } from './rows';
import { BookingFiltersTestID } from './test-ids';
import { useBookingSearch } from './use-booking-search';

/** What is chosen on the filters screen and not on the map yet. */
export type FilterDraft = Pick<BookingFilters, 'calendar' | 'additionalFilters'>;

/** The stations with their distance from the rider, which changes with each step that they take. */
export function useWithDistance(stations?: readonly Branch[]) {
  // The position is kept as text in the store and parsed within the memo. The list is calculated
  // again when the stations or that text change, and missing stations count as an empty list.
  const position = useAppSelector(selectUserPosition);
  return useMemo(() => withDistance(stations ?? [], parseUserPosition(position)), [stations, position]);
}

/** Opens a station's own page. `source` is for the operators' reports. */
export function useOpenStation(source: 'search' | 'city') {
  const navigation = useAppNavigation();
  const { track } = useAnalytics();
  // The returned function takes the whole station but passes on only its id, to the report as well
  // as to the page.
  return ({ id: branchId }: Branch) => {
    track(AnalyticsEvent.StationDetailsOpened, { branchId, source });
    navigation.navigate(RootRoute.StationDetails, { branchId });
  };
}

/**
 * `place` is the choice so far, and its place_name also serves as the first search text. `draft`
 * is not used for the search; it is only handed on to the cities screen.
 */
interface BookingSearchProps {
  place: MapFilter;
  updateData(place: MapFilter): void;
  draft: FilterDraft;
}

export function BookingSearch({ place, updateData, draft }: BookingSearchProps) {
  const styles = useStyles(sheet);
  const navigation = useAppNavigation();
  const { track } = useAnalytics();
  // Without the setting, or without any properties, browsing is off.
  const canBrowse = Boolean(useSettings().booking.properties?.cityBrowsingEnabled);
  // A place without a name gives an empty search text. updateData goes into the hook, so the rows
  // below call `select` and not updateData.
  const { query, results, onChangeText, select } = useBookingSearch(place.place_name ?? '', updateData);
  // This array is new whenever the position changes, while results.stations is not touched by
  // that. The group gets both, as `items` and `found`, so that it can tell a new search from a
  // rider who has moved and keep its list unfolded.
  const stations = useWithDistance(results?.stations);
  const openStation = useOpenStation('search');

  // Either the row or false, for which React draws nothing, so it can stand in both branches below
  // without another check.
  const cities = canBrowse && (
    <BrowseCitiesRow
      onPress={() => {
        track(AnalyticsEvent.BookingSearchCitiesOpened);
        // The draft goes along because its period and attributes are not on the map yet, so the
        // cities screen could not read them there.
        navigation.navigate(RootRoute.BookingCities, { draft });
      }}
    />
  );
  // Results replace the hint as soon as they exist, even when both groups are empty, as each group
  // has its own text for that. For stations this text differs between a failed load and a search
  // without a match. Taps on rows work while the keyboard is open, since the list sets
  // keyboardShouldPersistTaps to "handled".
  return (
    <View style={styles.whole}>
      <SearchInput
        value={query}
        onChangeText={onChangeText}
        placeholder={strings('Bookings.filters.mapFilterPlaceholder')}
        autoFocus
        testID={BookingFiltersTestID.searchInput}
        clearButtonTestID={BookingFiltersTestID.searchClearButton}
      />
      {results ? (
        <ScrollView
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode="on-drag"
          showsVerticalScrollIndicator={false}
          contentContainerStyle={styles.results}
        >
          <ResultGroup
            icon="FlagLine"
            title={strings('Bookings.filters.stations')}
            items={stations}
            found={results.stations}
            keyExtractor={({ station }) => station.id}
            renderItem={({ station, distanceKm }) => (
              <StationResultRow
                station={station}
                distanceKm={distanceKm}
                onPress={() => select('stations', stationLabel(station), stationToMapFilter(station))}
                onInfoPress={() => openStation(station)}
                testID={BookingFiltersTestID.stationRow}
                infoButtonTestID={BookingFiltersTestID.stationInfoButton}
              />
            )}
            emptyText={strings(
              results.stationsFailed ? 'Bookings.filters.stationsUnavailable' : 'Bookings.filters.noStations',
            )}
            seeAllText={strings('Bookings.filters.seeAllStations', { count: stations.length })}
            headerTestID={BookingFiltersTestID.stationsGroupHeader}
            emptyTestID={BookingFiltersTestID.stationsEmptyText}
          />
          <ResultGroup
            icon="MapPinOutline"
            title={strings('Bookings.filters.addresses')}
            items={results.addresses}
            found={results.addresses}
            keyExtractor={({ id }) => id}
            renderItem={(address) => (
              <PressableWithRipple
                accessibilityRole="button"
                onPress={() => select('addresses', address.place_name, address)}
                style={styles.address}
                testID={BookingFiltersTestID.addressRow}
              >
                <Text variant="paragraph.medium" numberOfLines={1}>
                  {address.place_name}
                </Text>
              </PressableWithRipple>
            )}
            emptyText={strings('Bookings.filters.noAddresses')}
            seeAllText={strings('Bookings.filters.seeAllAddresses', { count: results.addresses.length })}
            headerTestID={BookingFiltersTestID.addressesGroupHeader}
            emptyTestID={BookingFiltersTestID.addressesEmptyText}
          />
          {cities}
        </ScrollView>
      ) : (
        <>
          {cities}
          <View style={styles.hint}>
            <Text
              variant="paragraph.small"
              color="text.sub"
              textAlign="center"
              testID={BookingFiltersTestID[place.place_name ? 'selectedResultText' : 'searchHintText']}
            >
              {place.place_name
                ? strings('Bookings.filters.selectedResult', { name: place.place_name })
                : strings('Bookings.filters.emptyState')}
            </Text>
          </View>
        </>
      )}
    </View>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  whole: { flex: 1, gap: spacing['4'] },
  results: { gap: spacing['6'], paddingBottom: spacing['4'] },
  address: { minHeight: 52, justifyContent: 'center' },
  hint: { flex: 1, justifyContent: 'center', padding: spacing['6'] },
}));
