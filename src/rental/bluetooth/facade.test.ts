import { generateBluetoothToken } from '#/backend/endpoints';
import type { BluetoothLockData } from '#/foundation/records';
import { type AppStore, connectStore } from '#/foundation/store';
import { forgetAlerts, openAlert } from '#/platform/alert';
import { clearBtStore, setBluetoothInProgress } from '../actions';
import type { LockState } from './driver';
import { bluetoothLock } from './facade';
import { invers } from './invers';
import { bluetoothDataStorage, getLockData } from './lock-data';

jest.mock('./invers', () => ({ invers: jest.fn() }));
jest.mock('#/backend/endpoints', () => ({ generateBluetoothToken: jest.fn() }));

let session = 0;
const dispatched: { type: string; payload?: unknown }[] = [];
const ask = jest.mocked(generateBluetoothToken);
const answer = (validTo: string) => ({
  data: {
    parkDriveToken: { deviceType: 'INVERS', validTo, parameters: { deviceName: 'CAR-1', token: 'a' } },
    startEndToken: { bluetoothKeyId: 2, parameters: { token: 'b' } },
  },
});

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  dispatched.length = 0;
  ask.mockReset();
  forgetAlerts();
  await bluetoothDataStorage.clear();
  connectStore({
    dispatch: (action: { type: string }) => dispatched.push(action),
    getState: () => ({
      map: { btStore: [5] },
      auth: { settings: { 'support.methods': {} } },
      credentials: { session },
    }),
    subscribe: () => () => {},
  } as unknown as AppStore);
});

const lockData: BluetoothLockData = { deviceType: 'INVERS', deviceName: 'CAR-1' };
const retry = 'The vehicle could not be fully locked, please retry!';

test.each<[string, () => Promise<LockState>, LockState, string | undefined, boolean]>([
  ['works', async () => 'LOCKED', 'LOCKED', undefined, false],
  ['ends up open', async () => 'UNLOCKED', 'UNLOCKED', retry, true],
  ['breaks', () => Promise.reject(new Error('No response')), null, `No response\n${retry}`, true],
])('an end that %s', async (_, end, state, message, keepsKeys) => {
  await bluetoothDataStorage.save(5, lockData);
  jest.mocked(invers).mockReturnValue({ lock: end, unlock: end, end });
  const lock = bluetoothLock(lockData);
  expect(Object.keys(lock ?? {})).toEqual(['lock', 'unlock', 'end']);
  expect(await lock?.end?.()).toBe(state);
  expect(openAlert()?.message).toBe(message);
  expect(dispatched.at(-1)).toEqual(setBluetoothInProgress(false));
  expect(Boolean(await bluetoothDataStorage.get(5))).toBe(keepsKeys);
});

test.each([
  ['obeys', async (): Promise<LockState> => 'LOCKED'],
  ['breaks', () => Promise.reject(new Error('No response'))],
])('a lock that %s after its rider has left concerns nobody else', async (_, move) => {
  await bluetoothDataStorage.save(5, lockData);
  const end = () => {
    session++;
    dispatched.length = 0;
    return move();
  };
  jest.mocked(invers).mockReturnValue({ lock: end, unlock: end, end });
  await bluetoothLock(lockData)?.end?.();
  expect(openAlert()).toBeNull();
  expect(dispatched).toEqual([]);
  expect(await bluetoothDataStorage.get(5)).toEqual(lockData);
});

test('keys are fetched once for each ride, and anew when they have run out', async () => {
  ask.mockResolvedValue(answer('2999-01-01T00:00:00Z') as never);
  const first = await getLockData(5, 70);
  expect(first).toMatchObject({ deviceType: 'INVERS', deviceName: 'CAR-1' });
  expect(await getLockData(5, 70)).toEqual(first);
  expect(ask).toHaveBeenCalledTimes(1);

  ask.mockResolvedValue(answer('2001-01-01T00:00:00Z') as never);
  const other = await getLockData(6, 71);
  expect(dispatched).toEqual([clearBtStore()]);
  expect(await bluetoothDataStorage.get(5)).toBeNull();
  ask.mockRejectedValue(new Error('offline'));
  expect(await getLockData(6, 71)).toEqual(other);
  expect(ask).toHaveBeenCalledTimes(3);
  await expect(getLockData(7, 72)).rejects.toThrow('offline');
});
