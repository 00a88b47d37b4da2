import { call, fork, put } from 'typed-redux-saga';
import { bootstrapAnalyticsStack$, openTrackingPreferences$, syncAnalyticsStack$ } from '#/backend/consent';
import { newUserEventApi } from '#/backend/endpoints';
import * as auth from '#/foundation/actions/auth';
import { failingWith, watch } from '#/foundation/workflow';
import { endedByLogout } from '#/foundation/workflow/session';
import { checkCameraPermission$ } from './customer/camera-permission';
import { editCustomer$, editCustomerWithoutRedirection$, getCustomer$ } from './customer/customer';
import { callRedirection$ } from './customer/onboarding-router';
import { checkSignUpFee$ } from './customer/sign-up-fee';
import { getTermsAndConditions$, getTermsAndConditionsByVehicle$ } from './customer/terms';
import { dropFiles, logoutUser$ } from './logout';
import {
  createSignInWithEmailOTP$,
  createSignInWithPhone$,
  resendCode$,
  resendCodeEmailOTP$,
  signInWithEmailOTP$,
  signInWithPhone$,
} from './sign-in/code';
import { forgotPasswordUser$, loginUser$, signUpCustomer$ } from './sign-in/password';
import { loginApple$, loginFacebook$, loginGoogle$ } from './sign-in/social';
import { openFirstMap$ } from './start-up/first-map';
import { getAppSettingsByKey$ } from './start-up/settings';
import { isSignedIn$ } from './start-up/sign-in-check';
import { getLocalisation$ } from './start-up/texts';

export function* authRoot$() {
  // Photos may be left over from the last run, which may have ended while it sent one.
  yield* fork(dropFiles);
  yield* watch('latest', auth.isSignedIn, isSignedIn$);
  yield* watch('latest', auth.logoutUser, logoutUser$);
  yield* watch('latest', auth.appLoaded, bootstrapAnalyticsStack$);
  yield* watch('latest', auth.analyticsConsentResolved, syncAnalyticsStack$);
  yield* watch('every', auth.openTrackingPreferences, openTrackingPreferences$);
  yield* watch('first', auth.getAppSettingsByKey, refreshSettings$);
  yield* watch('latest', auth.getLocalisation, getLocalisation$);
  yield* watch('latest', auth.checkCameraPermission, checkCameraPermission$);
  yield* fork(openFirstMap$);
  yield* fork(riderRoot$);
}

/** Workflows that belong to one rider and end with the logout: their answers must not reach the next one. */
const riderRoot$ = endedByLogout(function* () {
  yield* watch('latest', auth.loginUser, loginUser$);
  yield* watch('latest', auth.loginApple, loginApple$);
  yield* watch('latest', auth.loginGoogle, loginGoogle$);
  yield* watch('latest', auth.loginFacebook, loginFacebook$);
  // A second tap is ignored: its request would be refused, as if the first had come to nothing.
  yield* watch('first', auth.signUpCustomer, signUpCustomer$);
  yield* watch('latest', auth.forgotPasswordUser, forgotPasswordUser$);
  yield* watch('latest', auth.createSignInWithPhone, createSignInWithPhone$);
  yield* watch('latest', auth.createSignInWithEmailOTP, createSignInWithEmailOTP$);
  yield* watch('latest', auth.resendCode, resendCode$);
  yield* watch('latest', auth.resendCodeEmailOTP, resendCodeEmailOTP$);
  yield* watch('first', auth.signInWithPhone, signInWithPhone$);
  yield* watch('first', auth.signInWithEmailOTP, signInWithEmailOTP$);

  yield* watch('latest', auth.getCustomer, getCustomer$);
  yield* watch('latest', auth.getCustomerSuccess, syncAnalyticsStack$);
  yield* watch('latest', auth.editCustomer, editCustomer$);
  yield* watch('latest', auth.editCustomerWithoutRedirection, editCustomerWithoutRedirection$);
  yield* watch('latest', auth.redirection, callRedirection$);
  yield* watch('latest', auth.checkSignUpFee, checkSignUpFee$);
  yield* watch('latest', auth.getTermsAndConditions, getTermsAndConditions$);
  yield* watch('latest', auth.getTermsAndConditionsByVehicle, getTermsAndConditionsByVehicle$);
  yield* watch('latest', auth.newUserEvent, newUserEvent$);
});

/**
 * Fetches the settings anew. A failure has been told where it happened, and nobody waits here to do something
 * about it.
 */
function* refreshSettings$() {
  try {
    yield* call(getAppSettingsByKey$);
  } catch {}
}

export const newUserEvent$ = failingWith(
  auth.newUserEventFail,
  function* ({ payload }: ReturnType<typeof auth.newUserEvent>) {
    const { data } = yield* call(newUserEventApi, payload);
    yield* put(auth.newUserEventSuccess(data || {}));
  },
);
