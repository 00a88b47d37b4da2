import { createAction } from '@reduxjs/toolkit';
import type { Customer } from '../records';
import { failureAction } from '../slice';

export const appLoaded = createAction('[AUTH] app loaded');
export const isSignedIn = createAction<{ firstOpen?: boolean } | undefined>('[AUTH] Sign in');
export const isSignedInSuccess = createAction('[AUTH] Sign in success');
export const isSignedInFail = failureAction('[AUTH] Sign in fail');
export const setInitialIsSignedInProgress = createAction('[Auth] set initial is signed in progress');
export const setInitialIsSignedFinished = createAction('[Auth] set initial is signed finished');
export const setInitialRoute = createAction<string | null>('[Auth] set initial route');
export const clearInitialRoute = createAction('[Auth] clear initial route');
export const setAppState = createAction<string>('[APP STATE] set app state');
export const setUpdateAppVersion = createAction<boolean>('[MAP] set update app version');
export const setIsAlertOpen = createAction<{ isOpen?: boolean; alertErrorStatus?: unknown }>(
  '[MAP] set is alert open',
);
export const setNetworkRequestError = createAction<boolean>('[AUTH] set networkrequest error');
export const clearNetworkRequestError = createAction('[AUTH] clear network request error');
export const setTenantFeatures = createAction<Record<string, unknown>[]>('[AUTH] set tenant features');
export const getAppSettingsByKey = createAction('[AUTH] get app settings by key');
export const getAppSettingsByKeySuccess = createAction<Record<string, unknown>[]>(
  '[AUTH] get app settings by key success',
);
export const getAppSettingsByKeyFail = failureAction('[AUTH] get app settings by key fail');
export const getLocalisation = createAction('[AUTH] get localisation');
export const getLocalisationSuccess = createAction<Record<string, unknown>>(
  '[AUTH] get localisation success',
);
export const getLocalisationFail = failureAction('[AUTH] get localisation fail');
export const getTutorialsSuccess = createAction<Record<string, unknown>[]>('[AUTH] get tutorials success');
export const getTutorialsFail = failureAction('[AUTH] get tutorials fail');
export const setAppStartTutorialShown = createAction('[AUTH] set app start tutorial shown');
export const analyticsConsentResolved = createAction('[AUTH] analytics consent resolved');
export const consentGateSettled = createAction('[AUTH] consent gate settled');
export const openTrackingPreferences = createAction('[AUTH] open tracking preferences');
export const loginUser = createAction<{ email?: string; password?: string }>('[AUTH] Login ');
export const loginUserSuccess = createAction<Record<string, unknown>>('[AUTH] Login  success');
export const loginUserFail = failureAction('[AUTH] Login  fail');
export const loginGoogle = createAction('[Auth] login google');
export const loginFacebook = createAction('[Auth] login facebook');
export const loginApple = createAction('[Auth] login apple');
export const logoutUser = createAction('[AUTH] Logout customer ');
export const signUpCustomer = createAction<{
  email?: string;
  password?: string;
  branchId?: number;
  newsletterOptions?: boolean;
}>('[AUTH] sign up customer');
export const signUpCustomerSuccess = createAction<Record<string, unknown>>('[AUTH] sign up customer success');
export const signUpCustomerFail = failureAction('[AUTH] sign up customer fail');
export const createSignInWithPhone = createAction<{ phoneNumber?: string; branchId?: number }>(
  '[AUTH] create sign in with phone',
);
export const createSignInWithPhoneSuccess = createAction<Record<string, unknown>>(
  '[AUTH] create sign in with phone success',
);
export const createSignInWithPhoneFail = failureAction('[AUTH] create sign in with phone fail');
export const signInWithPhone = createAction<{ phoneNumber?: string; code?: string }>(
  '[AUTH] sign in with phone',
);
export const signInWithPhoneSuccess = createAction<Record<string, unknown>>(
  '[AUTH] sign in with phone success',
);
export const signInWithPhoneFail = failureAction('[AUTH] sign in with phone fail');
export const createSignInWithEmailOTP = createAction<{
  email?: string;
  branchId?: number;
  tncAccepted?: boolean;
  emailOTPTerms?: boolean;
  termsAndConditionsUrl?: unknown;
}>('[AUTH] create sign in with email otp');
export const createSignInWithEmailOTPSuccess = createAction<Record<string, unknown>>(
  '[AUTH] create sign in with email otp success',
);
export const createSignInWithEmailOTPFail = failureAction('[AUTH] create sign in with email otp fail');
export const signInWithEmailOTP = createAction<{ email?: string; code?: string }>(
  '[AUTH] sign in with email otp',
);
export const signInWithEmailOTPSuccess = createAction<Record<string, unknown>>(
  '[AUTH] sign in with email otp success',
);
export const signInWithEmailOTPFail = failureAction('[AUTH] sign in with email otp fail');
export const resendCode = createAction<{ phoneNumber?: string; branchId?: number }>('[AUTH] resend code');
export const resendCodeEmailOTP = createAction<{ email?: string; branchId?: number }>(
  '[AUTH] resend code email otp',
);
export const forgotPasswordUser = createAction<{ email?: string }>('[AUTH] forgot password user');
export const forgotPasswordUserSuccess = createAction<Record<string, unknown>>(
  '[AUTH] forgot password user success',
);
export const forgotPasswordUserFail = failureAction('[AUTH] forgot password user fail');
export const getCustomer = createAction('[AUTH] get customer');
export const getCustomerSuccess = createAction<Customer>('[AUTH] get customer success');
export const getCustomerFail = failureAction('[AUTH] get customer fail');
export const editCustomer = createAction<Record<string, unknown>>('[AUTH] edit customer');
export const editCustomerWithoutRedirection = createAction<Record<string, unknown>>(
  '[AUTH] edit customer with out redirection',
);
export const editCustomerSuccess = createAction<Customer>('[AUTH] edit customer success');
export const editCustomerFail = failureAction('[AUTH] edit customer fail');
export const setCustomerProfileDone = createAction<boolean>('[AUTH] set customer profile done');
export const setCustomerVerificationDone = createAction<boolean>('[AUTH] set customer verification done');
export const redirection = createAction('[AUTH] redirection');
export const checkSignUpFee = createAction('[AUTH] check sign up fee');
export const getBranchBalanceInfoSuccess = createAction<Record<string, unknown>[]>(
  '[AUTH] get branch balance info success',
);
export const getBranchBalanceInfoFail = failureAction('[AUTH] get branch balance info fail');
export const newUserEvent = createAction<{ type?: string }>('[AUTH] new user event');
export const newUserEventSuccess = createAction<Record<string, unknown>>('[AUTH] new user event success');
export const newUserEventFail = failureAction('[AUTH] new user event fail');
export const getTermsAndConditions = createAction<{ branchId?: number }>('[AUTH] get terms and conditions');
export const getTermsAndConditionsSuccess = createAction<Record<string, unknown>>(
  '[AUTH] get terms and conditions success',
);
export const getTermsAndConditionsFail = failureAction('[AUTH] get terms and conditions fail');
export const getTermsAndConditionsByVehicle = createAction<{ vehicleId?: number; vehicleCode?: string }>(
  '[AUTH] get terms and conditions by vehicle',
);
export const getTermsAndConditionsByVehicleSuccess = createAction<Record<string, unknown>>(
  '[AUTH] get terms and conditions by vehicle success',
);
export const getTermsAndConditionsByVehicleFail = failureAction(
  '[AUTH] get terms and conditions by vehicle fail',
);
export const checkIsUserInRoamingSuccess = createAction<{
  isUserInRoaming?: boolean;
  firstBillableBranchMapPosition?: unknown;
  closestBranch?: unknown;
  closestBusinessUnitTermsAndConditions?: unknown;
}>('[AUTH] check is user in roaming success');
export const checkIsUserInRoamingFail = failureAction('[AUTH] check is user in roaming fail');
export const setRoamingInfoRead = createAction('[AUTH] set roaming info read');
export const setUserNotInRoaming = createAction('[AUTH] set user not in roaming');
export const checkCameraPermission = createAction<
  { routeName?: string; params?: unknown; returnToPreviousScreen?: boolean } | undefined
>('[AUTH] check camera permission');
export const checkCameraPermissionFail = failureAction('[AUTH] check camera permission fail');
export const setStatePermission = createAction<{ type?: string; headerTitle?: unknown; routeName?: string }>(
  '[AUTH] set state permission',
);
