import type { BluetoothLockData } from '#/foundation/records';
import { delay } from '#/foundation/values';
import type { LockDevice } from '#/platform/locks';
import { base64ToByteArray, decrypt, encrypt, getBase64, hexStringToByteArray } from './bytes';
import { bluetoothConnectionManager } from './connection';
import { type LockDriver, type LockState, listenTo, parameterOf, tryTwice, whileConnected } from './driver';

const SERVICE = '0000f00d-1212-efde-1523-785fef13d123';
const STATUS = '0000baaa-1212-efde-1523-785fef13d123';
const AUTHENTICATION = '0000baab-1212-efde-1523-785fef13d123';
const COMMAND = '0000beee-1212-efde-1523-785fef13d123';

const codes = { UNLOCKED: 1, LOCKED: 2 };
type Wanted = keyof typeof codes;
const states: LockState[] = ['UNLOCKED', 'LOCKED'];

/** Milliseconds: the bolt moves slowly. */
const SETTLE_TIME = 10_000;

/** The lock counts the commands of a connection, and takes none twice. */
let counter = 1;

const characteristic = (device: LockDevice, uuid: string) =>
  bluetoothConnectionManager.getCharacteristic(device, SERVICE, uuid);

async function getStatus(device: LockDevice): Promise<LockState> {
  const value = await (await characteristic(device, STATUS)).read();
  return states[base64ToByteArray(value ?? '')[0] ?? -1] ?? null;
}

export function iLockIt({ deviceName, parkDriveToken }: BluetoothLockData): LockDriver {
  const key = parameterOf(parkDriveToken, 'key');
  const seed = parameterOf(parkDriveToken, 'seed') ?? '';

  async function authenticate(device: LockDevice) {
    counter = 1;
    if (!key) return;
    const authentication = await characteristic(device, AUTHENTICATION);
    // The app listens to this until the connection ends.
    const challenges = listenTo(authentication);
    await authentication.write(getBase64(hexStringToByteArray(seed)));
    const challenge = await challenges.latest();
    if (challenge.length !== 16) throw new Error('Unknown protocol error');
    const answer = decrypt(challenge, key);
    answer[15] = ((answer[15] ?? 0) + 1) & 255;
    await authentication.write(getBase64(encrypt(answer, key)));
    await getStatus(device);
  }

  function getCommand(state: Wanted) {
    if (!key) throw new Error('Unable to generate command');
    const frame = [counter & 255, (counter >> 8) & 255, codes[state], ...Array<number>(13).fill(0)];
    counter++;
    return getBase64(encrypt(frame, key));
  }

  async function move(state: Wanted, device: LockDevice) {
    await (await characteristic(device, COMMAND)).write(getCommand(state));
    await delay(SETTLE_TIME);
    return getStatus(device);
  }

  const actuate = (from: Wanted, to: Wanted) =>
    tryTwice(to, () =>
      whileConnected(deviceName, async (device) => {
        await authenticate(device);
        let state = await getStatus(device);
        // A bolt that has stopped halfway can only be opened.
        if (!state) state = await move('UNLOCKED', device);
        if (state === from) state = await move(to, device);
        return state;
      }),
    );

  return { lock: () => actuate('UNLOCKED', 'LOCKED'), unlock: () => actuate('LOCKED', 'UNLOCKED') };
}
