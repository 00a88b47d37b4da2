import { call, delay, fork, join, put, race, select, take } from 'typed-redux-saga';
import { selectNavigation } from '#/backend/auth/selectors';
import { compressOrKeep } from '#/backend/compress-image';
import { initializeVerificationApi, submitFeedbackApi } from '#/backend/endpoints';
import { storeFile } from '#/backend/files';
import { editCustomer, getCustomerSuccess } from '#/foundation/actions/auth';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { bodyOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import { endedByLogout } from '#/foundation/session';
import { failingWith, watch } from '#/foundation/workflow';
import { rentalOperation, selectSharingVehicle } from '#/rental/actions';
import { isRental, resolvePhotoRentalId } from '#/rental/helpers';
import { selectRental } from '#/rental/selectors';
import { verificationStateSelector } from './licence';
import {
  initVerification,
  initVerificationFail,
  initVerificationSuccess,
  type ParkingPhoto,
  setHasSubmittedDrivingLicenseVerification,
  submitFeedback,
  submitFeedbackFail,
  submitFeedbackSuccess,
  takePhoto,
  takePhotoFail,
  takePhotoSuccess,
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

export const submitFeedback$ = failingWith(
  submitFeedbackFail,
  function* ({ payload }: Pick<ReturnType<typeof submitFeedback>, 'payload'>) {
    const { data } = yield* call(submitFeedbackApi, payload);
    yield* put(submitFeedbackSuccess(data || {}));
  },
);

/** From the provider's decision on, the licence's own state says how it stands. */
function* awaitDecision$({ payload }: ReturnType<typeof setHasSubmittedDrivingLicenseVerification>) {
  if (!payload.hasSubmittedDrivingLicenseVerification) return;
  const submitted = yield* select(verificationStateSelector);
  while ((yield* select(verificationStateSelector)) === submitted) yield* take(getCustomerSuccess);
  yield* put(setHasSubmittedDrivingLicenseVerification(false));
}

/** Milliseconds that a ride waits for its photo. */
const PATIENCE = 10_000;

/** A photo that fails or takes too long never keeps a ride from ending. */
const takePhoto$ = failingWith(takePhotoFail, function* ({ payload }: ReturnType<typeof takePhoto>) {
  const current = yield* select(selectRental);
  const rentalId = resolvePhotoRentalId(payload, isRental(current) ? current.id : undefined);
  if (!rentalId) throw new Error('There is no ride that the photo belongs to');

  const upload = yield* fork(uploadFileForRental$, payload);
  const { file } = yield* race({ file: join(upload), late: delay(PATIENCE) });
  yield* put(takePhotoSuccess(file && { ...file, rentalId }));
  NavigationService.leave('TakePhoto');
  yield* put(rentalOperation({ rentalId, state: 'END', fileId: file?.id }));
  yield* put(selectSharingVehicle({}));
});

const uploadFileForRental$ = failingWith(uploadFileFail, function* ({ photoName, type, uri }: ParkingPhoto) {
  const small = yield* call(compressOrKeep, uri, { name: 'Parking photo', use: 'parking' });
  return yield* call(storeFile, { photoName, type, uri: small });
});

export const verificationRoot$ = endedByLogout(function* () {
  yield* watch('latest', initVerification, initializeVerification$);
  yield* watch('queue', uploadFile, uploadFile$);
  yield* watch('latest', takePhoto, takePhoto$);
  yield* watch('latest', submitFeedback, submitFeedback$);
  yield* watch('latest', setHasSubmittedDrivingLicenseVerification, awaitDecision$);
});
