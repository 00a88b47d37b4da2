import { call, put, type SagaGenerator, select } from 'typed-redux-saga';
import { toFailure } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import type { Booking, CurrentRental, RentalOperation } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { clearBtStore, noteLock, setBluetoothInProgress, setBtStore } from '../actions';
import { lockKeyOf } from '../ride-records';
import type { LockDriver } from './driver';
import { bluetoothLock } from './facade';
import { bluetoothDataStorage, getLockData } from './lock-data';
import { bluetoothModeForRental, supportsBluetoothForRental, supportsBluetoothSelector } from './support';

type Operation = { state: RentalOperation };

const selectCurrent = ({ map }: RootState) => map.rental;
const selectKept = ({ map }: RootState) => map.btStore;

function* getLockImplForRental(
  rental: CurrentRental,
  supported: boolean,
  offersRetry = false,
): SagaGenerator<LockDriver | null> {
  if (!supported) return null;
  const [key, vehicleId] = [lockKeyOf(rental), rental.vehicle?.id];
  if (!key || !vehicleId) throw new Error('No rental to use bluetooth lock on');
  return bluetoothLock(yield* call(getLockData, key, vehicleId), { key, offersRetry });
}

/** The lock for a rider who waits for it. Without its keys they are told why. */
function* needLock$(...wanted: Parameters<typeof getLockImplForRental>): SagaGenerator<LockDriver | null> {
  const [rental, supported] = wanted;
  try {
    const lock = yield* call(getLockImplForRental, ...wanted);
    const key = lockKeyOf(rental);
    // A lock that the phone can't speak to is the operator's to open.
    if (supported && !lock && key) yield* put(noteLock({ key, isOpen: true }));
    return lock;
  } catch (error) {
    explainFailure(error);
    throw error;
  }
}
/**
 * Fetches the keys for later, when the phone may be offline. If that fails, whoever needs the keys next tries
 * again.
 */
function* fetchKeysAhead$(rental: CurrentRental, supported: boolean): SagaGenerator<boolean> {
  try {
    return Boolean(yield* call(getLockImplForRental, rental, supported));
  } catch (error) {
    console.debug('No keys ahead of time', toFailure(error).status);
    return false;
  }
}

/**
 * Moves the lock before the operator is asked. True once the lock itself has reached the state that the operation
 * needs.
 */
export function* preRentalOperationHandlerFor(
  { state }: Operation,
  rental: CurrentRental,
): SagaGenerator<boolean> {
  const mode = yield* select(bluetoothModeForRental, rental);
  const closes = state === 'END' || state === 'PARK';
  if (mode === 'OFFLINE' || !(closes || state === 'DRIVE')) return false;
  const supported = yield* select(supportsBluetoothForRental, rental);
  const lock = yield* call(needLock$, rental, supported);
  if (!lock) return false;
  const reached = yield* call(closes ? lock.lock : lock.unlock);
  if (reached === (closes ? 'LOCKED' : 'UNLOCKED')) return true;
  if (mode === 'MANDATORY') throw new Error('Device is not in correct lock state');
  return false;
}
export function* preRentalOperationHandler(operation: Operation): SagaGenerator<boolean> {
  return yield* call(preRentalOperationHandlerFor, operation, yield* select(selectCurrent));
}

/** Opens the vehicle after a start, forgets its keys after the end. */
export function* postRentalOperationHandlerFor(
  { state }: Operation,
  rental: CurrentRental,
): SagaGenerator<void> {
  const isOffline = (yield* select(bluetoothModeForRental, rental)) === 'OFFLINE';
  if (state === 'END' && !isOffline) yield* call(forgetKeys$);
  if (state !== 'START') return;
  const supported = yield* select(supportsBluetoothForRental, rental);
  if (isOffline) return void (yield* call(fetchKeysAhead$, rental, supported));
  // The buttons of the ride wait from its first moment on: the keys have yet to come.
  if (supported) yield* put(setBluetoothInProgress(true));
  try {
    const lock = yield* call(needLock$, rental, supported, true);
    if (lock) yield* call(lock.unlock);
  } catch (error) {
    // The ride has begun, and the rider stands before a closed vehicle.
    explainFailure(error);
    throw error;
  } finally {
    if (supported) yield* put(setBluetoothInProgress(false));
  }
}

/** @public */
export function* postRentalOperationHandler(operation: Operation): SagaGenerator<void> {
  yield* call(postRentalOperationHandlerFor, operation, yield* select(selectCurrent));
}

function* forgetKeys$(): SagaGenerator<void> {
  yield* call(bluetoothDataStorage.clear);
  // Marks left behind would keep the keys of a booking from ever being fetched ahead again.
  if ((yield* select(selectKept)).length) yield* put(clearBtStore());
}

/** Keeps the keys of a booked vehicle ready, for a pick-up without a network. */
export function* prefetchLockDataForBooking(booking: Booking): SagaGenerator<void> {
  if (!booking.vehicle?.id || (yield* select(selectKept)).includes(booking.id)) return;
  const supported = yield* select(supportsBluetoothSelector);
  if (yield* call(fetchKeysAhead$, booking, supported)) yield* put(setBtStore(booking.id));
}
export function* clearLockDataForBooking(): SagaGenerator<void> {
  if ((yield* select(selectKept)).length) yield* call(forgetKeys$);
}
