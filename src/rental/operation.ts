import type { Action } from '@reduxjs/toolkit';
import { call, delay, put, race, select, spawn, take } from 'typed-redux-saga';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { locateVehicleApi, rentalOperationApi, updateRentalApi } from '#/backend/endpoints';
import { ANY_VEHICLE, askingOnce, RentalService } from '#/backend/queries';
import { getBookings } from '#/bookings/actions';
import { getDockingStations } from '#/bookings/docking-stations';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { INSURANCE } from '#/foundation/constants';
import { reasonOf } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import { NavigationService } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';
import { failingWith } from '#/foundation/workflow';
import { PATIENCE } from '#/foundation/workflow/guide';
import {
  getActiveRental,
  getPricingInfo,
  type getRentalAdditions,
  getRentalAdditionsFail,
  getRentalAdditionsSuccess,
  type locateVehicle,
  locateVehicleFail,
  locateVehicleSuccess,
  noteLock,
  type OperationRequest,
  parkingReportAborted,
  parkingReportCompleted,
  rentalOperation,
  rentalOperationFail,
  rentalOperationSuccess,
  setMultipleRentalProcess,
} from './actions';
import { forgetEndedRide$, getActiveRental$ } from './active-rental';
import { postRentalOperationHandlerFor, preRentalOperationHandlerFor } from './bluetooth';
import { selectIsShut } from './bluetooth/support';
import { changeRides$ } from './change-rides';
import { forgetGivenForEnd, givenForEnd } from './given-for-end';
import { findInsurance, selectInsurance } from './insurance';
import { checkPreRentalDamageReport$, expectRide$, leaveRideToList$ } from './pre-rental-damage';
import { findOperatedRental, isRental, lockKeyOf, phaseOf } from './ride-records';
import { selectAllRentals, selectRental } from './selectors';
import { checkCleanlinessRating$, getTermsAndConditionsByVehicleCode$ } from './start-steps';
import { deleteActiveRadar$ } from './surroundings/radar';
import { trackInsurancePromptAnswered$, trackTripStarted$ } from './trip-analytics';
import { makeSureItGoesOn$, noteFailedEnd, offerParking, offerUnlocking$ } from './unlock-again';

/** What the operator is being asked for right now. */
let asked: OperationRequest | null = null;

/** Whether the rider wants something new. The same wish once more, before there was an answer, is a second tap. */
export const isNewWish = (action: Action) =>
  rentalOperation.match(action) &&
  !(asked && asked.rentalId === action.payload.rentalId && asked.state === action.payload.state);

/** How far an operation has come. Each fact is noted once; what its rider is told of a failure follows from them. */
interface Course {
  request: OperationRequest;
  isOneOfSeveral: boolean;
  /** The ride or hold as it was before. */
  operated?: Rental | null;
  /** What the phone has done before the operator is asked: moved the lock, not got it open, or left it to them. */
  lock?: 'moved' | 'stuck' | 'left';
  /** The operator has done it. */
  isDone: boolean;
}

/** Starts a held vehicle, parks it, drives on, ends the ride or opens the tailbox. */
export function* rentalOperation$({ payload }: ReturnType<typeof rentalOperation>) {
  const { onStartHandle, onErrorHandle, ...request } = payload;
  const { rentalId, state } = request;
  const course: Course = { request, isOneOfSeveral: false, isDone: false };
  try {
    if (state === 'START') yield* call(startRide$, course, onStartHandle);
    else if (state === 'END') yield* call(endRide$, course);
    else yield* call(goOn$, course);
  } catch (error) {
    const { isDone } = course;
    const reason = reasonOf(error);
    onErrorHandle?.({ started: isDone, reason });
    if (!isDone && state === 'START') analytics.track(AnalyticsEvent.TripStartFailed, { reason });
    if (!isDone && state === 'END') analytics.track(AnalyticsEvent.TripEndBlocked, { reason });
    const report = { flow: 'rental', step: state?.toLowerCase() ?? 'unknown' } as const;
    yield* put(setError({ error, action: rentalOperationFail, report: isDone ? undefined : report }));
    if (!isDone && state === 'END') noteFailedEnd(rentalId, error);
    if (!isDone) yield* call(tellOfFailure$, course, error);
    if (state === 'START') yield* call(leaveRideToList$, isDone, error);
    // The backend may have changed the ride although its answer didn't arrive.
    yield* put(getActiveRental());
  } finally {
    if (asked === request) asked = null;
    // After an end that worked, the ride's summary ends the common progress.
    if (course.isOneOfSeveral && !course.isDone) yield* put(setMultipleRentalProcess(false, null, ''));
  }
}

