import { strings } from '#/foundation/texts/translations';
import { delay, inTime } from '#/foundation/values';
import {
  getLockRadio,
  type LockCharacteristic,
  type LockDevice,
  type LockRadio,
  type SeenDevice,
} from '#/platform/locks';
import { requestPermission } from '#/platform/permissions';

type ConnectionStatus = 'DISCONNECTED' | 'SCANNING' | 'CONNECTING' | 'CONNECTED';

const texts = {
  BLE_PERMISSION: 'Bluetooth.permissionProblem',
  BLE_WRONG_STATE: 'Bluetooth.wrongState',
  BLE_POWERED_OFF: 'Bluetooth.poweredOff',
  BLE_CONNECT_TIMEOUT: 'Bluetooth.connectTimeout',
} as const;

/** Milliseconds. A lock that has been seen is near, and mostly connects within a few seconds. */
const SEARCH_LIMIT = 30_000;
const CONNECT_LIMIT = 15_000;
const ANSWER_LIMIT = 10_000;
const PAUSE = 500;

let status: ConnectionStatus = 'DISCONNECTED';
/** Somebody is connecting, though the search may not have begun. */
let isTaken = false;
let radio: LockRadio | null = null;

function setStatus(next: ConnectionStatus) {
  if (next === status) return;
  status = next;
  console.debug(`Bluetooth: ${status}`);
}

export const bleError = (code: keyof typeof texts) =>
  Object.assign(new Error(strings(texts[code], { status })), { code });

const tooFar = () => bleError('BLE_CONNECT_TIMEOUT');
export const noResponse = () => Object.assign(new Error('No response from lock'), { code: 'LOCK_SILENT' });

async function findDevice(from: LockRadio, deviceName: string) {
  let stop = () => {};
  const found = new Promise<SeenDevice>((resolve, reject) => {
    stop = from.scan(deviceName, (error, device) => {
      if (error) reject(error);
      else if (device?.name && device.name === deviceName) resolve(device);
    });
  });
  // The radio reports each device once, so in a quiet street nothing but the clock ends the search.
  return inTime(found, SEARCH_LIMIT, tooFar).finally(() => stop());
}

async function reach(device: SeenDevice) {
  try {
    return await inTime(device.connect(), CONNECT_LIMIT, tooFar);
  } catch (error) {
    // A lock that still holds a connection can't be found again.
    await inTime(device.letGo(), ANSWER_LIMIT, noResponse).catch(() => {});
    throw error;
  }
}

/** One connection at a time, for the whole app. Whoever got one gives it back with `disconnect`. */
async function connect(deviceName: string): Promise<LockDevice> {
  if ((await requestPermission('bluetooth')) !== 'granted') throw bleError('BLE_PERMISSION');
  if (isTaken || status !== 'DISCONNECTED') throw bleError('BLE_WRONG_STATE');
  isTaken = true;
  try {
    radio ??= getLockRadio();
    let adapter = await radio.state();
    for (let waited = 0; adapter === 'Unknown'; waited += PAUSE) {
      // Some phones never report that their radio is ready.
      if (waited >= SEARCH_LIMIT) throw tooFar();
      await delay(PAUSE);
      adapter = await radio.state();
    }
    if (adapter === 'PoweredOff') throw bleError('BLE_POWERED_OFF');
    setStatus('SCANNING');
    const seen = await findDevice(radio, deviceName);
    setStatus('CONNECTING');
    const device = await reach(seen);
    setStatus('CONNECTED');
    return device;
  } catch (error) {
    setStatus('DISCONNECTED');
    throw error;
  } finally {
    isTaken = false;
  }
}

/** Lets go of the lock. This never fails: there is nothing that a rider could do about it. */
async function disconnect(device: LockDevice | null) {
  if (!device) return console.debug('Bluetooth: Already disconnected, no device!');
  try {
    if (await inTime(device.isConnected(), ANSWER_LIMIT, noResponse)) {
      await inTime(device.disconnect(), ANSWER_LIMIT, noResponse);
    } else console.debug('Bluetooth: Already disconnected!');
  } catch {
    // The lock ends the connection by itself once it hears nothing more.
  } finally {
    setStatus('DISCONNECTED');
  }
}

/** The lock's characteristic, whose reads and writes fail when the lock doesn't confirm them in time. */
async function getCharacteristic(
  device: LockDevice,
  serviceUuid: string,
  uuid: string,
): Promise<LockCharacteristic> {
  const service = (await device.services()).find((each) => each.uuid === serviceUuid);
  if (!service) throw new Error(`Service ${serviceUuid} not found`);
  const found = (await service.characteristics()).find((each) => each.uuid === uuid);
  if (!found) throw new Error(`Characteristic ${uuid} not found`);
  return {
    uuid,
    read: () => inTime(found.read(), ANSWER_LIMIT, noResponse),
    write: (value) => inTime(found.write(value), ANSWER_LIMIT, noResponse),
    subscribe: (report) => found.subscribe(report),
  };
}

export const bluetoothConnectionManager = { connect, disconnect, getCharacteristic };
