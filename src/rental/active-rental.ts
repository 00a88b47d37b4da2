import { call, delay, put, race, select, spawn, take } from 'typed-redux-saga';
import { getActiveRentalApi } from '#/backend/endpoints';
import { logoutUser } from '#/foundation/actions/auth';
import { recordsOf } from '#/foundation/failure';
import { failingWith } from '#/foundation/workflow';
import { askInTime$ } from '#/foundation/workflow/guide';
import { withAuthorization } from '#/foundation/workflow/session';
import {
  cancelReservationSuccess,
  createReservationSuccess,
  type getActiveRental,
  getActiveRentalFail,
  getActiveRentalSuccess,
  getIntersectableBranchesSuccess,
  pickUpVehicleSuccess,
  rentalOperationSuccess,
} from './actions';
import { followEnds$ } from './ended-rides';
import { followVehicles } from './given-for-end';
import { syncPreRentalDamageReport$ } from './pre-rental-damage';
import { isHeldOrRunning } from './ride-records';
import { selectActiveRental, selectAllRentals, selectSelectedVehicleBranchId } from './selectors';
import { getIntersectableBranches$ } from './surroundings/intersecting-branches';

type Request = Partial<ReturnType<typeof getActiveRental>>;

/**
 * When the newest request and the stored answer were sent. Refreshes overlap, and an answer that was asked for
 * before the stored one would bring ended rides back.
 */
let lastAsked = 0;
let lastStored = 0;

const news = [
  createReservationSuccess.type,
  cancelReservationSuccess.type,
  rentalOperationSuccess.type,
  pickUpVehicleSuccess.type,
];

const ask$ = () => askInTime$(getActiveRentalApi);

/**
 * Asks for the list again when the rider did something meanwhile: the answer lacks that, and would close or reopen
 * a sheet.
 */
function* listRentals$() {
  while (true) {
    const { answer } = yield* race({ answer: call(ask$), isOutdated: take(news) });
    if (answer) return recordsOf(answer);
  }
}

/** Stores the list before anything else is asked for: no other call may hide a ride that costs money. */
export function* getActiveRentalWorker$(request?: Request) {
  if (request?.payload?.delay) yield* delay(30_000);
  const turn = ++lastAsked;
  const rentals = yield* listRentals$();
  if (turn < lastStored) return;
  lastStored = turn;

  const before = yield* select(selectActiveRental);
  const previous = yield* select(selectAllRentals);
  yield* put(getActiveRentalSuccess(rentals));
  yield* call(followVehicles);
  yield* call(followEnds$, previous, rentals);
  yield* call(syncPreRentalDamageReport$);
  if (!isHeldOrRunning(before) && rentals[0]?.branchId)
    yield* spawn(showBranchesAround$, rentals[0].branchId);
}

/**
 * Forgets a ride that has ended for certain, though the list can't be had just now: a ride that costs nothing more
 * isn't shown as running.
 */
export function* forgetEndedRide$(rentalId: number) {
  const previous = yield* select(selectAllRentals);
  const others = previous.filter(({ id }) => id !== rentalId);
  if (others.length === previous.length) return;
  yield* put(getActiveRentalSuccess(others));
  yield* call(followEnds$, previous, others);
}

/**
 * Shows the branches around the vehicle. Nobody waits for it, and whoever decides on the branches meanwhile has
 * the last word.
 */
function* showBranchesAround$(branchId: number) {
  if (branchId === (yield* select(selectSelectedVehicleBranchId))) return;
  yield* race({
    shown: call(getIntersectableBranches$, { branchId }),
    isOutdated: take([getIntersectableBranchesSuccess.type, logoutUser.type]),
  });
}

/** Brings the rider's holds and rides up to date. Others call it to wait for its end. */
export const getActiveRental$ = withAuthorization(
  failingWith(getActiveRentalFail, getActiveRentalWorker$),
  getActiveRentalFail,
);
