import { call, delay, race, select } from 'typed-redux-saga';
import { analytics } from '#/foundation/analytics';
import { resolveActiveTenant } from '#/foundation/device/active-tenant';
import { reach } from '#/foundation/workflow/reach';
import { isAuthorized, selectCustomer, selectTenantFeatures } from '../auth/selectors';
import { ExperimentService } from '../experiments';
import { isAmplitudeEnabled } from '../features';
import { reported } from './reported';

declare module '#/foundation/workflow/reach' {
  interface Reach {
    /** Reports the links that opened the app before the rider had decided. */
    flushPendingDeepLinkEvents(): void;
  }
}

const EXPERIMENT_START_LIMIT = 5000;
let lastIdentity: string | null = null;

/** Starts product analytics where the operator uses it and the rider allows it, and doesn't wait for it. */
export function* switchProductAnalytics$() {
  const isEnabled = isAmplitudeEnabled(yield* select(selectTenantFeatures));
  analytics.setProviderEnabled('amplitude', isEnabled);
  if (isEnabled) analytics.init();
  return isEnabled;
}

/** Starts product analytics and experiments for the operator, and for the rider once they are signed in. */
export const initializeAnalyticsSession$ = reported(
  'initializeAnalyticsSession$',
  { title: 'AnalyticsSessionInitError', group: 'analytics-session-init' },
  function* () {
    yield* call(ExperimentService.load);
    const isEnabled = yield* call(switchProductAnalytics$);
    if (isEnabled) yield* call(analytics.init);
    reach('flushPendingDeepLinkEvents')();
    if (!isEnabled) return;

    const tenant = yield* call(resolveActiveTenant);
    const { id } = yield* select(selectCustomer);
    if (!(yield* select(isAuthorized)) || !id) return;
    const identity = tenant ? `${tenant}:${id}` : String(id);
    analytics.identify(identity);
    analytics.unsetUserProperties(['email', 'phone']);
    if (identity === lastIdentity) return;
    lastIdentity = identity;
    if (ExperimentService.isStarted()) yield* call(ExperimentService.refetch);
    else yield* race({ started: call(ExperimentService.start), late: delay(EXPERIMENT_START_LIMIT) });
  },
);

/** Forgets the rider in analytics at the logout. */
export function resetAnalyticsSession() {
  if (!lastIdentity) return;
  lastIdentity = null;
  analytics.reset();
}
