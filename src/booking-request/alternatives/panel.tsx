import { type ReactElement, useEffect, useRef, useState } from 'react';
import { FlatList, View } from 'react-native';
import { ActivityIndicator, Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { now } from '#/foundation/dates/clock';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { AlertCard } from '#/payment/products/alert-card';
import { useTripTypeAvailability } from '../categories/trip-types';
import { refreshAvailability } from '../service';
import { useBookingRequest } from '../state';
import { roundDateUpToStep } from '../time-slots';
import { AlternativeTimeSlotItem, NearbyStationItem } from './items';
import { type NearbyStationRow, useNearbyStations } from './nearby';
import { NoCategoriesAvailable } from './no-categories-available';
import { BookingTabs } from './tabs';
import { type AlternativeTimeSlot, useAlternativeTimeSlots } from './time-slots';

const FLOW = { flow: 'new' } as const;
type Tab = 'alternativeTimes' | 'nearbyStations';

interface Props {
  stationName: string;
  listHeaderComponent: ReactElement;
  onAlternativeSelected?(): void;
}

/** What is free at another time or not far away, for when nothing is free as the rider wants it. */
export function BookingAlternatives({ stationName, listHeaderComponent, onAlternativeSelected }: Props) {
  const { track } = useAnalytics();
  const styles = useThemedStyles(stylesFn);
  const { state, patch, setStartStation, setStartTime, setEndTime } = useBookingRequest();
  const { guardTripTypeSelected } = useTripTypeAvailability();
  const dispatch = useAppDispatch();
  const times = useAlternativeTimeSlots(true, stationName);
  const nearby = useNearbyStations(true);
  const [chosenTab, setChosenTab] = useState<Tab>();
  useReport(times, nearby);

  const { alternatives, stepMinutes } = times;
  const { stations } = nearby;
  const hasTimes = Boolean(state.startTime && state.endTime);

  const chooseTime = (alternative: AlternativeTimeSlot) => {
    if (!guardTripTypeSelected()) return;
    const next = roundDateUpToStep(new Date(now()), stepMinutes, state.startStation?.timeZoneId);
    const startTime = new Date(Math.max(+alternative.startTime, +next));
    const { endTime, badges } = alternative;
    if (startTime >= endTime) {
      // The free time has ended while the rider was reading.
      dispatch(refreshAvailability());
      return;
    }
    patch({ pendingVehicleCategoryId: undefined });
    setStartTime(startTime);
    setEndTime(endTime);
    track(AnalyticsEvent.AlternativeTimeSlotSelected, {
      startTime: startTime.toISOString(),
      endTime: endTime.toISOString(),
      badges,
      ...FLOW,
    });
    onAlternativeSelected?.();
  };
  const chooseStation = ({ station, stationName, distanceKm }: NearbyStationRow) => {
    if (!guardTripTypeSelected()) return;
    track(AnalyticsEvent.NearbyStationSelected, {
      stationId: station.id,
      stationName,
      distanceKm,
      ...FLOW,
    });
    setStartStation({ ...station, types: [] });
  };

  /** What stands in the place of an empty list. */
  const emptyArea = ({ isLoading, isError }: { isLoading: boolean; isError: boolean }, text?: string) => {
    if (isLoading) return <ActivityIndicator size="large" />;
    if (isError) return <AlertCard severity="error" message={strings('BookingRequest.alternatives.error')} />;
    return text ? (
      <Text color="text.600" textAlign="center">
        {text}
      </Text>
    ) : null;
  };
  const header = (
    <>
      {listHeaderComponent}
      <NoCategoriesAvailable />
    </>
  );
  const page = { showsVerticalScrollIndicator: false, contentContainerStyle: styles.page };

  if (!hasTimes || (!alternatives.length && !stations.length)) {
    const both = {
      isLoading: times.isLoading || nearby.isLoading,
      isError: times.isError || nearby.isError,
    };
    return (
      <FlatList
        {...page}
        data={[]}
        renderItem={null}
        ListHeaderComponent={header}
        ListFooterComponent={hasTimes ? <View style={styles.empty}>{emptyArea(both)}</View> : null}
      />
    );
  }

  const activeTab =
    chosenTab ?? (alternatives.length || !stations.length ? 'alternativeTimes' : 'nearbyStations');
  const top = (
    <>
      {header}
      <BookingTabs<Tab>
        tabs={[
          {
            key: 'alternativeTimes',
            label: strings('BookingRequest.alternatives.tabs.alternativeTimes'),
            count: alternatives.length,
          },
          {
            key: 'nearbyStations',
            label: strings('BookingRequest.alternatives.tabs.nearbyStations'),
            count: stations.length,
          },
        ]}
        activeKey={activeTab}
        onChange={setChosenTab}
      />
    </>
  );
  return activeTab === 'nearbyStations' ? (
    <FlatList
      {...page}
      key={activeTab}
      data={stations}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <NearbyStationItem item={item} onPress={chooseStation} />}
      ListHeaderComponent={top}
      ListEmptyComponent={
        <View style={styles.empty}>{emptyArea(nearby, strings('BookingRequest.nearby.noStations'))}</View>
      }
    />
  ) : (
    <FlatList
      {...page}
      key={activeTab}
      data={alternatives}
      // Two free times of a vehicle can begin together once the past is cut off.
      keyExtractor={({ id, endTime }) => `${id}-${+endTime}`}
      renderItem={({ item }) => (
        <AlternativeTimeSlotItem
          item={item}
          onPress={chooseTime}
          timeZoneId={state.startStation?.timeZoneId}
        />
      )}
      ListHeaderComponent={top}
      ListEmptyComponent={
        <View style={styles.empty}>
          {emptyArea(times, strings('BookingRequest.alternatives.noAlternatives'))}
        </View>
      }
    />
  );
}

/** Reports the alternatives, once for each station and time. */
function useReport(
  times: ReturnType<typeof useAlternativeTimeSlots>,
  nearby: ReturnType<typeof useNearbyStations>,
) {
  const { track } = useAnalytics();
  const { startStation, startTime, endTime, editMode } = useBookingRequest().state;
  const reported = useRef(new Set<string>());
  const alternativeSlotsCount = times.alternatives.length;
  const nearbyStationsCount = nearby.stations.length;
  const isOpen = times.isLoading || times.isError || nearby.isLoading || nearby.isError;
  useEffect(() => {
    if (!startTime || !endTime || isOpen) return;
    const window = { startTime: startTime.toISOString(), endTime: endTime.toISOString() };
    const key = [startStation?.id ?? '', window.startTime, window.endTime].join('|');
    if (reported.current.has(key)) return;
    reported.current.add(key);
    track(AnalyticsEvent.BookingAlternativesShown, {
      alternativeSlotsCount,
      nearbyStationsCount,
      ...FLOW,
    });
    if (editMode) return;
    track(AnalyticsEvent.BookingNoVehiclesAvailable, {
      stationId: startStation?.id as number,
      stationName: startStation?.name as string,
      ...window,
      nearbyStationsCount,
      ...FLOW,
    });
  }, [startStation, startTime, endTime, editMode, isOpen, alternativeSlotsCount, nearbyStationsCount]);
}

const stylesFn = createWithTheme(({ metrics: { spacing } }) => ({
  page: { paddingHorizontal: spacing.md, paddingTop: spacing.xs, paddingBottom: spacing.xxl },
  empty: { paddingVertical: spacing.lg },
}));
