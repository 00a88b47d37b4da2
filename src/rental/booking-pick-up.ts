import type { Action } from '@reduxjs/toolkit';
import { call, put, type SagaGenerator, select, take } from 'typed-redux-saga';
import { checkInVehicleApi, getActiveBookingVehicleApi, pickUpVehicleApi } from '#/backend/endpoints';
import { getBookingById, getBookings } from '#/bookings/actions';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { bodyOf, isFailure, reasonOf } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import type { Booking } from '#/foundation/records';
import { failingWith } from '#/foundation/workflow';
import {
  clearActiveBooking,
  getActivebookingVehicleFail,
  getActivebookingVehicleSuccess,
  getActiveRental,
  type getPickUpVehicle,
  getPickUpVehicleFail,
  getPickUpVehicleSuccess,
  getPricingInfo,
  type multipleVehiclesPickUps,
  openActiveBookingDialog,
  pickUpVehicle,
  pickUpVehicleFail,
  pickUpVehicleSuccess,
  setBookingState,
  setMultipleRentalProcess,
  setPickUpVehicleInProgress,
} from './actions';
import {
  clearLockDataForBooking,
  postRentalOperationHandlerFor,
  prefetchLockDataForBooking,
  preRentalOperationHandler,
} from './bluetooth';
import { changeRides$, lookUpRentals$ } from './change-rides';
import { checkPreRentalDamageReport$, expectRide$, leaveRideToList$ } from './pre-rental-damage';
import { isBookingNoLongerActive } from './ride-records';
import { selectActiveBooking, selectRental } from './selectors';
import { checkCleanlinessRating$ } from './start-steps';
import { trackTripStarted$ } from './trip-analytics';

const start = { state: 'START' } as const;

/** Looks whether a booking's time has come, and keeps the keys of its vehicle's lock ready. */
export const getActiveBookingVehicle$ = failingWith(getActivebookingVehicleFail, function* () {
  const { data } = yield* call(getActiveBookingVehicleApi);
  const booking = data || null;
  const previous = yield* select(selectRental);
  const { booking: due } = yield* select(selectActiveBooking);
  yield* put(getActivebookingVehicleSuccess(booking));
  if (booking) yield* call(prefetchLockDataForBooking, booking);
  else if (!previous.id) yield* call(clearLockDataForBooking);
  if (isBookingNoLongerActive(booking, previous)) yield* put(getActiveRental());
  // It may have been cancelled elsewhere, and would still be announced.
  if (due && due.id !== booking?.id) yield* put(getBookings());
});

/** The first half of a pick-up where the rider also chooses the station of return. */
export const getPickUpVehicle$ = failingWith(
  getPickUpVehicleFail,
  function* ({ payload }: ReturnType<typeof getPickUpVehicle>) {
    yield* call(preRentalOperationHandler, start);
    const booking = bodyOf(yield* call(checkInVehicleApi, payload));
    yield* put(getPickUpVehicleSuccess());
    // Some stations choose the vehicle only when it is fetched: until then there is nothing to open.
    if (booking.vehicle?.id) yield* call(postRentalOperationHandlerFor, start, booking);
    yield* put(setBookingState(booking.state));
  },
);

function* fetchVehicle$(bookingId: number): SagaGenerator<Booking> {
  const { booking: known } = yield* select(selectActiveBooking);
  return yield* changeRides$<Booking>(
    () => pickUpVehicleApi({ bookingId }),
    (listed) => {
      const rental = listed.find((ride) => ride.bookingId === bookingId);
      if (!rental) return undefined;
      const { vehicle, startTime = '', endTime } = rental;
      const times = { startTime, endTime: endTime ?? '' };
      return { ...times, ...known, id: bookingId, state: 'DELIVERED', vehicle, rental };
    },
  );
}

/** Turns a booking into a ride. */
export function* pickUpVehicle$({ payload }: ReturnType<typeof pickUpVehicle>) {
  const { bookingId, multipleBookings, remainingBookings = [] } = payload;
  let started = false;
  let next = remainingBookings;
  try {
    analytics.track(AnalyticsEvent.TripStartRequested);
    if (multipleBookings) yield* put(setMultipleRentalProcess(true, null, ''));
    else yield* call(expectRide$);
    yield* call(preRentalOperationHandler, start);
    const booking = yield* call(fetchVehicle$, bookingId);
    started = true;
    yield* call(trackTripStarted$, booking.vehicle?.categoryId);
    yield* put(getBookingById(bookingId));
    if (multipleBookings) {
      if (!remainingBookings.length) yield* put(setPickUpVehicleInProgress());
      yield* put(getActiveRental());
    } else {
      yield* put(pickUpVehicleSuccess(booking));
      yield* call(finishStart$, booking);
    }
    yield* put(clearActiveBooking());
  } catch (error) {
    if (!started) analytics.track(AnalyticsEvent.TripStartFailed, { reason: reasonOf(error) });
    yield* put(setError({ error, action: pickUpVehicleFail }));
    if (!started) explainFailure(error);
    if (isFailure(error) && error.status === null) next = [];
    if (!multipleBookings) yield* call(leaveRideToList$, started, error);
    yield* put(getActiveRental());
  }
  if (multipleBookings) yield* call(pickUpNext$, next);
}

function* finishStart$({ id, rental: told }: Booking) {
  // Where the answer doesn't tell the ride, only the list of rides says what there is to open.
  const rental = told ?? (yield* lookUpRentals$())?.find(({ bookingId }) => bookingId === id);
  if (!rental) {
    yield* call(leaveRideToList$, true);
  } else {
    yield* call(postRentalOperationHandlerFor, start, rental);
    yield* call(checkPreRentalDamageReport$, rental);
    yield* call(checkCleanlinessRating$, rental);
  }
  yield* put(getActiveRental());
  yield* put(openActiveBookingDialog(true));
  yield* put(getPricingInfo());
}

/**
 * Picks up one booking after the other, also after one that was refused. Where no answer comes, the others would only
 * keep the rider waiting, and fail like it. The last one ends the common progress.
 */
function* pickUpNext$([bookingId, ...remainingBookings]: number[]) {
  if (bookingId) yield* put(pickUpVehicle({ bookingId, multipleBookings: true, remainingBookings }));
  else yield* put(setMultipleRentalProcess(false, null, ''));
}

export function* multipleVehiclesPickUps$({ payload }: ReturnType<typeof multipleVehiclesPickUps>) {
  if (!payload.multipleBookings?.length) return;
  yield* call(pickUpNext$, payload.multipleBookings);
  // The next round begins only when the last one is done.
  yield* take((action: Action) => setMultipleRentalProcess.match(action) && !action.payload.inProgress);
}
