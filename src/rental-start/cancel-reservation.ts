import { useState } from 'react';
import { useSelectedVehicle } from '#/backend/queries';
import { Settings, useSettings } from '#/components/settings';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { distance } from '#/foundation/places/geometry';
import { getCoordinates } from '#/foundation/places/position';
import type { GeoPoint } from '#/foundation/records';
import { getState, type RootState, useAppDispatch } from '#/foundation/store';
import { useActiveReservation, useSheetNavigation } from '#/map/sheets';
import { cancelReservation } from '#/rental/actions';
import { selectAllRentals } from '#/rental/selectors';
import { useOneAtATime } from './one-at-a-time';

/**
 * Whether the rider never reached the vehicle, and so can't say what is wrong with it. Unknown places count as too
 * far.
 */
async function isTooFar(position: GeoPoint | undefined, metres: number) {
  const [latitude, longitude] = await getCoordinates();
  const [vehicleLongitude, vehicleLatitude] = position?.coordinates ?? [];
  if (latitude == null || longitude == null || vehicleLatitude == null || vehicleLongitude == null)
    return true;
  return distance(latitude, longitude, vehicleLatitude, vehicleLongitude, 'K') > metres / 1000;
}

const isHeld = (state: RootState, rentalId: number) =>
  selectAllRentals(state).some((rental) => rental.id === rentalId && rental.state === 'RESERVATION');

/** Gives the held vehicle back: at once, or after the questions that the operator has. */
export function useCancelReservation() {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const sheets = useSheetNavigation();
  const once = useOneAtATime();
  const rental = useSettings().getSetting(Settings.RENTAL);
  const { reservation, isActiveReservation } = useActiveReservation();
  const { data: vehicle } = useSelectedVehicle(reservation?.vehicle?.id);
  // Between high walls a phone looks for its place for up to 20 seconds.
  const [isLocating, setIsLocating] = useState(false);

  const cancel = () =>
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
      const isDistanceAsked = Boolean(wantsReasons && metres);
      setIsLocating(isDistanceAsked);
      const vehicleTooFar = isDistanceAsked && (await isTooFar(reservation.vehicle?.position, metres));
      setIsLocating(false);
      // The hold may have been started, given back elsewhere or run out meanwhile.
      if (isDistanceAsked && !isHeld(getState(), rentalId)) return;
      track(AnalyticsEvent.ReservationCancelTapped, { rentalId, vehicleTooFar });
      sheets.navigate('CancelReservation', { rentalId, categoryId: vehicle?.categoryId, vehicleTooFar });
    });
  return { cancel, isLocating };
}
