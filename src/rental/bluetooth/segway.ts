import type { BluetoothLockData } from '#/foundation/records';
import { delay } from '#/foundation/values';
import type { LockDevice } from '#/platform/locks';
import { getBase64 } from './bytes';
import { bluetoothConnectionManager } from './connection';
import { type LockDriver, type LockState, listenTo, parameterOf, tryTwice, whileConnected } from './driver';
import {
  AUTHENTICATION,
  AUTHENTICATION_REFUSED,
  COMMAND_SUCCESS,
  generateLockCommand,
  generateQueryCommand,
  generateUnlockCommand,
  getAuthData,
  LOCK_COMMAND,
  readFrame,
  resetCommunicationKey,
  setCommunicationKey,
  UNLOCK_COMMAND,
} from './segway-frames';

const SERVICE = '6e400001-b5a3-f393-e0a9-e50e24dcca9e';
const TO_LOCK = '6e400002-b5a3-f393-e0a9-e50e24dcca9e';
const FROM_LOCK = '6e400003-b5a3-f393-e0a9-e50e24dcca9e';

const SETTLE_TIME = 2500;

async function sendCommand(frame: number[], device: LockDevice) {
  const { getCharacteristic } = bluetoothConnectionManager;
  const toLock = await getCharacteristic(device, SERVICE, TO_LOCK);
  const answers = listenTo(await getCharacteristic(device, SERVICE, FROM_LOCK));
  try {
    await toLock.write(getBase64(frame));
    return readFrame(await answers.first());
  } finally {
    answers.end();
  }
}

async function getStatus(device: LockDevice): Promise<LockState> {
  const { data } = await sendCommand(generateQueryCommand(), device);
  const bits = (data[2] ?? 0) & 3;
  return bits === 1 ? 'UNLOCKED' : bits === 2 ? 'LOCKED' : null;
}

async function authenticate(key: string | null, device: LockDevice) {
  if (!key) return;
  const { command, data } = await sendCommand(getAuthData(key), device);
  const [result, communicationKey] = data;
  if (command === AUTHENTICATION_REFUSED) {
    throw new Error(`Auth failed with error ${result === 1 ? 'CRC error' : result}`);
  }
  if (command !== AUTHENTICATION) throw new Error('Unknown protocol error');
  if (result !== 1 || communicationKey === undefined) throw new Error('Authentication failed');
  setCommunicationKey(communicationKey);
}

export function segway({ deviceName, parkDriveToken }: BluetoothLockData): LockDriver {
  const key = parameterOf(parkDriveToken, 'key');

  async function move(to: LockState, device: LockDevice) {
    const frame = to === 'UNLOCKED' ? generateUnlockCommand() : generateLockCommand();
    const { command, data } = await sendCommand(frame, device);
    const isConfirmed = command === UNLOCK_COMMAND || command === LOCK_COMMAND;
    if (!isConfirmed || data[0] !== COMMAND_SUCCESS) {
      throw new Error(`Command failed with error ${command} ${data[0]}`);
    }
    await delay(SETTLE_TIME);
    return getStatus(device);
  }

  const actuate = (to: LockState) =>
    tryTwice(to, () =>
      whileConnected(deviceName, async (device) => {
        try {
          await authenticate(key, device);
          if (!(await getStatus(device))) {
            // A bolt that has stopped halfway can only be opened, and what it says to that doesn't matter.
            await sendCommand(generateUnlockCommand(), device);
            await delay(SETTLE_TIME);
            await getStatus(device);
          }
          return await move(to, device);
        } finally {
          resetCommunicationKey();
        }
      }),
    );

  return { lock: () => actuate('LOCKED'), unlock: () => actuate('UNLOCKED') };
}
