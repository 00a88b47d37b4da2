import { runSaga } from 'redux-saga';
import type { BluetoothMode, Booking, CurrentRental, RentalOperation } from '#/foundation/records';
import { clearBtStore, setBtStore } from '../actions';
import { bluetoothLock } from './facade';
import {
  clearLockDataForBooking,
  postRentalOperationHandlerFor,
  prefetchLockDataForBooking,
  preRentalOperationHandlerFor,
} from './handlers';
import { getLockData } from './lock-data';

jest.mock('./facade', () => ({ bluetoothLock: jest.fn() }));
jest.mock('./lock-data', () => ({
  getLockData: jest.fn(async () => null),
  bluetoothDataStorage: { clear: jest.fn(async () => true) },
}));

const ride = { id: 3, bookingId: 8, vehicle: { id: 70, categoryId: 1 } } as unknown as CurrentRental;

/** The end of these steps, and what the lock was told. */
async function play(
  steps: () => Generator,
  {
    mode,
    isJammed = false,
    kept = [] as number[],
  }: { mode?: BluetoothMode; isJammed?: boolean; kept?: number[] },
) {
  const told: string[] = [];
  const move = (name: string, state: 'LOCKED' | 'UNLOCKED') => async () => {
    told.push(name);
    return isJammed ? null : state;
  };
  jest.mocked(getLockData).mockClear();
  jest
    .mocked(bluetoothLock)
    .mockReturnValue({ lock: move('lock', 'LOCKED'), unlock: move('unlock', 'UNLOCKED') });
  const map = {
    rental: ride,
    btStore: kept,
    activeBooking: { booking: null },
    vehiclesCategories: { categories: [{ id: 1, appProperties: { bluetooth: mode } }] },
  };
  const dispatched: unknown[] = [];
  const io = {
    dispatch: (action: unknown) => dispatched.push(action),
    getState: () => ({ map }),
    onError() {},
  };
  const result = await runSaga(io, steps)
    .toPromise()
    .catch((error) => error.message);
  return { result, told, dispatched };
}

const refused = 'Device is not in correct lock state';
test.each<[RentalOperation, BluetoothMode | undefined, boolean, boolean | string, string[]]>([
  ['PARK', 'MANDATORY', false, true, ['lock']],
  ['END', 'SUPPORTED', false, true, ['lock']],
  ['DRIVE', 'SUPPORTED', false, true, ['unlock']],
  ['PARK', 'MANDATORY', true, refused, ['lock']],
  ['PARK', 'SUPPORTED', true, false, ['lock']],
  ['END', 'OFFLINE', false, false, []],
  ['END', undefined, false, false, []],
  ['START', 'MANDATORY', false, false, []],
])('before %s, mode %s, jammed: %s', async (state, mode, isJammed, result, told) => {
  const end = await play(() => preRentalOperationHandlerFor({ state }, ride), { mode, isJammed });
  expect(end).toMatchObject({ result, told });
  // A ride without such a lock asks for no keys; a booked one finds those of its booking.
  expect(jest.mocked(getLockData).mock.calls).toEqual(told.length ? [[8, 70]] : []);
});

test('a started vehicle opens, and the keys go with the ride or the booking', async () => {
  const after = (state: RentalOperation) => () => postRentalOperationHandlerFor({ state }, ride);
  expect((await play(after('START'), { mode: 'SUPPORTED' })).told).toEqual(['unlock']);
  expect((await play(after('START'), { mode: 'OFFLINE' })).told).toEqual([]);
  const ended = await play(after('END'), { mode: 'SUPPORTED', kept: [8] });
  expect(ended.dispatched).toEqual([clearBtStore()]);

  const booking = { id: 9, vehicle: { id: 70, categoryId: 1 } } as Booking;
  const prefetch = () => prefetchLockDataForBooking(booking);
  expect((await play(prefetch, { mode: 'OFFLINE' })).dispatched).toEqual([setBtStore(9)]);
  expect((await play(prefetch, { mode: 'OFFLINE', kept: [9] })).dispatched).toEqual([]);
  const cleared = await play(clearLockDataForBooking, { kept: [9] });
  expect(cleared.dispatched).toEqual([clearBtStore()]);
});
