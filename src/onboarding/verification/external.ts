/*
 * Keeps in the store whether an outside check is asked for, where its page is, how it opens and
 * how it ended. The actions carry payloads named like the state's fields, so the reducer can merge
 * them in, and the selectors build on one another up to `selectIsVerificationRequired`. A reset or
 * sign-out restores all the fields, the address and the switch included, so the check has to be
 * set up again before it is required.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import type { RootState } from '#/foundation/store';

/**
 * This adds the type alone. The selectors also need the reducer to be mounted under this very key.
 */
declare module '#/foundation/store' {
  interface RootState {
    customExternalVerification: ExternalVerificationState;
  }
}

/**
 * There is no state in between: a check that is under way still counts as UNVERIFIED.
 */
type Status = 'UNVERIFIED' | 'VERIFIED';

/** @public */
export const resetVerificationState = createAction('[CUSTOM_EXTERNAL_VERIFICATION] reset state');
/** @public */
export const enableVerification = createAction('[CUSTOM_EXTERNAL_VERIFICATION] enable');
/** @public */
export const disableVerification = createAction('[CUSTOM_EXTERNAL_VERIFICATION] disable');
/** @public */
export const setVerificationUrl = createAction('[CUSTOM_EXTERNAL_VERIFICATION] set URL', (url: string) => ({
  payload: { url },
}));
export const updateVerificationStatus = createAction(
  '[CUSTOM_EXTERNAL_VERIFICATION] update status',
  (verificationStatus: Status) => ({ payload: { verificationStatus } }),
);
/**
 * Flags that are left out become false and overwrite earlier ones: a call with (url, true, true),
 * then one with (url), leaves both off. The result isn't part of the payload and stays.
 */
export const setVerificationUrlAndEnable = createAction(
  '[CUSTOM_EXTERNAL_VERIFICATION] set URL and enable',
  (url: string, enableUserDataSharing = false, useInAppBrowser = false) => ({
    payload: { url, enabled: true, enableUserDataSharing, useInAppBrowser },
  }),
);

/** The check by a page of the operator's partner, which decides whether the rider may ride. */
interface ExternalVerificationState {
  url: string;
  enabled: boolean;
  /** The page is told who the rider is, in a signed form. */
  enableUserDataSharing: boolean;
  /**
   * True opens the page outside the screen, false embeds it there.
   */
  useInAppBrowser: boolean;
  verificationStatus: Status;
}
/**
 * Nothing is required at first, since the check is switched off.
 */
const initial: ExternalVerificationState = {
  url: '',
  enabled: false,
  enableUserDataSharing: false,
  useInAppBrowser: false,
  verificationStatus: 'UNVERIFIED',
};

/**
 * Merging keeps what the payload doesn't name: a new address for a verified rider leaves VERIFIED
 * in place.
 */
export const externalVerificationReducer = createReducer(initial, (builder) => {
  builder
    .addCase(enableVerification, (state) => {
      // The state here is an Immer draft, so the assignment doesn't change the old state.
      state.enabled = true;
    })
    .addCase(disableVerification, (state) => {
      state.enabled = false;
    })
    .addCase(setVerificationUrl, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(updateVerificationStatus, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(setVerificationUrlAndEnable, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(resetVerificationState, () => initial)
    // The result is forgotten at a sign-out: nobody is let through because the rider before was.
    .addCase(logoutUser, () => initial);
});

/**
 * Reads the setting that came with the sign-in data, not this part of the store.
 */
export const getCustomExternalVerificationSettingState = ({ auth }: RootState) =>
  auth.settings['custom.external-verification.setting'];
export const getVerificationState = (state: RootState) => state.customExternalVerification;
export const selectVerificationUrl = (state: RootState) => getVerificationState(state).url;
export const selectIsVerificationEnabled = (state: RootState) => getVerificationState(state).enabled;
export const selectIsVerificationUserDataSharingEnabled = (state: RootState) =>
  getVerificationState(state).enableUserDataSharing;
export const selectUseInAppBrowser = (state: RootState) => getVerificationState(state).useInAppBrowser;
export const selectVerificationStatus = (state: RootState) => getVerificationState(state).verificationStatus;
export const selectIsVerified = (state: RootState) => selectVerificationStatus(state) === 'VERIFIED';
/**
 * Enabled and UNVERIFIED gives true. Switched off gives false, whatever the result was.
 */
export const selectIsVerificationRequired = (state: RootState) =>
  selectIsVerificationEnabled(state) && !selectIsVerified(state);
