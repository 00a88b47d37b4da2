import { useEffect, useRef, useState } from 'react';
import { cancelBooking, clearCancelBookingErrors } from '#/bookings/actions';
import { clearPickupErrors } from '#/foundation/actions/map';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { isEmpty } from '#/foundation/values';

/** Milliseconds in which a rider reads what went wrong before the button can be pressed again. */
const AFTER_FAILURE = 2000;

/** Clears the failure at once, and lets the rider try again a little later. */
function useAfterFailure(errors: unknown, clearErrors: () => unknown, allowAgain: () => void) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    if (isEmpty(errors)) return;
    clearErrors();
    clearTimeout(timer.current);
    timer.current = setTimeout(allowAgain, AFTER_FAILURE);
  }, [errors]);
  useEffect(() => () => clearTimeout(timer.current), []);
}

/** What the rider has begun to do with the booking. It ends with the next list of bookings. */
export function usePickUpProgress() {
  const dispatch = useAppDispatch();
  const [cancellingInProgress, setCancellingInProgress] = useState(false);
  const [pickingUpInProgress, setPickingUpInProgress] = useState(false);
  const bookings = useAppSelector((state) => state.bookings.getBookings.bookings);

  useAfterFailure(
    useAppSelector((state) => state.bookings.cancelBooking.errors),
    () => dispatch(clearCancelBookingErrors()),
    () => setCancellingInProgress(false),
  );
  useAfterFailure(
    useAppSelector(({ map }) => map.pickUp.errors),
    () => dispatch(clearPickupErrors()),
    () => setPickingUpInProgress(false),
  );
  useEffect(() => {
    setCancellingInProgress(false);
    setPickingUpInProgress(false);
  }, [bookings]);

  return {
    cancellingInProgress,
    pickingUpInProgress,
    setPickingUpInProgress,
    cancelPickUpBooking(bookingId: number) {
      setCancellingInProgress(true);
      dispatch(cancelBooking({ bookingId }));
    },
  };
}
