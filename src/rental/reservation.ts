import { call, delay, put, select } from 'typed-redux-saga';
import { buyReservationTimeApi, cancelReservationApi, createReservationApi } from '#/backend/endpoints';
import { getDockingStations } from '#/bookings/docking-stations';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { INSURANCE } from '#/foundation/constants';
import { bodyOf, reasonOf, toFailure } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import { failingWith } from '#/foundation/workflow';
import {
  type cancelReservation,
  cancelReservationFail,
  cancelReservationSuccess,
  checkRewardStations,
  type createReservation,
  createReservationFail,
  createReservationSuccess,
  extendReservationFail,
  extendReservationSuccess,
  type extendReservationTime,
  getActiveRental,
  getIntersectableBranchesSuccess,
  getPricingInfo,
  openActiveBookingDialog,
  submitFeedback,
} from './actions';
import { getActiveRental$ } from './active-rental';
import { postRentalOperationHandlerFor, preRentalOperationHandler } from './bluetooth';
import { selectAdditionsInsurance, selectInsurance } from './insurance';
import { noIntersectingBranches } from './intersecting-branches';
import { checkPreRentalDamageReport$ } from './pre-rental-damage';
import { deleteActiveRadar$ } from './radar';
import { selectSelectedVehicle, selectVehicleCategories } from './selectors';
import { checkCleanlinessRating$, getTermsAndConditionsByVehicleCode$ } from './start-steps';
import {
  buildHoldEndedParams,
  buildHoldParams,
  selectHoldVehicle$,
  trackInsurancePromptAnswered$,
  trackTripStarted$,
} from './trip-analytics';

const start = { state: 'START' } as const;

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
    const isInsured = (yield* select(selectInsurance)) && (yield* select(selectAdditionsInsurance));
    if (!isHold) {
      if (isInsured) request.additions = [INSURANCE];
      yield* call(preRentalOperationHandler, start);
    }
    const rental: Rental = bodyOf(yield* call(createReservationApi, request));
    yield* put(createReservationSuccess(rental));
    started = true;

    if (isHold) {
      analytics.track(AnalyticsEvent.VehicleHoldStarted, buildHoldParams(rental.vehicle, categories));
    } else {
      yield* call(trackTripStarted$, rental.vehicle?.categoryId);
      yield* call(trackInsurancePromptAnswered$, {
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
    // Closes the scanner; who brings a handler closes it himself.
    if (!onStartHandle && request.vehicleCode) yield* call(NavigationService.back);
    yield* put(getPricingInfo());
    yield* put(checkRewardStations());
    if (onStartHandle) onStartHandle(rental.vehicle);
    else yield* put(getDockingStations());
  } catch (error) {
    const reason = reasonOf(error);
    onErrorHandle?.({ started, reason });
    if (!started) {
      const event = isHold ? AnalyticsEvent.VehicleHoldRejected : AnalyticsEvent.TripStartFailed;
      analytics.track(event, { reason });
    }
    const report = { flow: 'rental', step: isHold ? 'reserve' : 'start' } as const;
    yield* put(setError({ error, action: createReservationFail, report: started ? undefined : report }));
    if (!started) yield* call(findUnansweredStart$, error);
  }
}

const LATE_START = 30_000;

/** When only the answer got lost, the rider pays for a ride that the app doesn't show. */
function* findUnansweredStart$(error: unknown) {
  yield* call(getActiveRental$);
  if (toFailure(error).status !== null) return;
  // The backend may still have been at it.
  yield* delay(LATE_START);
  yield* call(getActiveRental$);
}

export function* cancelReservation$({ payload }: ReturnType<typeof cancelReservation>) {
  try {
    const rental = bodyOf(yield* call(cancelReservationApi, payload.rentalId));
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
  }
}

/** Buys more minutes for a vehicle on hold. */
export const extendReservationTime$ = failingWith(
  extendReservationFail,
  function* ({ payload }: ReturnType<typeof extendReservationTime>) {
    yield* call(buyReservationTimeApi, payload);
    yield* put(extendReservationSuccess());
    yield* put(getActiveRental());
  },
);
