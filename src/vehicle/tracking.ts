import { useCallback } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useSheetRoute } from '#/map/sheets';

/** Lets each opening of a sheet through once, however often it is drawn. It remembers the last one only. */
export function createSheetTrackingGuard() {
  let last = '';
  return (routeKey: string | undefined, id: number | string) => {
    const opening = `${routeKey}:${id}`;
    if (opening === last) return false;
    last = opening;
    return true;
  };
}

interface Subject {
  vehicleId?: number;
  rentalId?: number;
}

/** Reports the smaller actions of a vehicle's sheets, such as "directions". */
export function useTrackVehicleSheetAction() {
  const { track } = useAnalytics();
  const sheet = useSheetRoute()?.name;
  return useCallback(
    (action: string, { vehicleId, rentalId }: Subject) =>
      track(AnalyticsEvent.VehicleSheetActionTapped, { action, sheet, vehicleId, rentalId }),
    [track, sheet],
  );
}
