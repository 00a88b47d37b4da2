import type { BluetoothLockData } from '#/foundation/records';
import type { LockDevice } from '#/platform/locks';
import { getBase64 } from './bytes';
import { bluetoothConnectionManager } from './connection';
import {
  type LockDriver,
  type LockState,
  type LockToken,
  listenTo,
  parameterOf,
  tryTwice,
  whileConnected,
} from './driver';
import {
  generateCommand,
  generateLockCommand,
  generateTokenArray,
  generateUnlockCommand,
  resetCommandChallenge,
  STATUS,
  setCommandChallenge,
} from './invers-commands';

const uuid = (part: string) => `869cef${part}-b058-11e4-ab27-00025b03e1f4`;
const CAR_CONTROL = { SERVICE: uuid('80'), AUTHORIZE_PHONE: uuid('82'), COMMAND_PHONE: uuid('84') };
const CAR_INFORMATION = {
  SERVICE: uuid('a0'),
  COMMAND_CHALLENGE: uuid('a2'),
  STATUS_1: uuid('a5'),
  DEBUG: uuid('b0'),
};

/** What the signed byte of the unit's answer refuses; every other byte lets the phone in. */
const refusals: Record<number, string> = {
  [-2]: 'Undefined token error',
  [-1]: 'Initial value (Token not validated yet)',
  1: 'Timeout (no token received)',
  2: 'Time window of token does not fit',
  3: 'Wrong HMAC in token',
  4: 'Wrong QNR in token',
  5: 'Token format error',
  6: 'Unknown access level in token',
  7: 'Token blacklisted',
};

const control = (device: LockDevice, characteristic: string) =>
  bluetoothConnectionManager.getCharacteristic(device, CAR_CONTROL.SERVICE, characteristic);
const information = (device: LockDevice, characteristic: string) =>
  bluetoothConnectionManager.getCharacteristic(device, CAR_INFORMATION.SERVICE, characteristic);

async function authenticate(device: LockDevice, record: LockToken) {
  const token = parameterOf(record, 'token');
  if (!token) return;
  const door = await control(device, CAR_CONTROL.AUTHORIZE_PHONE);
  const results = listenTo(await information(device, CAR_INFORMATION.DEBUG));
  try {
    for (const packet of generateTokenArray(token)) await door.write(getBase64(packet));
    const [result = 0] = new Int8Array(await results.first());
    const refusal = refusals[result];
    if (refusal) throw new Error(refusal);
  } finally {
    results.end();
  }
  setCommandChallenge(await (await information(device, CAR_INFORMATION.COMMAND_CHALLENGE)).read());
}

async function sendCommand(command: number, device: LockDevice, record: LockToken) {
  const commands = await control(device, CAR_CONTROL.COMMAND_PHONE);
  const reports = await information(device, CAR_INFORMATION.STATUS_1);
  const frame = generateCommand(command, parameterOf(record, 'sessionKey'));
  if (!frame) throw new Error('Unable to generate command');
  const answers = listenTo(reports);
  try {
    await commands.write(frame);
    return { command, status: await answers.first() };
  } finally {
    answers.end();
  }
}

function getStatus({ status }: { status: Uint8Array }): LockState {
  const lock = status[STATUS.CENTRAL_LOCK];
  return lock === 2 ? 'UNLOCKED' : lock === 1 ? 'LOCKED' : null;
}

export function invers({ deviceName, parkDriveToken, startEndToken }: BluetoothLockData): LockDriver {
  async function actuate(record: LockToken, to: LockState) {
    const command = to === 'UNLOCKED' ? generateUnlockCommand() : generateLockCommand();
    const state = await tryTwice(to, () =>
      whileConnected(deviceName, async (device) => {
        try {
          await authenticate(device, record);
          return getStatus(await sendCommand(command, device, record));
        } finally {
          resetCommandChallenge();
        }
      }),
    );
    if (state !== to) throw new Error('Command failed: incorrect lock state');
    return state;
  }

  return {
    lock: () => actuate(parkDriveToken, 'LOCKED'),
    unlock: () => actuate(parkDriveToken, 'UNLOCKED'),
    start: () => actuate(startEndToken, 'UNLOCKED'),
    end: () => actuate(startEndToken, 'LOCKED'),
  };
}
