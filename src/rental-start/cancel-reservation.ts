import { useSelectedVehicle } from '#/backend/queries';
import { Settings, useSettings } from '#/components/settings';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { distance } from '#/foundation/geometry';
import { getCoordinates } from '#/foundation/position';
import type { GeoPoint } from '#/foundation/records';
import { useAppDispatch } from '#/foundation/store';
import { useActiveReservation, useSheetNavigation } from '#/map/sheets';
import { cancelReservation } from '#/rental/actions';
import { useOneAtATime } from './one-at-a-time';

/** Who never reached the vehicle can't say what is wrong with it. Unknown places count as too far. */
async function isTooFar(position: GeoPoint | undefined, metres: number) {
  const [latitude, longitude] = await getCoordinates();
  const [vehicleLongitude, vehicleLatitude] = position?.coordinates ?? [];
  if (latitude == null || longitude == null || vehicleLatitude == null || vehicleLongitude == null)
    return true;
  return distance(latitude, longitude, vehicleLatitude, vehicleLongitude, 'K') > metres / 1000;
}

/** Gives the held vehicle back: at once, or after the questions that the operator has. */
export function useCancelReservation() {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const sheets = useSheetNavigation();
  const once = useOneAtATime();
  const rental = useSettings().getSetting(Settings.RENTAL);
  const { reservation, isActiveReservation } = useActiveReservation();
  const { data: vehicle } = useSelectedVehicle(reservation?.vehicle?.id);

  return () =>
    once(async () => {
      const rentalId = isActiveReservation && reservation?.id;
      if (!rentalId) return;
      const {
        cancelReservationConfirmation: isConfirmed,
        cancelReservationFeedback: wantsReasons,
        cancelReservationFeedbackMaxDistance: most,
      } = rental;
      if (!isConfirmed && !wantsReasons) {
        track(AnalyticsEvent.ReservationCancelTapped, { rentalId, vehicleTooFar: false });
        sheets.popToTop();
        dispatch(cancelReservation({ rentalId }));
        return;
      }
      const metres = Number(most) || 0;
      const vehicleTooFar =
        Boolean(wantsReasons && metres) && (await isTooFar(reservation.vehicle.position, metres));
      track(AnalyticsEvent.ReservationCancelTapped, { rentalId, vehicleTooFar });
      sheets.navigate('CancelReservation', { rentalId, categoryId: vehicle?.categoryId, vehicleTooFar });
    });
}
