import { bindToSession } from '#/backend/credentials';
import { newUserEvent } from '#/foundation/actions/auth';
import { reportFlowFailure } from '#/foundation/crash-reports/flow-failure';
import type { BluetoothLockData } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { type AlertButton, showAlert } from '#/platform/alert';
import { openLink } from '#/platform/links';
import { clearBtStore, noteLock, setBluetoothInProgress } from '../actions';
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

/** Failures of the phone itself: nobody else can help with them. */
const ownTroubles = ['BLE_PERMISSION', 'BLE_POWERED_OFF', 'BLE_WRONG_STATE'];

/** Tells what a rider can do before a vehicle whose lock doesn't move: come nearer, try again, call. */
function tellRider(error: unknown, retryText: string, tryAgain?: () => void) {
  const { message, code } = error as { message?: string; code?: unknown };
  // Only the app's own messages hold advice; what a lock or the phone says is none.
  const isAdvice = typeof code === 'string' && code.startsWith('BLE_');
  const comeNearer = code === 'LOCK_SILENT' && strings('Bluetooth.connectTimeout');
  const { phone } = getState().auth.settings['support.methods'];
  const call = () =>
    openLink(`tel:${phone}`).catch((failure) => console.debug('The phone could not call', failure?.message));
  const buttons: AlertButton[] = [{ text: strings('Map.ok') }];
  if (phone && !ownTroubles.includes(String(code))) {
    buttons.unshift({ text: strings('Alert.support'), onPress: call });
  }
  if (tryAgain) buttons.push({ text: strings('Alert.tryAgain'), onPress: tryAgain });
  showAlert({
    title: strings('Alert.error'),
    message: isAdvice && message ? message : [message, comeNearer, retryText].filter(Boolean).join('\n'),
    buttons,
  });
}

/**
 * Moves the lock and tells the rider when that fails. Resolves to the state reached, and never rejects. The lock
 * may still be moving when its rider has signed out: the next rider neither hears of it nor reports it, and keeps
 * their own keys.
 */
async function operate(
  operation: Operation,
  move: () => Promise<LockState>,
  provider: string,
  key?: number,
  tryAgain?: () => void,
) {
  const wanted = wantedStates[operation];
  const retry = strings(wanted === 'LOCKED' ? 'Bluetooth.couldNotLock' : 'Bluetooth.couldNotUnlock');
  const isOver = bindToSession();
  let state: LockState = null;
  dispatch(newUserEvent({ type: 'APP_BT_LOCK' }));
  dispatch(setBluetoothInProgress(true));
  try {
    state = await move();
    if (state && key && !isOver()) dispatch(noteLock({ key, isOpen: state === 'UNLOCKED' }));
    if (state !== wanted) throw Object.assign(new Error(retry), { code: 'BLE_WRONG_LOCK_STATE' });
    if (operation === 'end' && !isOver()) {
      await bluetoothDataStorage.clear();
      dispatch(clearBtStore());
    }
  } catch (error) {
    reportFlowFailure(error, { flow: 'ble', step: operation, provider });
    if (isOver()) return state;
    dispatch(newUserEvent({ type: 'APP_BT_ACTION_FAIL' }));
    tellRider(error, retry, tryAgain);
  } finally {
    if (!isOver()) dispatch(setBluetoothInProgress(false));
  }
  return state;
}

interface LockOptions {
  /** The id under which the keys are kept: by it the app remembers how the phone has left the lock. */
  key?: number;
  /** Puts a button into the alert that moves the lock once more. */
  offersRetry?: boolean;
}

/** The vehicle's lock, or null for one that the app can't speak to. */
export function bluetoothLock(
  lockData: BluetoothLockData | null,
  { key, offersRetry = false }: LockOptions = {},
): LockDriver | null {
  const driver = lockData && drivers.get(lockData.deviceType)?.(lockData);
  if (!driver) return null;
  const { start, end } = driver;
  const wrap = (operation: Operation, move: () => Promise<LockState>) => {
    const run = (): Promise<LockState> =>
      operate(operation, move, lockData.deviceType, key, offersRetry ? run : undefined);
    return run;
  };
  return {
    lock: wrap('lock', driver.lock),
    unlock: wrap('unlock', driver.unlock),
    ...(start && { start: wrap('start', start) }),
    ...(end && { end: wrap('end', end) }),
  };
}
