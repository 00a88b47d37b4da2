import { all, call, delay, put, select, take } from 'typed-redux-saga';
import { KeychainStorage } from '#/backend/credentials';
import { getAppSettingsByKey, isSignedIn, setInitialIsSignedFinished } from '#/foundation/actions/auth';
import { clearUserCredentials, setUserCredentials } from '#/foundation/actions/credentials';
import { setError } from '#/foundation/actions/error';
import { ACTIVE_TENANT } from '#/foundation/constants';
import { captureException } from '#/foundation/crash-reports';
import { reportFlowFailure } from '#/foundation/crash-reports/flow-failure';
import { toFailure } from '#/foundation/failure';
import { setNetInfo } from '#/foundation/state/net-info';
import type { RootState } from '#/foundation/store';
import { watch } from '#/foundation/workflow';
import { storage } from '#/platform/storage';
import { isIncompleteSinceCheck, noteLostAnswer } from './start-up/completeness';

/** Ends the request that failed, and decides whether anybody else hears of it. The rider has been told already. */
function* setError$({ payload }: ReturnType<typeof setError>) {
  const { error, action, reThrow = true, report } = payload;
  if (action) yield* put(action(error));
  noteLostAnswer(error);
  if (!error || reportFlowFailure(error, report)) return;

  const { status, data, path } = toFailure(error);
  const isAnswered = Boolean(data.errorCode || data.userMessage || data.errorMessage);
  if (error instanceof Error && reThrow && !isAnswered) {
    captureException(error, undefined, { title: 'WorkflowError' });
  } else {
    console.warn('[workflow]', status ?? 'no answer', path, data.userMessage ?? '', data.traceId ?? '');
  }
}

export function* globalErrorRoot$() {
  yield* watch('every', setError, setError$);
}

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

/**
 * Tokens without an operator that they belong to, as after the phone's storage was emptied, must never go to
 * the operator that comes next.
 */
export function* tenantGuard$() {
  try {
    const { tenant, loaded } = yield* all({
      tenant: call(storage.getItem, ACTIVE_TENANT),
      loaded: take(setUserCredentials),
    });
    if (tenant || !loaded.payload.accessToken) return;
    yield* put(clearUserCredentials());
    yield* call(KeychainStorage.clearAll);
  } catch (error) {
    captureException(error, 'tenant guard', { title: 'TenantGuardError', fingerprint: ['tenant-guard'] });
  }
}
