import { newUserEvent } from '#/foundation/actions/auth';
import { reportFlowFailure } from '#/foundation/crash-reports/flow-failure';
import type { BluetoothLockData } from '#/foundation/records';
import { dispatch } from '#/foundation/store';
import { strings } from '#/foundation/translations';
import { showAlert } from '#/platform/alert';
import { clearBtStore, setBluetoothInProgress } from '../actions';
import type { LockDriver, LockState } from './driver';
import { iLockIt } from './ilockit';
import { invers } from './invers';
import { bluetoothDataStorage } from './lock-data';
import { segway } from './segway';

const drivers = new Map<string, (lockData: BluetoothLockData) => LockDriver>([
  ['ILOCKIT', iLockIt],
  ['SEGWAY_QUECLINK', segway],
  ['INVERS', invers],
]);

const wantedStates = { lock: 'LOCKED', unlock: 'UNLOCKED', start: 'UNLOCKED', end: 'LOCKED' } as const;
type Operation = keyof typeof wantedStates;

/** Moves the lock and tells the rider when that fails. Resolves to the state reached, and never rejects. */
async function operate(operation: Operation, move: () => Promise<LockState>, provider: string) {
  const wanted = wantedStates[operation];
  const retry = strings(wanted === 'LOCKED' ? 'Bluetooth.couldNotLock' : 'Bluetooth.couldNotUnlock');
  let state: LockState = null;
  dispatch(newUserEvent({ type: 'APP_BT_LOCK' }));
  dispatch(setBluetoothInProgress(true));
  try {
    state = await move();
    if (state !== wanted) throw Object.assign(new Error(retry), { code: 'BLE_WRONG_LOCK_STATE' });
    if (operation === 'end') {
      await bluetoothDataStorage.clear();
      dispatch(clearBtStore());
    }
  } catch (error) {
    dispatch(newUserEvent({ type: 'APP_BT_ACTION_FAIL' }));
    reportFlowFailure(error, { flow: 'ble', step: operation, provider });
    const { message, code } = error as { message?: string; code?: unknown };
    // What a lock or the phone says is no advice yet.
    const isAdvice = typeof code === 'string' && code.startsWith('BLE_');
    showAlert({
      title: strings('Alert.error'),
      message: isAdvice && message ? message : [message, retry].filter(Boolean).join('\n'),
    });
  } finally {
    dispatch(setBluetoothInProgress(false));
  }
  return state;
}

/** Null for a lock that the app can't speak to. */
export function bluetoothLock(lockData: BluetoothLockData | null): LockDriver | null {
  const driver = lockData && drivers.get(lockData.deviceType)?.(lockData);
  if (!driver) return null;
  const { start, end } = driver;
  const wrap = (operation: Operation, move: () => Promise<LockState>) => () =>
    operate(operation, move, lockData.deviceType);
  return {
    lock: wrap('lock', driver.lock),
    unlock: wrap('unlock', driver.unlock),
    ...(start && { start: wrap('start', start) }),
    ...(end && { end: wrap('end', end) }),
  };
}
