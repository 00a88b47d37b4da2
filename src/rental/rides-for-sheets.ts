import type { Action } from '@reduxjs/toolkit';
import { put, select } from 'typed-redux-saga';
import { RentalService } from '#/backend/queries';
import type { Rental } from '#/foundation/records';
import { stateRestored } from '#/foundation/state/reset-to-initial';
import {
  cancelReservationSuccess,
  createReservationSuccess,
  getActiveRental,
  getActiveRentalSuccess,
  pickUpVehicleSuccess,
  rentalOperationSuccess,
} from './actions';
import { isHeldOrRunning } from './ride-records';
import { selectAllRentals } from './selectors';

/** Whatever changes the rider's holds and rides. */
export const rideChanges = [
  getActiveRentalSuccess.type,
  createReservationSuccess.type,
  cancelReservationSuccess.type,
  rentalOperationSuccess.type,
  pickUpVehicleSuccess.type,
  stateRestored.type,
];

/** The sheets read the rides from cached queries, which change in the same moment as the map's own list. */
export function* showRidesToSheets$({ type }: Action) {
  const rides = (yield* select(selectAllRentals)).filter(isHeldOrRunning);
  // What was stored may show a ride at once. That there is none, only the operator knows.
  if (type === stateRestored.type && !rides.length) return;
  const running = rides.filter(({ state }) => state === 'ACTIVE');
  yield* put(
    // At one go and without a request's marks: where nothing is new, nothing is drawn.
    RentalService.util.upsertQueryEntries([
      { endpointName: 'getActiveRentals', arg: undefined, value: running },
      { endpointName: 'getActiveReservations', arg: undefined, value: rides },
    ]),
  );
}

const { getActiveRentals, getActiveReservations } = RentalService.endpoints;
/** A sheet has asked for itself, when the map had not yet. */
export const isToldToSheets = (action: Action) =>
  getActiveRentals.matchFulfilled(action) || getActiveReservations.matchFulfilled(action);

const describe = (rides: readonly Rental[]) =>
  rides
    .filter(({ state }) => state === 'ACTIVE')
    .map(({ id, phaseState }) => `${id} ${phaseState}`)
    .join();

/** Sheet and map must not differ for long: where the sheet knows more, the map asks, too. */
export function* compareWithSheets$({ payload }: { payload: Rental[] }) {
  const known = yield* select(selectAllRentals);
  if (describe(payload) !== describe(known)) yield* put(getActiveRental());
}
