import { createAction, createReducer } from '@reduxjs/toolkit';
import type { FileUpload, VerificationStart } from '#/backend/endpoints';
import type { StoredFile } from '#/backend/files';
import { logoutUser } from '#/foundation/actions/auth';
import { failureAction, idle, type RequestState, trackRequest } from '#/foundation/slice';
import type { RootState } from '#/foundation/store';

declare module '#/foundation/store' {
  interface RootState {
    verification: VerificationState;
  }
}

type Photo = Omit<FileUpload, 'private'>;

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

/** The room of the ride's end keeps the parking photo and the rider's feedback here, too. */
export interface VerificationState {
  verificationMethod: RequestState<'response', VerificationStart | null>;
  uploadFile: RequestState<'file', Partial<StoredFile>>;
  /** The rider has been through the provider's screens; its decision takes a while. */
  hasSubmittedDrivingLicenseVerification: boolean;
}
const noMethod: VerificationState['verificationMethod'] = idle('response', null);
const noFile: VerificationState['uploadFile'] = idle('file', {});

export const verificationReducers = {
  verificationMethod: createReducer(noMethod, (builder) => {
    trackRequest(
      builder,
      [initVerification, initVerificationSuccess, initVerificationFail],
      (state) => state,
      (state, payload: VerificationStart | undefined) => {
        state.response = payload ?? null;
      },
      // Each start serves once.
      { begin: (state) => void Object.assign(state, { errors: {}, response: null }) },
    ).addCase(logoutUser, () => noMethod);
  }),
  uploadFile: createReducer(noFile, (builder) => {
    trackRequest(builder, [uploadFile, uploadFileSuccess, uploadFileFail], (state) => state, 'file').addCase(
      logoutUser,
      () => noFile,
    );
  }),
  hasSubmittedDrivingLicenseVerification: createReducer(false, (builder) => {
    builder
      .addCase(
        setHasSubmittedDrivingLicenseVerification,
        (_, { payload }) => payload.hasSubmittedDrivingLicenseVerification,
      )
      .addCase(logoutUser, () => false);
  }),
};

export const selectHasSubmittedDrivingLicenseVerification = ({ verification }: RootState) =>
  verification.hasSubmittedDrivingLicenseVerification;
