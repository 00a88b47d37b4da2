import type { BluetoothLockData, Booking, CurrentRental, RentalOperation } from '#/foundation/records';

/**
 * The one door to the vehicles' own locks. No lock driver is connected yet: every operation goes through
 * the backend, and nothing here claims to have moved a lock.
 */

type Operation = { state: RentalOperation };

/** True once the lock itself has reached the state that the operation needs. */
export function* preRentalOperationHandlerFor(
  _operation: Operation,
  _rental: CurrentRental,
): Generator<never, boolean> {
  return false;
}
export const preRentalOperationHandler = (operation: Operation) =>
  preRentalOperationHandlerFor(operation, {});

/** Opens the vehicle after a start, forgets its keys after the end. */
export function* postRentalOperationHandlerFor(
  _operation: Operation,
  _rental: CurrentRental,
): Generator<never, void> {}
export const postRentalOperationHandler = (operation: Operation) =>
  postRentalOperationHandlerFor(operation, {});

/** Keeps the keys of a booked vehicle ready, for a pick-up without a network. */
export function* prefetchLockDataForBooking(_booking: Booking): Generator<never, void> {}
export function* clearLockDataForBooking(): Generator<never, void> {}

/** What the rider can do with a lock beside the vehicle. Each resolves once it is done or has failed in words. */
export type LockOperations = Partial<Record<'start' | 'lock' | 'unlock' | 'end', () => Promise<unknown>>>;

/** The lock's keys, for the booking or the ride in which the rider has the vehicle. */
export const getLockData = async (
  _bookingOrRentalId: number,
  _vehicleId: number,
): Promise<BluetoothLockData | null> => null;
export const bluetoothLock = (_lockData: BluetoothLockData | null): LockOperations | null => null;
