import { createAction, createReducer } from '@reduxjs/toolkit';
import type { FileUpload, VerificationStart } from '#/backend/endpoints';
import type { StoredFile } from '#/backend/files';
import { logoutUser } from '#/foundation/actions/auth';
import { failureAction, idle, type RequestState, trackRequest } from '#/foundation/slice';
import type { RootState } from '#/foundation/store';
import type { RideFeedback } from '#/rental/actions';

declare module '#/foundation/store' {
  interface RootState {
    verification: VerificationState;
  }
}

type Photo = Omit<FileUpload, 'private'>;
/** Of the vehicle as it stands at the end of a ride. */
export interface ParkingPhoto extends Photo {
  rentalId?: number;
  selectedRental?: { id?: number };
}
type StoredParkingPhoto = Partial<StoredFile> & { rentalId?: number };

export const initVerification = createAction('[VERIFICATION] init');
/** Without a payload no provider is asked: papers are looked at by people. */
export const initVerificationSuccess = createAction<VerificationStart | undefined>(
  '[VERIFICATION] init success',
);
export const initVerificationFail = failureAction('[VERIFICATION] init fail');
/** A paper that the operator looks at. */
export const uploadFile = createAction<Photo & { onboarding?: boolean }>('[VERIFICATION] upload file');
export const uploadFileSuccess = createAction<StoredFile>('[VERIFICATION] upload file success');
export const uploadFileFail = failureAction('[VERIFICATION] upload file fail');
export const setHasSubmittedDrivingLicenseVerification = createAction(
  '[DRIVING_LICENSE_VERIFICATION] Set Verification Submitted',
  (hasSubmittedDrivingLicenseVerification: boolean) => ({
    payload: { hasSubmittedDrivingLicenseVerification },
  }),
);

// The second blank belongs to these types.
export const takePhoto = createAction<ParkingPhoto>('[VERIFICATION]  take photo');
/** The stored photo; nothing, or an empty record, forgets it. */
export const takePhotoSuccess = createAction<StoredParkingPhoto | undefined>(
  '[VERIFICATION]  take photo success',
);
export const takePhotoFail = failureAction('[VERIFICATION]  take photo fail');
/** What the rider says of a ride, or of a hold that was given up. */
export const submitFeedback = createAction<RideFeedback>('[VERIFICATION]  submit feedback');
export const submitFeedbackSuccess = createAction<unknown>('[VERIFICATION]  submit feedback success');
export const submitFeedbackFail = failureAction('[VERIFICATION]  submit feedback fail');

interface VerificationState {
  verificationMethod: RequestState<'response', VerificationStart | null>;
  uploadFile: RequestState<'file', Partial<StoredFile>>;
  takePhoto: RequestState<'file', StoredParkingPhoto | undefined>;
  submitFeedback: RequestState<'feedback', unknown>;
  /** The rider has been through the provider's screens; its decision takes a while. */
  hasSubmittedDrivingLicenseVerification: boolean;
}
const initial: VerificationState = {
  verificationMethod: idle('response', null),
  uploadFile: idle('file', {}),
  takePhoto: idle('file', {}),
  submitFeedback: idle('feedback', {}),
  hasSubmittedDrivingLicenseVerification: false,
};

export const verificationReducer = createReducer(initial, (builder) => {
  trackRequest(
    builder,
    [initVerification, initVerificationSuccess, initVerificationFail],
    (state) => state.verificationMethod,
    (state, payload: VerificationStart | undefined) => {
      state.verificationMethod.response = payload ?? null;
    },
    // Each start serves once.
    { begin: (state) => void Object.assign(state.verificationMethod, { errors: {}, response: null }) },
  );
  trackRequest(builder, [uploadFile, uploadFileSuccess, uploadFileFail], (state) => state.uploadFile, 'file');
  trackRequest(builder, [takePhoto, takePhotoSuccess, takePhotoFail], (state) => state.takePhoto, 'file');
  trackRequest(
    builder,
    [submitFeedback, submitFeedbackSuccess, submitFeedbackFail],
    (state) => state.submitFeedback,
    'feedback',
  );
  builder
    .addCase(setHasSubmittedDrivingLicenseVerification, (state, { payload }) => {
      state.hasSubmittedDrivingLicenseVerification = payload.hasSubmittedDrivingLicenseVerification;
    })
    .addCase(logoutUser, () => initial);
});

export const selectHasSubmittedDrivingLicenseVerification = ({ verification }: RootState) =>
  verification.hasSubmittedDrivingLicenseVerification;
