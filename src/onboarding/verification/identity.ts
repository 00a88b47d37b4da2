import { createAction, createReducer } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import { VERIFF_STATE } from '#/foundation/constants';
import type { RootState } from '#/foundation/store';

declare module '#/foundation/store' {
  interface RootState {
    idVerification: IdVerificationState;
  }
}

/** @public */
export const resetVerificationState = createAction('[ID_VERIFICATION] reset state');
export const setIsProfileCompletionStep = createAction(
  '[ID_VERIFICATION] update profile completion step',
  (isProfileCompletionStep?: boolean) => ({ payload: { isProfileCompletionStep } }),
);
export const updateVerificationStatus = createAction(
  '[ID_VERIFICATION] update status',
  (verificationStatus: string) => ({ payload: { verificationStatus } }),
);

interface IdVerificationState {
  /** The rider's profile isn't complete without this check. */
  isProfileCompletionStep?: boolean;
  verificationStatus: string;
}
const initial: IdVerificationState = { isProfileCompletionStep: false, verificationStatus: 'UNVERIFIED' };

export const idVerificationReducer = createReducer(initial, (builder) => {
  builder
    .addCase(setIsProfileCompletionStep, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(updateVerificationStatus, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(resetVerificationState, () => initial)
    // The status is forgotten at a sign-out: nobody is let through because the rider before was.
    .addCase(logoutUser, () => initial);
});

export const getIdVerificationSettingState = ({ auth }: RootState) => auth.settings.idVerification;
export const getIdVerificationState = (state: RootState) => state.idVerification;
export const selectVerificationStatus = (state: RootState) =>
  getIdVerificationState(state).verificationStatus;
export const selectIsProfileCompletionStep = (state: RootState) =>
  getIdVerificationState(state).isProfileCompletionStep;
export const selectIsVerified = (state: RootState) =>
  selectVerificationStatus(state) === VERIFF_STATE.VERIFIED;
/** Whether the rider still has to prove who they are. Unlike with licences, the state "review" isn't enough. */
export const selectIsVerificationRequired = (state: RootState) =>
  !selectIsVerified(state) && selectVerificationStatus(state) !== VERIFF_STATE.PROCESSING;
