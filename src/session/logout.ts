import { call, put } from 'typed-redux-saga';
import { buildApiCacheResetActions } from '#/backend/cache-reset';
import { initializeThirdPartySdks$, resetAnalyticsSession } from '#/backend/consent';
import { resetOnboardingSelection, resetOnboardingSession } from '#/backend/onboarding/session';
import { cachedQueryServices } from '#/backend/queries';
import { LOCALE_TS } from '#/foundation/constants';
import { setCrashReportUser } from '#/foundation/crash-reports';
import { storage } from '#/platform/storage';
import { clearAuthConfigStorage } from './sign-in/tokens';

/**
 * Forgets the rider on this phone; the backend isn't told. The action itself has emptied the store's slices,
 * which brings the splash screen back, and with it a start without a rider.
 */
export function* logoutUser$() {
  yield* call(clearAuthConfigStorage);
  yield* call(resetAnalyticsSession);
  setCrashReportUser(null);
  resetOnboardingSession();
  resetOnboardingSelection();
  for (const reset of buildApiCacheResetActions(cachedQueryServices)) yield* put(reset);
  // The texts are fetched anew for whoever comes next.
  yield* call(() => storage.removeItem(LOCALE_TS).catch(() => {}));
  yield* call(initializeThirdPartySdks$);
}
