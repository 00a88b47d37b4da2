import { call, delay, put } from 'typed-redux-saga';
import { buildApiCacheResetActions } from '#/backend/cache-reset';
import { initializeThirdPartySdks$, resetAnalyticsSession } from '#/backend/consent';
import { KeychainStorage } from '#/backend/credentials';
import { resetOnboardingSelection, resetOnboardingSession } from '#/backend/onboarding/session';
import { cachedQueryServices } from '#/backend/queries';
import { BrazeService } from '#/foundation/analytics/messaging';
import { END_ASYNC_PAYMENT, LOCALE_TS, STORED_OPEN, STORED_STATE } from '#/foundation/constants';
import { setCrashReportUser } from '#/foundation/crash-reports';
import { notes } from '#/foundation/notes';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { supportChat } from '#/platform/chat';
import { forgetFiles } from '#/platform/files';
import { stripeSheet } from '#/platform/payment-sheets';
import { forgetPages } from '#/platform/web-view';
import { clearAuthConfigStorage } from './sign-in/tokens';

async function drop(what: string, forget: () => unknown) {
  try {
    await forget();
  } catch (error) {
    console.warn(`${what} could not be deleted`, error);
  }
}

/** Deletes photos of papers, invoices and other files of the rider. */
export const dropFiles = () => drop('Files', forgetFiles);

/** Makes the libraries of other companies forget the rider. */
function dropTraces() {
  drop('The conversation with the support', supportChat.end);
  drop('What web pages have stored', forgetPages);
  drop('The account at the payment service', stripeSheet.forget);
  drop('The profile for customer messages', BrazeService.disable);
}

/** Milliseconds between two tries to delete what a full phone kept. */
const PAUSE = 5000;

/**
 * Deletes the tokens from a phone that was too full for it at first. The next start would sign the rider in again,
 * whoever holds the phone then.
 */
function* deleteRest$() {
  for (let tries = 0; !(yield* call(KeychainStorage.deleteRest)); tries++) {
    if (tries === 1) {
      showAlert({
        title: strings('Alert.notification'),
        message: strings('Alert.signedOutOnFullPhone'),
        buttons: [{ text: strings('Alert.ok') }],
      });
    }
    yield* delay(PAUSE);
  }
}

/**
 * Forgets the rider on this phone; the backend isn't told. The action itself has emptied the store's slices,
 * which brings the splash screen back, and with it a start without a rider.
 */
export function* logoutUser$() {
  // The emptied store is written a moment later, for which a full phone may have no space.
  for (const key of [STORED_STATE, STORED_OPEN]) yield* call(notes.forget, key);
  yield* call(dropTraces);
  // Photos make room, which deleting the tokens may need.
  yield* call(dropFiles);
  yield* call(clearAuthConfigStorage);
  // Secure storage also holds keys of a lock: whoever signs in next is no part of that ride.
  yield* call(KeychainStorage.clearAll);
  yield* call(resetAnalyticsSession);
  setCrashReportUser(null);
  resetOnboardingSession();
  resetOnboardingSelection();
  for (const reset of buildApiCacheResetActions(cachedQueryServices)) yield* put(reset);
  // The next rider's texts are fetched anew, and only this one has waited for the payment.
  for (const key of [LOCALE_TS, END_ASYNC_PAYMENT]) yield* call(notes.forget, key);
  yield* call(initializeThirdPartySdks$);
  yield* call(deleteRest$);
}
