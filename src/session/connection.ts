import { call, delay, put, select, take } from 'typed-redux-saga';
import { getAppSettingsByKey, isSignedIn, setInitialIsSignedFinished } from '#/foundation/actions/auth';
import { APP_STATE_ACTIVE } from '#/foundation/constants';
import { setNetInfo } from '#/foundation/state/net-info';
import type { RootState } from '#/foundation/store';
import { watch } from '#/foundation/workflow';
import { isIncompleteSinceCheck } from './start-up/completeness';

/** Milliseconds; a connection that returns often goes again at once. */
const SETTLING_TIME = 2000;

export function* networkRetryRoot$() {
  let isKnown = false;
  yield* watch('latest', setNetInfo, function* setNetInfo$({ payload }: ReturnType<typeof setNetInfo>) {
    // The first report only says how things stand.
    const isChange = isKnown;
    isKnown ||= payload.isInternetReachable !== null;
    if (payload.isInternetReachable) yield* call(catchUp$, isChange);
  });
}

/** Milliseconds between two looks whether something is missing: longer than any start. */
const LOOK = 40_000;
/** Looks until the next attempt to make up for it. Each in vain doubles them. */
const MOST_LOOKS = 4;

/** After an outage of the operator the phone's network has never changed, so nothing else would tell. */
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
  // A check that is running fetches everything itself.
  while (yield* select(({ auth }: RootState) => auth.inProgress)) yield* take(setInitialIsSignedFinished);

  const { auth, netInfo } = yield* select((state: RootState) => state);
  if (netInfo.isInternetReachable !== true) return;
  if (isChange && isIncompleteSinceCheck()) yield* put(isSignedIn());
  else if (auth.appLoaded && auth.settings.isDefaultSettings) yield* put(getAppSettingsByKey());
}
