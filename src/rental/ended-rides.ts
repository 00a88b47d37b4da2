import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { selectAppState, selectRentalSettings } from '#/backend/auth/selectors';
import { getRentalByIdApi } from '#/backend/endpoints';
import { getBookings, removeActiveBooking } from '#/bookings/actions';
import { getDockingStations } from '#/bookings/docking-stations';
import { getCustomer } from '#/foundation/actions/auth';
import { noIntersectingBranches } from '#/foundation/actions/map';
import { APP_STATE_ACTIVE } from '#/foundation/constants';
import { bodyOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { askInTime$ } from '#/foundation/workflow/guide';
import { waitForAction$ } from '#/foundation/workflow/session';
import {
  clearRentalPricing,
  getIntersectableBranchesSuccess,
  setMultipleRentalProcess,
  setNavigateToStart,
  summariesOpened,
} from './actions';
import { endedRides } from './ride-records';
import { selectSelectedVehicle } from './selectors';

/** What follows when holds and rides have left the rider's list, however they ended: here, elsewhere or by time. */
export function* followEnds$(previous: readonly Rental[], current: readonly Rental[]) {
  if (previous.every(({ id }) => current.some((rental) => rental.id === id))) return;
  const rides = endedRides(previous, current);
  const selected = yield* select(selectSelectedVehicle);
  if (rides.length || !selected.id) yield* put(getIntersectableBranchesSuccess(noIntersectingBranches));
  if (!rides.length) return;

  // The way back to this ride's start must not open with the next ride.
  yield* put(setNavigateToStart(false));
  yield* put(clearRentalPricing());
  // The bookings of these rides are over, too, and no longer what comes next.
  if (rides.some(({ bookingId }) => bookingId)) yield* put(getBookings());
  // Where such a ride had to end would else count for the next one.
  const { booking } = yield* select(({ bookings }: RootState) => bookings.activeRentalBooking);
  if (booking && rides.some(({ bookingId }) => bookingId === booking.id)) yield* put(removeActiveBooking());
  yield* put(getCustomer());
  const { dockingStations } = yield* select(selectRentalSettings);
  if (dockingStations) yield* put(getDockingStations());
}

/** The rides whose summaries are on their way. Lists of rides come faster on a slow line. */
const opening = new Set<number>();

/**
 * Opens a summary for each ended ride that has had none, the last one on top. What can't be loaded
 * is asked for again with the next list of rides: who has just come out of a tunnel wants to know what the ride
 * has cost.
 */
export function* navToEndRentalSummary$() {
  const { untoldRides, multipleRentalProcess } = yield* select(({ map }: RootState) => map);
  const ids = untoldRides.map(({ id }) => id).filter((id) => !opening.has(id));
  if (!ids.length) return;
  for (const id of ids) opening.add(id);
  try {
    const rentals: Rental[] = [];
    for (const id of ids) {
      const rental = yield* call(loadRide$, id);
      if (rental) rentals.push(rental);
    }
    // The common progress ends here if no summary opens; otherwise each summary ends it when it closes.
    const isInProgress = ids.some((id) => id === multipleRentalProcess.rentalId);
    if (!rentals.length && isInProgress) yield* put(setMultipleRentalProcess(false, null, ''));
    if (!rentals.length) return;
    // When the app starts there are no screens yet.
    yield* call(NavigationService.whenReady);
    for (const rental of rentals) NavigationService.push('Summary', { rental });
    // A summary that opened in a pocket is gone when the phone ends the app there.
    yield* call(waitForAction$, (state: RootState) => selectAppState(state) !== APP_STATE_ACTIVE);
    yield* put(summariesOpened(rentals.map(({ id }) => id)));
  } finally {
    for (const id of ids) opening.delete(id);
  }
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
