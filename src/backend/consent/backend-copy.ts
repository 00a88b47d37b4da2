import { call, select } from 'typed-redux-saga';
import {
  buildConsentPayload,
  ConsentService,
  shouldSendConsentOnLaunch,
} from '#/foundation/analytics/consent';
import { captureException } from '#/foundation/crash-reports';
import type { Consent, Customer } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { editCustomerApi } from '../endpoints';
import { unasked } from '../network';

let isSent = false;
let isLaunchChecked = false;
/** The rider's consent as the backend last told it; undefined before that. */
let storedConsent: Consent | null | undefined;

/** Sends the rider's decisions to the backend, which keeps a copy. */
export function* sendTrackingConsent$(trigger: 'login' | 'launch' | 'preferences') {
  const consent = buildConsentPayload(ConsentService.getDecisions());
  const accessToken = yield* select(({ credentials }: RootState) => credentials.accessToken);
  if (!consent || !accessToken) return;
  isSent = true;
  try {
    yield* call(editCustomerApi, { consent }, unasked);
  } catch (error) {
    captureException(error, `[sendTrackingConsent$] trigger=${trigger}`, {
      title: 'ConsentSyncError',
      fingerprint: ['consent-sync', trigger],
    });
  }
}

/** Compares the backend's copy with the rider's decisions, once in a run and as soon as both are known. */
export function* checkConsentOnLaunch$(customer?: Customer) {
  if (customer) storedConsent = customer.consent ?? null;
  if (isSent || isLaunchChecked) return;
  if (!ConsentService.isResolved() || storedConsent === undefined) return;
  isLaunchChecked = true;
  const bannerAnswered = ConsentService.wasBannerAnswered();
  if (shouldSendConsentOnLaunch({ bannerAnswered, customerConsent: storedConsent })) {
    yield* sendTrackingConsent$('launch');
  }
}
