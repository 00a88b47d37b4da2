import { createAction, createReducer } from '@reduxjs/toolkit';
import type { FileUpload, VerificationStart } from '#/backend/endpoints';
import type { StoredFile } from '#/backend/files';
import { logoutUser } from '#/foundation/actions/auth';
import { failureAction, idle, type RequestState, trackRequest } from '#/foundation/state/slice';
import type { RootState } from '#/foundation/store';

declare module '#/foundation/store' {
  interface RootState {
    verification: VerificationState;
  }
}

type Photo = Omit<FileUpload, 'private'>;

export const initVerification = createAction('[VERIFICATION] init');
/** The provider's answer to the start. Without a payload there is no provider: people look at the papers. */
export const initVerificationSuccess = createAction<VerificationStart | undefined>(
  '[VERIFICATION] init success',
);
export const initVerificationFail = failureAction('[VERIFICATION] init fail');
/** What the operator's own people look at: where the rider lives, an account with a delivery service, the licence. */
export type Paper = 'address' | 'riderId' | 'licence';
/** Sends a photo. It is the workflow's from here on, which doesn't leave it on the phone. */
export const uploadFile = createAction<Photo & { paper: Paper; onboarding?: boolean }>(
  '[VERIFICATION] upload file',
);
/** Tells whether the operator has the paper. */
export const paperSettled = createAction(
  '[VERIFICATION] paper settled',
  (paper: Paper, hasArrived: boolean) => ({
    payload: { paper, hasArrived },
  }),
);
/** The licence screen opens anew, and the operator may want papers once more. */
export const forgetSentPapers = createAction('[VERIFICATION] forget sent papers');
export const uploadFileSuccess = createAction<StoredFile>('[VERIFICATION] upload file success');
export const uploadFileFail = failureAction('[VERIFICATION] upload file fail');
export const setHasSubmittedDrivingLicenseVerification = createAction(
  '[DRIVING_LICENSE_VERIFICATION] Set Verification Submitted',
  (hasSubmittedDrivingLicenseVerification: boolean) => ({
    payload: { hasSubmittedDrivingLicenseVerification },
  }),
);

/**
 * The state of the checks. The room of the ride's end keeps the parking photo and the rider's feedback here, too.
 */
export interface VerificationState {
  verificationMethod: RequestState<'response', VerificationStart | null>;
  uploadFile: RequestState<'file', Partial<StoredFile>>;
  /** The papers that were sent since the licence screen was opened. */
  papers: { [paper in Paper]?: 'sending' | 'sent' };
  /** The rider has been through the provider's screens; its decision takes a while. */
  hasSubmittedDrivingLicenseVerification: boolean;
}
const noMethod: VerificationState['verificationMethod'] = idle('response', null);
const noPapers: VerificationState['papers'] = {};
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
      // Each start serves one attempt only.
      { begin: (state) => void Object.assign(state, { errors: {}, response: null }) },
    ).addCase(logoutUser, () => noMethod);
  }),
  uploadFile: createReducer(noFile, (builder) => {
    trackRequest(builder, [uploadFile, uploadFileSuccess, uploadFileFail], (state) => state, 'file').addCase(
      logoutUser,
      () => noFile,
    );
  }),
  papers: createReducer(noPapers, (builder) => {
    builder
      .addCase(forgetSentPapers, (papers) =>
        Object.fromEntries(Object.entries(papers).filter(([, state]) => state === 'sending')),
      )
      .addCase(uploadFile, (papers, { payload }) => ({ ...papers, [payload.paper]: 'sending' }))
      .addCase(paperSettled, (papers, { payload: { paper, hasArrived } }) => {
        if (hasArrived) papers[paper] = 'sent';
        else delete papers[paper];
      })
      .addCase(logoutUser, () => noPapers);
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
