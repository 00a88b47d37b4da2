import { setBookingData } from '#/foundation/actions/map';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { RouteOf } from '#/foundation/navigation';
import { useAppDispatch } from '#/foundation/store';
import { returnToCalendar } from './return-to-calendar';
import { StationPicker } from './station-picker';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /** `branchId` is the station where the trip begins. */
    ReturnStationSelectionScreen: { branchId?: number } | undefined;
  }
}

export function ReturnStationSelectionScreen({ route }: { route: RouteOf<'ReturnStationSelectionScreen'> }) {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  return (
    <StationPicker
      startStationId={route.params?.branchId}
      onPick={(endStation) => {
        const { id: stationId, name: stationName } = endStation;
        track(AnalyticsEvent.ReturnLocationSelected, { stationId, stationName, flow: 'legacy' });
        dispatch(setBookingData({ endBranchId: stationId, endStation }));
        returnToCalendar();
      }}
    />
  );
}
