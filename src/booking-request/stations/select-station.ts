import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { Branch } from '#/foundation/records';
import { useRequestCompatibleBranchesQuery } from '../service';
import { useBookingRequest } from '../state';

/** Whether the rider chooses where the trip begins, or where it ends. */
export type StationMode = 'start' | 'end';

export function useSelectStation(mode: StationMode) {
  const { setStartStation, setEndStation } = useBookingRequest();
  const { track } = useAnalytics();
  return (station: Branch) => {
    const event = { stationId: station.id, stationName: station.name, flow: 'new' } as const;
    if (mode === 'start') {
      track(AnalyticsEvent.StartLocationSelected, event);
      setStartStation(station);
    } else {
      track(AnalyticsEvent.ReturnLocationSelected, event);
      setEndStation(station);
    }
  };
}

/** The stations where the vehicle can be returned. All who ask share the answer. */
export function useReturnStations(options: { skip?: boolean; refetchOnMountOrArgChange?: boolean } = {}) {
  const { branchId, editMode, bookingId } = useBookingRequest().state;
  return useRequestCompatibleBranchesQuery(
    { branchId: branchId as number, excludeBookingId: editMode && bookingId },
    { ...options, skip: options.skip || !branchId },
  );
}