function* startRide$(course: Course, onStartHandle: OperationRequest['onStartHandle']) {
  const { request } = course;
  const { vehicleCode } = request;
  analytics.track(AnalyticsEvent.TripStartRequested);
  yield* call(insureRide$, request);
  if (vehicleCode) yield* call(getTermsAndConditionsByVehicleCode$, { payload: { vehicleCode } });
  yield* call(expectRide$);
  const { rental, before } = yield* call(operate$, course);

  const additions = rental.additions ?? (isRental(before) ? before.additions : undefined);
  yield* call(trackTripStarted$, rental.vehicle?.categoryId);
  yield* spawn(trackInsurancePromptAnswered$, {
    vehicleId: rental.vehicle?.id,
    decision: [additions, request.additions].some((codes) => codes?.includes(INSURANCE)),
    viaQrAlert: Boolean(onStartHandle),
  });
  yield* call(postRentalOperationHandlerFor, request, rental);
  yield* call(checkPreRentalDamageReport$, rental);
  yield* call(checkCleanlinessRating$, rental);
  yield* put(getActiveRental());
  yield* call(deleteActiveRadar$);
  yield* put(getDockingStations());
  // Callers with a handler of their own close the scanner themselves.
  if (!onStartHandle && vehicleCode) NavigationService.remove('Camera');
  yield* put(getPricingInfo());
  onStartHandle?.(rental.vehicle);
}

function* endRide$(course: Course) {
  const { request } = course;
  const { rentalId } = request;
  if (!(yield* call(fillParkingReport$, request))) return;
  const listed = yield* select(selectAllRentals);
  course.isOneOfSeveral = listed.length > 1;
  if (course.isOneOfSeveral) yield* put(setMultipleRentalProcess(true, rentalId, 'END'));
  const { rental } = yield* call(operate$, course);

  const ended = listed.find(({ id }) => id === rentalId) ?? rental;
  analytics.track(AnalyticsEvent.TripCompleted, {
    vehicleCategoryId: ended.vehicle?.categoryId,
    entryPath: ended.bookingId ? 'booking' : 'on_demand',
  });
  forgetGivenForEnd(rentalId);
  yield* call(postRentalOperationHandlerFor, request, rental);
  yield* put(getBookings());
  // The new list of rides opens the summary of the ended one.
  yield* race({ listed: call(getActiveRental$), late: delay(PATIENCE.look) });
  yield* call(forgetEndedRide$, rentalId);
  yield* put(getPricingInfo());
}

/** Parks the vehicle, drives on or opens the tailbox. */
function* goOn$(course: Course) {
  const { request } = course;
  const { rental } = yield* call(operate$, course);
  if (request.state === 'DRIVE') forgetGivenForEnd(request.rentalId);
  yield* call(postRentalOperationHandlerFor, request, rental);
  yield* put(getActiveRental());
  yield* put(getPricingInfo());
}

/** What all operations have in common: the phone moves the lock, then the operator is asked. */
function* operate$(course: Course) {
  const { request } = course;
  const { state } = request;
  asked = request;
  const operated = yield* call(findRental$, request);
  course.operated = operated;
  course.lock = yield* call(moveLock$, request, operated);
  const changesPhase = state === 'PARK' || state === 'DRIVE';
  const channel = changesPhase && { communicationChannel: course.lock === 'moved' ? 'BLE' : 'API' };
  const rental = yield* changeRides$(
    () => rentalOperationApi({ ...request, ...channel }),
    (rides) => findOutcome(course, rides),
  );
  if (state === 'DRIVE' && operated) yield* put(noteLock({ key: lockKeyOf(operated), isOpen: true }));
  asked = null;
  const before = yield* select(selectRental);
  yield* put(rentalOperationSuccess(rental));
  course.isDone = true;
  return { rental, before };
}

/** The phone closes the vehicle for a park or an end, and opens it to drive on. A start opens it afterwards. */
function* moveLock$(request: OperationRequest, operated: Rental | null) {
  const opens = request.state === 'DRIVE';
  if (opens) yield* call(makeSureItGoesOn$, request.rentalId);
  if (operated && (yield* call(preRentalOperationHandlerFor, request, operated))) return 'moved';
  return opens && operated && (yield* select(selectIsShut, operated)) ? 'stuck' : 'left';
}

