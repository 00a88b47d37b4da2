import { call, delay, join, put, race, select, spawn, take } from 'typed-redux-saga';
import { getActiveRentalApi } from '#/backend/endpoints';
import { bodyOf } from '#/foundation/failure';
import { withAuthorization } from '#/foundation/session';
import { failingWith } from '#/foundation/workflow';
import {
  cancelReservationSuccess,
  createReservationSuccess,
  type getActiveRental,
  getActiveRentalFail,
  getActiveRentalSuccess,
  pickUpVehicleSuccess,
  rentalOperationSuccess,
} from './actions';
import { getIntersectableBranches$ } from './intersecting-branches';
import { syncPreRentalDamageReport$ } from './pre-rental-damage';
import { selectActiveRental, selectAllRentals, selectSelectedVehicleBranchId } from './selectors';
import { navToEndRentalSummary } from './summaries';

type Request = Partial<ReturnType<typeof getActiveRental>>;

/** Refreshes overlap. An answer that was asked for before the stored one would bring ended rides back. */
let lastAsked = 0;
let lastStored = 0;

const news = [
  createReservationSuccess.type,
  cancelReservationSuccess.type,
  rentalOperationSuccess.type,
  pickUpVehicleSuccess.type,
];

/** An answer on its way lacks what the rider has just done, and would close or reopen a sheet: ask again. */
function* listRentals$() {
  while (true) {
    const { answer } = yield* race({ answer: call(getActiveRentalApi), isOutdated: take(news) });
    if (answer) return bodyOf(answer);
  }
}

export function* getActiveRentalWorker$(request?: Request) {
  if (request?.payload?.delay) yield* delay(30_000);
  const before = yield* select(selectActiveRental);
  const turn = ++lastAsked;
  const rentals = yield* listRentals$();

  const branchId = rentals[0]?.branchId;
  const shownBranchId = yield* select(selectSelectedVehicleBranchId);
  if (!before.id && branchId && branchId !== shownBranchId) {
    yield* call(getIntersectableBranches$, { branchId });
  }

  if (turn < lastStored) return;
  lastStored = turn;
  const previous = yield* select(selectAllRentals);
  yield* put(getActiveRentalSuccess(rentals));
  yield* call(syncPreRentalDamageReport$);
  // On its own: a newer refresh ends this one, and would no longer know which rides have ended.
  const summaries = yield* spawn(navToEndRentalSummary, previous, rentals);
  yield* join(summaries);
}

/** Brings the rider's holds and rides up to date. Others call it to wait for its end. */
export const getActiveRental$ = withAuthorization(
  failingWith(getActiveRentalFail, getActiveRentalWorker$),
  getActiveRentalFail,
);
