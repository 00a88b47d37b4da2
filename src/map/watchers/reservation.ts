import { useEffect, useRef } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { hasTimePassed, type Time } from '#/foundation/dates/time-spans';
import type { Rental } from '#/foundation/records';
import { getState, useAppDispatch } from '#/foundation/store';
import { listenerMiddleware } from '#/foundation/workflow/listeners';
import {
  cancelReservationFail,
  getActiveRentalSuccess,
  openActiveBookingDialog,
  selectSharingVehicle,
} from '#/rental/actions';
import { selectAllRentals, selectSelectedVehicle, selectVehicleCategories } from '#/rental/selectors';
import { buildHoldEndedParams } from '#/rental/trip-analytics';
import { useActiveReservation, useSheetNavigation } from '../sheets';

const SECOND = 1000;

/** Opens the sheet of a hold, wherever the hold was made, and ends the hold when its time is over. */
export function useReservationExpiryWatcher() {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  const { navigate, dismiss } = useSheetNavigation();
  const { isActiveReservation, reservation } = useActiveReservation();
  const hold = isActiveReservation ? reservation : undefined;
  const vehicleId = hold?.vehicle?.id;
  const endTime = hold?.endTime;

  useEffect(() => {
    if (vehicleId === undefined) return;
    // Beside a ride, whose sheet stays open, the vehicle on the map leads to the hold.
    const open = () => {
      const isRiding = selectAllRentals(getState()).some(({ state }) => state === 'ACTIVE');
      if (!isRiding) navigate('ActiveReservation', { vehicleId });
    };
    open();
    // The sheet closes before the operator has agreed to give the vehicle back.
    return listenerMiddleware.startListening({ actionCreator: cancelReservationFail, effect: open });
  }, [vehicleId, navigate]);

  const latest = useRef<Rental>(undefined);
  latest.current = hold;
  /** The end time that was dealt with. A flag wouldn't do: who buys more time gets a new end. */
  const handled = useRef<Time>(undefined);

  useEffect(() => {
    if (!endTime) return;
    const check = () => {
      const expired = latest.current;
      if (!expired || endTime === handled.current || !hasTimePassed(endTime)) return;
      handled.current = endTime;
      const params = buildHoldEndedParams(expired, selectVehicleCategories(getState()), endTime);
      track(AnalyticsEvent.VehicleHoldExpired, params);
      dismiss('ActiveReservation');
      dispatch(openActiveBookingDialog(false));
      // A ride may go on beside the hold.
      const others = selectAllRentals(getState()).filter(({ id }) => id !== expired.id);
      dispatch(getActiveRentalSuccess(others));
      // Only now, with nothing held, does the map show all areas again, unless the rider looks at another vehicle.
      const { id: shownId = expired.vehicle?.id } = selectSelectedVehicle(getState());
      if (shownId === expired.vehicle?.id) dispatch(selectSharingVehicle({}));
    };
    check();
    const timer = setInterval(check, SECOND);
    return () => clearInterval(timer);
  }, [endTime, dismiss, dispatch]);
}
