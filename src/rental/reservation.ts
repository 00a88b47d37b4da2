import type { Action } from '@reduxjs/toolkit';
import { call, delay, put, race, type SagaGenerator, select, spawn, take } from 'typed-redux-saga';
import { sendChange } from '#/backend/changes';
import {
  buyReservationTimeApi,
  cancelReservationApi,
  createReservationApi,
  getActiveRentalApi,
} from '#/backend/endpoints';
import { getDockingStations } from '#/bookings/docking-stations';
import { setError } from '#/foundation/actions/error';
import { noIntersectingBranches } from '#/foundation/actions/map';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { INSURANCE } from '#/foundation/constants';
import { isUnanswered, reasonOf, recordsOf, toFailure } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import { NavigationService } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import {
  type cancelReservation,
  cancelReservationFail,
  cancelReservationSuccess,
  checkRewardStations,
  createReservation,
  createReservationFail,
  createReservationSuccess,
  extendReservationFail,
  extendReservationSuccess,
  type extendReservationTime,
  getActiveRental,
  getActiveRentalSuccess,
  getIntersectableBranchesSuccess,
  getPricingInfo,
  openActiveBookingDialog,
  type RentalRequestPayload,
  submitFeedback,
} from './actions';
import { getActiveRental$ } from './active-rental';
import { postRentalOperationHandlerFor, preRentalOperationHandler } from './bluetooth';
import { changeRides$ } from './change-rides';
import { findInsurance, selectInsurance } from './insurance';
import { checkPreRentalDamageReport$, expectRide$, leaveRideToList$ } from './pre-rental-damage';
import { selectAllRentals, selectSelectedVehicle, selectVehicleCategories } from './selectors';
import { checkCleanlinessRating$, getTermsAndConditionsByVehicleCode$ } from './start-steps';
import { deleteActiveRadar$ } from './surroundings/radar';
import {
  buildHoldEndedParams,
  buildHoldParams,
  selectHoldVehicle$,
  trackInsurancePromptAnswered$,
  trackTripStarted$,
} from './trip-analytics';

const start = { state: 'START' } as const;

/** True while the answer to a wish is still to come: the same wish once more is a second tap. */
let isAsking = false;
export const isNewRentalWish = (action: Action) => createReservation.match(action) && !isAsking;

/** Holds a vehicle, or starts a ride on it at once. */
export function* createReservation$({ payload }: ReturnType<typeof createReservation>) {
  const { onStartHandle, onErrorHandle, insurancePromptViaAlert, ...request } = payload;
  const isHold = request.startRentalState === 'RESERVATION';
  let started = false;
  try {
    const categories = yield* select(selectVehicleCategories);
    if (isHold) {
      const vehicle = yield* call(selectHoldVehicle$, request.vehicleId);
      analytics.track(AnalyticsEvent.VehicleHoldRequested, buildHoldParams(vehicle, categories));
    } else {
      analytics.track(AnalyticsEvent.TripStartRequested);
    }
    if (request.vehicleCode) {
      yield* call(getTermsAndConditionsByVehicleCode$, { payload: { vehicleCode: request.vehicleCode } });
    }
    if (!isHold) {
      const isInsured = (yield* select(selectInsurance)) && (yield* call(findInsurance, request));
      if (isInsured) request.additions = [INSURANCE];
      yield* call(expectRide$);
      yield* call(preRentalOperationHandler, start);
    }
    isAsking = true;
    const rental = yield* call(requestRental$, request);
    isAsking = false;
    yield* put(createReservationSuccess(rental));
    started = true;

    if (isHold) {
      analytics.track(AnalyticsEvent.VehicleHoldStarted, buildHoldParams(rental.vehicle, categories));
    } else {
      yield* call(trackTripStarted$, rental.vehicle?.categoryId);
      yield* spawn(trackInsurancePromptAnswered$, {
        vehicleId: rental.vehicle?.id,
        decision: Boolean(request.additions?.includes(INSURANCE)),
        viaQrAlert: Boolean(onStartHandle || insurancePromptViaAlert),
      });
      yield* call(postRentalOperationHandlerFor, start, rental);
      yield* call(checkPreRentalDamageReport$, rental);
      yield* call(checkCleanlinessRating$, rental);
      yield* put(getActiveRental());
    }

    yield* call(deleteActiveRadar$);
    yield* put(openActiveBookingDialog(true));
    // Callers with a handler of their own close the scanner themselves.
    if (!onStartHandle && request.vehicleCode) NavigationService.remove('Camera');
    yield* put(getPricingInfo());
    yield* put(checkRewardStations());
    if (onStartHandle) onStartHandle(rental.vehicle);
    else yield* put(getDockingStations());
  } catch (error) {
    // Who is told that it failed may try again at once, whatever is still looked up.
    isAsking = false;
    const reason = reasonOf(error);
    onErrorHandle?.({ started, reason });
    if (!started) {
      const event = isHold ? AnalyticsEvent.VehicleHoldRejected : AnalyticsEvent.TripStartFailed;
      analytics.track(event, { reason });
    }
    const report = { flow: 'rental', step: isHold ? 'reserve' : 'start' } as const;
    yield* put(setError({ error, action: createReservationFail, report: started ? undefined : report }));
    if (!started) explainFailure(error);
    if (!isHold) yield* call(leaveRideToList$, started, error);
    if (!started) yield* call(findUnansweredStart$, error);
  } finally {
    isAsking = false;
  }
}

