import { call, fork, put, select, take } from 'typed-redux-saga';
import { selectCustomer, selectNavigation } from '#/backend/auth/selectors';
import { sendChange } from '#/backend/changes';
import { editCustomerApi, initializeVerificationApi } from '#/backend/endpoints';
import { type StoredFile, storeFile } from '#/backend/files';
import { editCustomerSuccess, getCustomerSuccess } from '#/foundation/actions/auth';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { VERIFF_STATE } from '#/foundation/constants';
import { bodyOf } from '#/foundation/failure';
import { explainFailure, showErrorAlert } from '#/foundation/failure/error-alert';
import { NavigationService } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { failingWith, watch } from '#/foundation/workflow';
import { endedByLogout, leadOn$ } from '#/foundation/workflow/session';
import { showAlert } from '#/platform/alert';
import { deleteFile } from '#/platform/files';
import { verificationStateSelector } from './licence';
import {
  initVerification,
  initVerificationFail,
  initVerificationSuccess,
  paperSettled,
  setHasSubmittedDrivingLicenseVerification,
  uploadFile,
  uploadFileFail,
  uploadFileSuccess,
} from './state';

const providers = { supportedTypes: ['VERIFF_SDK', 'ONFIDO_SDK'], data: {} };

/** Starts a check with the provider. Where people look at the papers there is none to ask. */
const initializeVerification$ = failingWith(initVerificationFail, function* () {
  const { veriff } = yield* select(selectNavigation);
  const answer = veriff ? yield* call(initializeVerificationApi, providers) : null;
  yield* put(initVerificationSuccess(answer ? bodyOf(answer) : undefined));
});

const addToRider = ({ id }: StoredFile) =>
  sendChange({
    subject: 'papers',
    wish: id,
    send: (options) => editCustomerApi({ fileIds: [id] }, options),
  });

/** Sends a paper, and deletes its photo from the phone: papers are nobody's but the rider's and the operator's. */
const uploadFile$ = failingWith(uploadFileFail, function* ({ payload }: ReturnType<typeof uploadFile>) {
  const { onboarding, paper, ...photo } = payload;
  try {
    const file = yield* call(storeFile, { ...photo, private: true });
    const { data: customer } = yield* call(addToRider, file);
    yield* put(editCustomerSuccess(customer));
    yield* put(uploadFileSuccess(file));
    yield* put(paperSettled(paper, true));
    if (photo.photoName === 'LICENCE') trackPaper(onboarding);
    yield* call(leaveWhenComplete$);
  } catch (error) {
    yield* put(paperSettled(paper, false));
    explainFailure(error);
    showErrorAlert(error);
    throw error;
  } finally {
    forgetPhoto(photo.uri);
  }
});

function trackPaper(onboarding?: boolean) {
  analytics.track(AnalyticsEvent.VerificationSubmitted, { verificationType: 'manual' });
  if (onboarding) {
    analytics.track(AnalyticsEvent.SignupStepCompleted, { step: 'verification_license', skipped: false });
  }
}

/** Leads a rider on who has sent all that was asked for. Others stay where the next paper is asked for. */
function* leaveWhenComplete$() {
  const { manualVerificationState } = yield* select(selectCustomer);
  if (manualVerificationState === VERIFF_STATE.UNVERIFIED || !NavigationService.isInFront('DrivingLicense'))
    return;
  if (yield* leadOn$()) {
    showAlert({ title: strings('Alert.success'), message: strings('Alert.editProfile') });
  }
}

const forgetPhoto = (uri: string) => void deleteFile(uri).catch(() => {});

/** Deletes photos that still wait for their turn when the rider signs out. */
function* forgetWaitingPhotos$() {
  const waiting = new Set<string>();
  try {
    while (true) waiting.add((yield* take(uploadFile)).payload.uri);
  } finally {
    waiting.forEach(forgetPhoto);
  }
}

/** Waits for the provider's decision. From then on the licence's own state says how it stands. */
function* awaitDecision$({ payload }: ReturnType<typeof setHasSubmittedDrivingLicenseVerification>) {
  if (!payload.hasSubmittedDrivingLicenseVerification) return;
  const submitted = yield* select(verificationStateSelector);
  while ((yield* select(verificationStateSelector)) === submitted) yield* take(getCustomerSuccess);
  yield* put(setHasSubmittedDrivingLicenseVerification(false));
}

export const verificationRoot$ = endedByLogout(function* () {
  yield* watch('latest', initVerification, initializeVerification$);
  yield* fork(forgetWaitingPhotos$);
  yield* watch('queue', uploadFile, uploadFile$);
  yield* watch('latest', setHasSubmittedDrivingLicenseVerification, awaitDecision$);
});