/** Says why it failed. In mid-ride the vehicle may be closed by now, and its rider can open it again. */
function* tellOfFailure$({ request: { rentalId, state }, operated, lock }: Course, error: unknown) {
  const isDriving = operated && phaseOf(operated) === 'DRIVING';
  if (isDriving && state === 'DRIVE' && lock !== 'left') {
    // With an open vehicle the rider rides on, whatever the operator says.
    if (lock === 'moved') return;
    if (lock === 'stuck') offerParking(operated, error);
    yield* call(offerUnlocking$, rentalId, error, true);
  } else if (isDriving && lock === 'moved') yield* call(offerUnlocking$, rentalId, error, false);
  else explainFailure(error);
}

/** What the list of rides says when the operation has worked. */
function findOutcome({ request: { rentalId, state }, operated, lock }: Course, listed: Rental[]) {
  const ride = listed.find(({ id }) => id === rentalId);
  if (state === 'END') return !ride && operated ? { ...operated, state: 'ENDED' as const } : undefined;
  // A ride that wasn't parked was listed as driven before. That doesn't open its vehicle.
  const isOpened = lock === 'moved' || phaseOf(operated ?? undefined) !== 'DRIVING';
  const isDone =
    (state === 'START' && ride?.state === 'ACTIVE') ||
    (state === 'PARK' && ride?.phaseState === 'PARKING') ||
    (state === 'DRIVE' && ride?.phaseState === 'DRIVING' && isOpened);
  return isDone ? ride : undefined;
}

function* insureRide$(request: OperationRequest) {
  const { rentalId, additions } = request;
  if (!(yield* select(selectInsurance)) && !additions?.includes(INSURANCE)) return;
  const held = yield* call(findRental$, request);
  if (!held || !(yield* call(findInsurance, { vehicleId: held.vehicle?.id }))) return;
  // The list takes the place of the one before: other extras of the hold stay.
  const all = [...new Set([...(held.additions ?? []), INSURANCE])];
  yield* call(updateRentalApi, { rentalId, additions: all });
  if (additions) request.additions = all;
}

/** Has the rider fill in the parking report. False when they left it: the ride goes on, and nothing has failed. */
function* fillParkingReport$(request: OperationRequest) {
  const { parkingReport } = yield* select(selectRentalSettings);
  if (!parkingReport) return true;
  const given = givenForEnd(request.rentalId);
  NavigationService.navigate('ParkingReportScreen', given.parkingReport);
  const { completed } = yield* race({
    completed: take(parkingReportCompleted),
    aborted: take(parkingReportAborted),
  });
  if (!completed) yield* put(rentalOperationFail(new Error('The parking report was left')));
  else if (completed.payload?.parkingReport) {
    request.parkingReport = completed.payload.parkingReport;
    given.parkingReport = request.parkingReport;
  }
  NavigationService.navigate('Map');
  return Boolean(completed);
}

function* findRental$({ rentalId, state }: OperationRequest) {
  const look = function* () {
    return findOperatedRental(rentalId, yield* select(selectRental), yield* select(selectAllRentals));
  };
  let rental: Rental | null = yield* call(look);
  if (!rental) {
    yield* call(getActiveRental$);
    rental = yield* call(look);
  }
  if (!rental && (state === 'END' || state === 'PARK' || state === 'DRIVE')) {
    throw new Error(`Rental ${rentalId} not found for ${state}`);
  }
  return rental;
}

/** Makes the vehicle blink or honk. */
export const locateVehicle$ = failingWith(
  locateVehicleFail,
  function* ({ payload }: ReturnType<typeof locateVehicle>) {
    const { data } = yield* call(locateVehicleApi, payload);
    yield* put(locateVehicleSuccess(data || {}));
  },
);

type Additions = ReturnType<typeof getRentalAdditions>;

/** Additions for one kind of vehicle are those that its sheet shows, and all of them those of the wallet. */
async function loadAdditions(kind: Additions['payload']) {
  const { select, initiate } = RentalService.endpoints.getRentalAdditions;
  const held = kind && select(kind)(getState());
  if (held?.isSuccess) return held.data;
  const { data = [], error } = await dispatch(
    initiate(kind ?? ANY_VEHICLE, { ...askingOnce, forceRefetch: !kind }),
  );
  if (error) throw error;
  return data;
}

/** Insurance and other extras that can be taken with the vehicle. */
export const getRentalAdditions$ = failingWith(getRentalAdditionsFail, function* ({ payload }: Additions) {
  yield* put(getRentalAdditionsSuccess(yield* call(loadAdditions, payload)));
});
