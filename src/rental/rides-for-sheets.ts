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
  // The stored state may show a ride at once. Only the operator knows that there is none.
  if (type === stateRestored.type && !rides.length) return;
  const running = rides.filter(({ state }) => state === 'ACTIVE');
  yield* put(
    // The lists are written at one go and without a request's marks: where nothing is new, nothing is drawn.
    RentalService.util.upsertQueryEntries([
      { endpointName: 'getActiveRentals', arg: undefined, value: running },
      { endpointName: 'getActiveReservations', arg: undefined, value: rides },
    ]),
  );
}

const { getActiveRentals, getActiveReservations } = RentalService.endpoints;
/** Whether a sheet has asked for the rides itself, when the map had not yet. */
export const isToldToSheets = (action: Action) =>
  getActiveRentals.matchFulfilled(action) || getActiveReservations.matchFulfilled(action);

const describe = (rides: readonly Rental[]) =>
  rides
    .filter(({ state }) => state === 'ACTIVE')
    .map(({ id, phaseState }) => `${id} ${phaseState}`)
    .join();

/** Has the map ask for the rides where a sheet knows more: the two must not differ for long. */
export function* compareWithSheets$({ payload }: { payload: Rental[] }) {
  const known = yield* select(selectAllRentals);
  if (describe(payload) !== describe(known)) yield* put(getActiveRental());
}