/**
 * Sends the request. Before a rider is asked to try again, the app looks what became of it: they must not end up
 * with two rides.
 */
function* requestRental$(request: RentalRequestPayload): SagaGenerator<Rental> {
  const known = (yield* select(selectAllRentals)).map(({ id, state }) => `${id} ${state}`);
  const wanted = request.startRentalState === 'RESERVATION' ? 'RESERVATION' : 'ACTIVE';
  const find = (listed: readonly Rental[]) =>
    listed.find(
      ({ id, state, vehicle }) =>
        state === wanted &&
        !known.includes(`${id} ${state}`) &&
        (request.vehicleId ? vehicle?.id === request.vehicleId : vehicle?.code === request.vehicleCode),
    );
  const { answered, listed } = yield* race({
    answered: call(changeRides$<Rental>, () => createReservationApi(request), find),
    listed: call(awaitListed$, find),
  });
  return (answered ?? listed) as Rental;
}

/**
 * Waits until the list of rides shows what was started. A slow answer can come after that, or even after the rider
 * has ended the ride.
 */
function* awaitListed$(find: (listed: readonly Rental[]) => Rental | undefined) {
  while (true) {
    const rental = find((yield* take(getActiveRentalSuccess)).payload);
    if (rental) return rental;
  }
}

const LATE_START = 30_000;

/** Looks for a ride whose start got no answer: the rider would pay for it, and the app wouldn't show it. */
function* findUnansweredStart$(error: unknown) {
  yield* call(getActiveRental$);
  if (!isUnanswered(toFailure(error))) return;
  // The backend may still have been at work on the start.
  yield* delay(LATE_START);
  yield* call(getActiveRental$);
}

export function* cancelReservation$({ payload }: ReturnType<typeof cancelReservation>) {
  try {
    const rental = yield* call(giveBack$, payload.rentalId);
    if (payload.feedback) yield* put(submitFeedback(payload.feedback));
    yield* put(cancelReservationSuccess(rental));
    const categories = yield* select(selectVehicleCategories);
    analytics.track(AnalyticsEvent.VehicleHoldCancelled, buildHoldEndedParams(rental, categories));
    yield* put(openActiveBookingDialog(false));
    yield* put(getActiveRental());
    yield* put(getDockingStations());
    const selected = yield* select(selectSelectedVehicle);
    if (!selected.id) yield* put(getIntersectableBranchesSuccess(noIntersectingBranches));
  } catch (error) {
    yield* put(getActiveRental());
    yield* put(setError({ error, action: cancelReservationFail }));
    explainFailure(error);
  }
}

function* giveBack$(rentalId: number): SagaGenerator<Rental> {
  const held = (yield* select(selectAllRentals)).find(({ id }) => id === rentalId);
  return yield* changeRides$(
    () => cancelReservationApi(rentalId),
    (listed) =>
      held && !listed.some(({ id }) => id === rentalId) ? { ...held, state: 'CANCELLED' } : undefined,
  );
}

/** Buys more minutes for a vehicle on hold. */
export function* extendReservationTime$({ payload }: ReturnType<typeof extendReservationTime>) {
  try {
    yield* call(buyTime$, payload);
    yield* put(extendReservationSuccess());
    yield* put(getActiveRental());
  } catch (error) {
    yield* put(setError({ error, action: extendReservationFail }));
    explainFailure(error);
  }
}

/** Buys the minutes. Nobody pays for them twice, nor reads that they weren't bought when they were. */
function* buyTime$(order: { rentalId: number; time: number }) {
  const held = (yield* select(selectAllRentals)).find(({ id }) => id === order.rentalId);
  yield* call(() =>
    sendChange<object, string>({
      subject: `time of hold ${order.rentalId}`,
      wish: order.time,
      isRepeatable: true,
      known: held?.endTime ? [held.endTime] : [],
      // The operator needn't say more than that it has worked.
      send: async (options) => (await buyReservationTimeApi(order, options)).data || {},
      find: async ([before]) =>
        recordsOf(await getActiveRentalApi()).find(
          ({ id, endTime }) => id === order.rentalId && before && endTime !== before,
        ),
    }),
  );
}
