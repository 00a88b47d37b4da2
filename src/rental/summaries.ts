import { call, put, race, spawn, take } from 'typed-redux-saga';
import { getRentalByIdApi } from '#/backend/endpoints';
import { logoutUser } from '#/foundation/actions/auth';
import { bodyOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import type { Rental, RentalState } from '#/foundation/records';
import { setMultipleRentalProcess } from './actions';

const ridden: RentalState[] = ['ACTIVE', 'ENDED', 'ENDED_NO_MOVEMENT'];

/** The rides that have left the rider's list. A hold that ran out or was cancelled has no summary. */
const endedRides = (previous: readonly Rental[], current: readonly Rental[]) =>
  previous.filter(({ id, state }) => ridden.includes(state) && !current.some((rental) => rental.id === id));

/** Opens a summary for each ride that has ended, the last one on top. */
export function* navToEndRentalSummary(previous: readonly Rental[], current: readonly Rental[]) {
  const ended = endedRides(previous, current);
  if (ended.length) yield* race({ opened: call(openSummaries$, ended), logout: take(logoutUser) });
}

function* openSummaries$(ended: readonly Rental[]) {
  const rentals: Rental[] = [];
  for (const { id: rentalId } of ended) {
    try {
      rentals.push(bodyOf(yield* call(getRentalByIdApi, { rentalId })));
    } catch {
      // The others still open; this ride stands in the history.
    }
  }
  // Each summary ends this mark when it closes.
  if (!rentals.length) yield* put(setMultipleRentalProcess(false, null, ''));
  // At a start there are no screens yet, and there won't be any as long as it waits for this.
  yield* spawn(showSummaries$, rentals);
}

function* showSummaries$(rentals: readonly Rental[]) {
  const { logout } = yield* race({ ready: call(NavigationService.whenReady), logout: take(logoutUser) });
  if (!logout) for (const rental of rentals) NavigationService.push('Summary', { rental });
}
