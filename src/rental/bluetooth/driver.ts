import type { BluetoothLockData } from '#/foundation/records';
import { delay } from '#/foundation/values';
import type { LockCharacteristic, LockDevice } from '#/platform/locks';
import { base64ToByteArray } from './bytes';
import { bluetoothConnectionManager, noResponse } from './connection';

/** The bolt's state. Null while it is in neither of them, or the lock doesn't say. */
export type LockState = 'LOCKED' | 'UNLOCKED' | null;

/** Each operation resolves to the state that the lock has reached, which may be the wrong one. */
export interface LockDriver {
  lock(): Promise<LockState>;
  unlock(): Promise<LockState>;
  start?(): Promise<LockState>;
  end?(): Promise<LockState>;
}

export type LockToken = BluetoothLockData['parkDriveToken'];

export function parameterOf(token: LockToken, name: string) {
  const value = token?.parameters?.[name];
  return typeof value === 'string' && value ? value : null;
}

/** Does the work while connected to the lock. The lock is free again afterwards, however it went. */
export async function whileConnected<Result>(
  deviceName: string,
  work: (device: LockDevice) => Promise<Result>,
) {
  const device = await bluetoothConnectionManager.connect(deviceName);
  try {
    return await work(device);
  } finally {
    await bluetoothConnectionManager.disconnect(device);
  }
}

/** Moves the lock. One that moved but ended up wrong gets a second try from the very beginning. */
export async function tryTwice(wanted: LockState, attempt: () => Promise<LockState>) {
  const state = await attempt();
  return state === wanted ? state : attempt();
}

const LOOKS = 20;
const PAUSE = 500;

/** Collects what the lock says. Begin before you write: the lock may answer before it confirms what was written. */
export function listenTo(characteristic: LockCharacteristic) {
  const heard: string[] = [];
  const end = characteristic.subscribe((_error, value) => {
    if (value) heard.push(value);
  });
  const wait = async () => {
    for (let look = 0; !heard.length && look < LOOKS; look++) await delay(PAUSE);
    if (!heard.length) throw noResponse();
  };
  return {
    end,
    first: async () => {
      await wait();
      return base64ToByteArray(heard[0] ?? '');
    },
    latest: async () => {
      await wait();
      return base64ToByteArray(heard.at(-1) ?? '');
    },
  };
}
