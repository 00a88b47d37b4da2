import type { Action } from '@reduxjs/toolkit';
import { call, delay, put, race, type SagaGenerator, select, spawn, take } from 'typed-redux-saga';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { getRentalByIdApi } from '#/backend/endpoints';
import { getBookings } from '#/bookings/actions';
import { getDockingStations } from '#/bookings/docking-stations';
import { getCustomer, logoutUser } from '#/foundation/actions/auth';
import { bodyOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import type { Rental, RentalState } from '#/foundation/records';
import { askInTime$ } from '#/foundation/workflow/guide';
import {
  clearRentalPricing,
  getActiveRentalSuccess,
  getIntersectableBranchesSuccess,
  setMultipleRentalProcess,
  setNavigateToStart,
} from './actions';
import { selectSelectedVehicle } from './selectors';
import { noIntersectingBranches } from './surroundings/intersecting-branches';

const ridden: RentalState[] = ['ACTIVE', 'ENDED', 'ENDED_NO_MOVEMENT'];

/** What follows when holds and rides have left the rider's list, however they ended: here, elsewhere or by time. */
export function* navToEndRentalSummary$(previous: readonly Rental[], current: readonly Rental[]) {
  const gone = previous.filter(({ id }) => !current.some((rental) => rental.id === id));
  if (!gone.length) return;
  // A hold that ran out or was cancelled has no summary.
  const rides = gone.filter(({ state }) => ridden.includes(state));
  const selected = yield* select(selectSelectedVehicle);
  if (rides.length || !selected.id) yield* put(getIntersectableBranchesSuccess(noIntersectingBranches));
  if (!rides.length) return;

  // The way back to this ride's start must not open with the next ride.
  yield* put(setNavigateToStart(false));
  yield* put(clearRentalPricing());
  // The bookings of these rides are over, too, and no longer what comes next.
  if (rides.some(({ bookingId }) => bookingId)) yield* put(getBookings());
  const { logout } = yield* race({ opened: call(openSummaries$, rides), logout: take(logoutUser) });
  if (logout) return;
  yield* put(getCustomer());
  const { dockingStations } = yield* select(selectRentalSettings);
  if (dockingStations) yield* put(getDockingStations());
}

/** Opens a summary for each ride, the last one on top. */
function* openSummaries$(ended: readonly Rental[]) {
  const rentals: Rental[] = [];
  for (const { id } of ended) {
    const rental = yield* call(loadRide$, id);
    if (rental) rentals.push(rental);
    else yield* spawn(openLateSummary$, id);
  }
  // The common progress ends here if no summary opens; otherwise each summary ends it when it closes.
  if (!rentals.length) yield* put(setMultipleRentalProcess(false, null, ''));
  // The summaries open on their own: when the app starts there are no screens yet, and there won't be any as long
  // as the start waits for this.
  yield* spawn(showSummaries$, rentals);
}

/**
 * The ended ride; nothing when it can't be loaded, or still runs: lists can overtake each other, and the older one
 * lacked it.
 */
function* loadRide$(rentalId: number): SagaGenerator<Rental | undefined> {
  try {
    const rental = bodyOf(yield* askInTime$(() => getRentalByIdApi({ rentalId })));
    return rental.state === 'ACTIVE' ? undefined : rental;
  } catch {
    return undefined;
  }
}

/** Milliseconds between the tries. After the last one, the ride only stands in the history. */
const PAUSES = [3_000, 10_000, 30_000];

/**
 * Opens a summary that couldn't be loaded at first. Who has just come out of a tunnel wants to know what the ride
 * has cost.
 */
function* openLateSummary$(rentalId: number) {
  const isBack = (action: Action) =>
    getActiveRentalSuccess.match(action) && action.payload.some(({ id }) => id === rentalId);
  for (const pause of PAUSES) {
    const { over } = yield* race({
      over: delay(pause),
      logout: take(logoutUser),
      back: take(isBack),
    });
    if (!over) return;
    const rental = yield* call(loadRide$, rentalId);
    if (rental) {
      yield* call(showSummaries$, [rental]);
      return;
    }
  }
}

function* showSummaries$(rentals: readonly Rental[]) {
  const { logout } = yield* race({ ready: call(NavigationService.whenReady), logout: take(logoutUser) });
  if (!logout) for (const rental of rentals) NavigationService.push('Summary', { rental });
}
