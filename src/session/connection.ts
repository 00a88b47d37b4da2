import { call, delay, put, select, take } from 'typed-redux-saga';
import { getAppSettingsByKey, isSignedIn, setInitialIsSignedFinished } from '#/foundation/actions/auth';
import { APP_STATE_ACTIVE } from '#/foundation/constants';
import { setNetInfo } from '#/foundation/state/net-info';
import type { RootState } from '#/foundation/store';
import { watch } from '#/foundation/workflow';
import { isIncompleteSinceCheck } from './start-up/completeness';

/** Milliseconds until a returned connection counts: one that comes back often goes again at once. */
const SETTLING_TIME = 2000;

export function* networkRetryRoot$() {
  let isKnown = false;
  yield* watch('latest', setNetInfo, function* setNetInfo$({ payload }: ReturnType<typeof setNetInfo>) {
    // The first report is no change; it only says how things stand.
    const isChange = isKnown;
    isKnown ||= payload.isInternetReachable !== null;
    if (payload.isInternetReachable) yield* call(catchUp$, isChange);
  });
}

/** Milliseconds between two looks whether the start lacks something: longer than any start. */
const LOOK = 40_000;
/**
 * How many looks may pass before the next attempt to complete the start. The pause doubles with each attempt
 * in vain, up to this.
 */
const MOST_LOOKS = 4;

/**
 * Completes the start after an outage of the operator. The phone's network hasn't changed then, so nothing
 * else would tell.
 */
export function* outageRetryRoot$() {
  let looks = 1;
  let left = 0;
  while (true) {
    yield* delay(LOOK);
    left--;
    const { auth, netInfo } = yield* select((state: RootState) => state);
    if (!isIncompleteSinceCheck()) {
      looks = 1;
      left = 0;
    } else if (
      left <= 0 &&
      !auth.inProgress &&
      !auth.isInitialIsSignedInProgress &&
      auth.appState === APP_STATE_ACTIVE &&
      netInfo.isInternetReachable !== false
    ) {
      looks = Math.min(looks * 2, MOST_LOOKS);
      left = looks;
      yield* put(isSignedIn());
    }
  }
}

/** Makes up for what the app has missed without a connection. */
function* catchUp$(isChange: boolean) {
  yield* delay(SETTLING_TIME);
  // A start that is running fetches everything itself.
  while (yield* select(({ auth }: RootState) => auth.inProgress)) yield* take(setInitialIsSignedFinished);

  const { auth, netInfo } = yield* select((state: RootState) => state);
  if (netInfo.isInternetReachable !== true) return;
  if (isChange && isIncompleteSinceCheck()) yield* put(isSignedIn());
  else if (auth.appLoaded && auth.settings.isDefaultSettings) yield* put(getAppSettingsByKey());
}
