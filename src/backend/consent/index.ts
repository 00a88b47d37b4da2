import { all, call } from 'typed-redux-saga';
import { resolveConsentGate$ } from './decisions';
import { initializeThirdPartySdks$ } from './services';
import { initializeAnalyticsSession$ } from './session';

export { checkConsentOnLaunch$, sendTrackingConsent$ } from './backend-copy';
export { openTrackingPreferences$, resolveConsentGate$ } from './decisions';
export { initializeThirdPartySdks$ } from './services';
export { initializeAnalyticsSession$, resetAnalyticsSession } from './session';

/** Runs once the app is loaded. Unlike the start, it waits for the rider's answer however long that takes. */
export function* bootstrapAnalyticsStack$() {
  yield* call(resolveConsentGate$);
  yield* call(initializeThirdPartySdks$);
}

/** Runs whenever the rider, or what they allow, has changed. */
export function* syncAnalyticsStack$() {
  yield* all([call(initializeAnalyticsSession$), call(initializeThirdPartySdks$)]);
}
