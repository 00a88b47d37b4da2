import { all, call } from 'typed-redux-saga';
import { resolveConsentGate$ } from './decisions';
import { initializeThirdPartySdks$ } from './services';
import { initializeAnalyticsSession$ } from './session';

export { checkConsentOnLaunch$, sendTrackingConsent$ } from './backend-copy';
export { openTrackingPreferences$, resolveConsentGate$ } from './decisions';
export { initializeThirdPartySdks$ } from './services';
export { initializeAnalyticsSession$, resetAnalyticsSession } from './session';

/** Once the app is loaded: this time the rider's answer is waited for, however long it takes. */
export function* bootstrapAnalyticsStack$() {
  yield* call(resolveConsentGate$);
  yield* call(initializeThirdPartySdks$);
}

/** Whenever the rider, or what they allow, has changed. */
export function* syncAnalyticsStack$() {
  yield* all([call(initializeAnalyticsSession$), call(initializeThirdPartySdks$)]);
}
