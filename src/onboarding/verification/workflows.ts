import { call, put, select, take } from 'typed-redux-saga';
import { selectNavigation } from '#/backend/auth/selectors';
import { initializeVerificationApi } from '#/backend/endpoints';
import { storeFile } from '#/backend/files';
import { editCustomer, getCustomerSuccess } from '#/foundation/actions/auth';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { bodyOf } from '#/foundation/failure';
import { endedByLogout } from '#/foundation/session';
import { failingWith, watch } from '#/foundation/workflow';
import { verificationStateSelector } from './licence';
import {
  initVerification,
  initVerificationFail,
  initVerificationSuccess,
  setHasSubmittedDrivingLicenseVerification,
  uploadFile,
  uploadFileFail,
  uploadFileSuccess,
} from './state';

const providers = { supportedTypes: ['VERIFF_SDK', 'ONFIDO_SDK'], data: {} };

/** Where people look at the papers there is no provider to ask. */
const initializeVerification$ = failingWith(initVerificationFail, function* () {
  const { veriff } = yield* select(selectNavigation);
  const answer = veriff ? yield* call(initializeVerificationApi, providers) : null;
  yield* put(initVerificationSuccess(answer ? bodyOf(answer) : undefined));
});

/** Papers are nobody's but the rider's and the operator's. */
const uploadFile$ = failingWith(uploadFileFail, function* ({ payload }: ReturnType<typeof uploadFile>) {
  const { onboarding, ...photo } = payload;
  const file = yield* call(storeFile, { ...photo, private: true });
  if (photo.photoName === 'LICENCE') {
    analytics.track(AnalyticsEvent.VerificationSubmitted, { verificationType: 'manual' });
    if (onboarding) {
      analytics.track(AnalyticsEvent.SignupStepCompleted, { step: 'verification_license', skipped: false });
    }
  }
  yield* put(editCustomer({ fileIds: [file.id] }));
  yield* put(uploadFileSuccess(file));
});

/** From the provider's decision on, the licence's own state says how it stands. */
function* awaitDecision$({ payload }: ReturnType<typeof setHasSubmittedDrivingLicenseVerification>) {
  if (!payload.hasSubmittedDrivingLicenseVerification) return;
  const submitted = yield* select(verificationStateSelector);
  while ((yield* select(verificationStateSelector)) === submitted) yield* take(getCustomerSuccess);
  yield* put(setHasSubmittedDrivingLicenseVerification(false));
}

export const verificationRoot$ = endedByLogout(function* () {
  yield* watch('latest', initVerification, initializeVerification$);
  yield* watch('queue', uploadFile, uploadFile$);
  yield* watch('latest', setHasSubmittedDrivingLicenseVerification, awaitDecision$);
});
