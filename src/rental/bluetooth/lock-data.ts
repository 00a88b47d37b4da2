import { KeychainStorage } from '#/backend/credentials/keychain-storage';
import { generateBluetoothToken } from '#/backend/endpoints';
import type { BluetoothLockData } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';
import { clearBtStore } from '../actions';

const KEY = 'BLUETOOTH_DATA_STORAGE_KEY';

/** The keys of one lock at a time. `vehicleId` holds the id of the booking or ride that they belong to. */
export const bluetoothDataStorage = {
  save: (id: number, data: BluetoothLockData) =>
    KeychainStorage.setItem(KEY, JSON.stringify({ vehicleId: id, data })),
  async get(id: number): Promise<BluetoothLockData | null> {
    try {
      const stored = JSON.parse((await KeychainStorage.getItem(KEY)) ?? 'null');
      return stored?.vehicleId === id ? (stored.data ?? null) : null;
    } catch {
      return null;
    }
  },
  clear: () => KeychainStorage.removeItem(KEY),
};

/** What the operator answers: the lock's kind and name stand inside the first token. */
interface Tokens {
  parkDriveToken?: BluetoothLockData['parkDriveToken'] &
    Pick<BluetoothLockData, 'deviceType' | 'validFrom' | 'validTo'>;
  startEndToken?: BluetoothLockData['startEndToken'];
}

async function fetchLockData(vehicleId: number): Promise<BluetoothLockData | null> {
  const { data } = await generateBluetoothToken({ vehicleId, payloadData: { parameters: {} } });
  const { parkDriveToken: token, startEndToken } = (data || {}) as Tokens;
  if (!token) return null;
  const only = (each: BluetoothLockData['parkDriveToken']) =>
    each && { bluetoothKeyId: each.bluetoothKeyId, parameters: each.parameters };
  return {
    deviceType: token.deviceType,
    deviceName: String(token.parameters?.deviceName ?? ''),
    validFrom: token.validFrom,
    validTo: token.validTo,
    parkDriveToken: only(token),
    startEndToken: only(startEndToken),
  };
}

export async function getLockData(id: number, vehicleId: number): Promise<BluetoothLockData | null> {
  const stored = await bluetoothDataStorage.get(id);
  const isExpired = Date.parse(stored?.validTo ?? '') < Date.now();
  if (stored && !isExpired) return stored;
  try {
    const fetched = await fetchLockData(vehicleId);
    if (!fetched) return stored;
    await bluetoothDataStorage.save(id, fetched);
    // The new keys have replaced those that were kept ready for a booking.
    if (getState().map.btStore.some((booking) => booking !== id)) dispatch(clearBtStore());
    return fetched;
  } catch (error) {
    // The phone's clock may be wrong: without a network old keys are better than none.
    if (stored) return stored;
    throw error;
  }
}
