/*
 * Defines the Redux actions for start-up, sign-in, the customer's profile, terms, roaming and
 * permissions. The creators do no work themselves: they only fix a type string and the shape of
 * the payload, and whatever listens to them does the rest. Many form a group of a request, a
 * success that carries the answer and a failure made by failureAction. Signing in with a code
 * takes two such groups, first to ask for the code and then to send it back together with the
 * phone number or email.
 */
import { createAction, prepareAutoBatched } from '@reduxjs/toolkit';
import type { RouteName } from '../navigation';
import type {
  Balance,
  Branch,
  Customer,
  CustomTutorial,
  GeoPoint,
  SettingEntry,
  TenantFeature,
  Terms,
  TokenPair,
} from '../records';
import { failureAction } from '../state/slice';
import type { TextKey } from '../texts/translations';

// Start-up, app state and app-wide flags
export const appLoaded = createAction('[AUTH] app loaded');
/**
 * Despite its name this is a request, not a flag: its outcome comes as isSignedInSuccess or
 * isSignedInFail. The payload may be left out altogether, so a listener must not read firstOpen
 * without checking for undefined.
 */
export const isSignedIn = createAction<{ firstOpen?: boolean } | undefined>('[AUTH] Sign in');
export const isSignedInSuccess = createAction('[AUTH] Sign in success');
export const isSignedInFail = failureAction('[AUTH] Sign in fail');
/**
 * The prefix is spelt [Auth] here and [AUTH] elsewhere. Redux compares types exactly, so match on
 * the creator, not on a prefix typed by hand.
 */
export const setInitialIsSignedInProgress = createAction('[Auth] set initial is signed in progress');
export const setInitialIsSignedFinished = createAction('[Auth] set initial is signed finished');
/** The link that opened the app, or the one of a push notification. */
export const setInitialRoute = createAction<string | null>('[Auth] set initial route');
export const clearInitialRoute = createAction('[Auth] clear initial route');
export const setAppState = createAction<string>('[APP STATE] set app state');
/**
 * The type begins with [MAP] although the creator stands among the sign-in actions; a filter by
 * prefix would count it with the map.
 */
export const setUpdateAppVersion = createAction<boolean | undefined>('[MAP] set update app version');
export const setIsAlertOpen = createAction<{ isOpen: boolean; alertErrorStatus?: number | string | null }>(
  '[MAP] set is alert open',
);
export const setNetworkRequestError = createAction<boolean>('[AUTH] set networkrequest error');
export const clearNetworkRequestError = createAction('[AUTH] clear network request error');
/**
 * Null and undefined are allowed besides a list, so a reader needs a fallback before it loops over
 * the features.
 */
export const setTenantFeatures = createAction<TenantFeature[] | null | undefined>(
  '[AUTH] set tenant features',
);

// Settings, server texts, tutorials and consent
export const getAppSettingsByKey = createAction('[AUTH] get app settings by key');
export const getAppSettingsByKeySuccess = createAction<SettingEntry[]>(
  '[AUTH] get app settings by key success',
);
export const getAppSettingsByKeyFail = failureAction('[AUTH] get app settings by key fail');
export const getLocalisation = createAction('[AUTH] get localisation');
/**
 * The values are unknown, so each text must be checked for its type before use.
 */
export const getLocalisationSuccess = createAction<Record<string, unknown>>(
  '[AUTH] get localisation success',
);
export const getLocalisationFail = failureAction('[AUTH] get localisation fail');
export const getTutorialsSuccess = createAction<CustomTutorial[]>('[AUTH] get tutorials success');
export const getTutorialsFail = failureAction('[AUTH] get tutorials fail');
export const setAppStartTutorialShown = createAction('[AUTH] set app start tutorial shown');
export const analyticsConsentResolved = createAction('[AUTH] analytics consent resolved');
export const consentGateSettled = createAction('[AUTH] consent gate settled');
export const openTrackingPreferences = createAction('[AUTH] open tracking preferences');

// Sign-in, sign-up and logout
export const loginUser = createAction<{ email: string; password: string }>('[AUTH] Login ');
/**
 * The type has two spaces before "success", and that of loginUser ends in a space. Compare with
 * loginUserSuccess.type or .match, since a retyped string easily misses one.
 */
export const loginUserSuccess = createAction<TokenPair>('[AUTH] Login  success');
export const loginUserFail = failureAction('[AUTH] Login  fail');
/**
 * The three provider logins carry no payload, so a listener has to obtain the provider's
 * credentials itself.
 */
export const loginGoogle = createAction('[Auth] login google');
export const loginFacebook = createAction('[Auth] login facebook');
export const loginApple = createAction('[Auth] login apple');
export const logoutUser = createAction('[AUTH] Logout customer ');

export interface SignUpForm {
  email: string;
  password: string;
  branchId?: number;
  /** The newsletter channels that the rider chose. */
  newsletterOptions?: Record<string, boolean>;
  /**
   * Lets the form carry further fields under other names. The price is that a misspelt optional
   * field, such as branchID for branchId, still compiles.
   */
  [field: string]: unknown;
}
export const signUpCustomer = createAction<SignUpForm>('[AUTH] sign up customer');
export const signUpCustomerSuccess = createAction<Record<string, unknown>>('[AUTH] sign up customer success');
export const signUpCustomerFail = failureAction('[AUTH] sign up customer fail');

/**
 * Shared by the first request for a code and by resendCode, so a screen can send the same object
 * again.
 */
export interface PhoneCodeRequest {
  phoneNumber: string;
  branchId?: number;
}
/**
 * First of two steps: this asks for a code, and signInWithPhone then sends it back. The success of
 * this step carries a loose record; the token pair comes with signInWithPhoneSuccess.
 */
export const createSignInWithPhone = createAction<PhoneCodeRequest>('[AUTH] create sign in with phone');
export const createSignInWithPhoneSuccess = createAction<Record<string, unknown>>(
  '[AUTH] create sign in with phone success',
);
export const createSignInWithPhoneFail = failureAction('[AUTH] create sign in with phone fail');
export const resendCode = createAction<PhoneCodeRequest>('[AUTH] resend code');
/** Says that another code is on its way to the rider. */
export const codeResent = createAction('[AUTH] code resent');
/**
 * The prepare function turns two arguments into one payload: signInWithPhone(phone, '0123') gives
 * { phoneNumber: phone, code: '0123' }. Both are strings, so the compiler won't notice if they are
 * swapped. The code stays text because a number would lose the leading zero.
 */
export const signInWithPhone = createAction(
  '[AUTH] sign in with phone',
  (phoneNumber: string, code: string) => ({ payload: { phoneNumber, code } }),
);
export const signInWithPhoneSuccess = createAction<TokenPair>('[AUTH] sign in with phone success');
export const signInWithPhoneFail = failureAction('[AUTH] sign in with phone fail');

export interface EmailCodeRequest {
  email: string;
  branchId?: number;
  /** The rider ticked the operator's terms; present only where the screen asks for it. */
  tncAccepted?: boolean;
}
/**
 * Runs in the same two steps as the phone sign-in, with types of its own, so a listener for one
 * way doesn't react to the other.
 */
export const createSignInWithEmailOTP = createAction<EmailCodeRequest>(
  '[AUTH] create sign in with email otp',
);
export const createSignInWithEmailOTPSuccess = createAction<Record<string, unknown>>(
  '[AUTH] create sign in with email otp success',
);
export const createSignInWithEmailOTPFail = failureAction('[AUTH] create sign in with email otp fail');
export const resendCodeEmailOTP = createAction<EmailCodeRequest>('[AUTH] resend code email otp');
/**
 * The email comes first and the code second; as with the phone, swapped arguments would compile.
 */
export const signInWithEmailOTP = createAction(
  '[AUTH] sign in with email otp',
  (email: string, code: string) => ({ payload: { email, code } }),
);
export const signInWithEmailOTPSuccess = createAction<TokenPair>('[AUTH] sign in with email otp success');
export const signInWithEmailOTPFail = failureAction('[AUTH] sign in with email otp fail');

export const forgotPasswordUser = createAction<{ email: string }>('[AUTH] forgot password user');
export const forgotPasswordUserSuccess = createAction<Record<string, unknown>>(
  '[AUTH] forgot password user success',
);
export const forgotPasswordUserFail = failureAction('[AUTH] forgot password user fail');

// Customer, onboarding and user events
export const getCustomer = createAction('[AUTH] get customer');
export const getCustomerSuccess = createAction<Customer>('[AUTH] get customer success');
export const getCustomerFail = failureAction('[AUTH] get customer fail');

/** Only the fields that change; `appsflyerId` is written with a small f and read with a capital one. */
export type CustomerEdit = Partial<Customer> & { appsflyerId?: string };
/** Saves the fields, then leads the rider to the next onboarding step. */
export const editCustomer = createAction<CustomerEdit>('[AUTH] edit customer');
/**
 * Takes the same fields as editCustomer, but the different type lets a listener save them without
 * moving the rider to another screen.
 */
export const editCustomerWithoutRedirection = createAction<CustomerEdit>(
  '[AUTH] edit customer with out redirection',
);
/**
 * The payload can be undefined or hold just some fields, so it must be merged into the known
 * customer rather than replace it.
 */
export const editCustomerSuccess = createAction<Partial<Customer> | undefined>(
  '[AUTH] edit customer success',
);
export const editCustomerFail = failureAction('[AUTH] edit customer fail');
/**
 * This flag and the next carry a boolean, so they can also be taken back with false.
 */
export const setCustomerProfileDone = createAction<boolean>('[AUTH] set customer profile done');
export const setCustomerVerificationDone = createAction<boolean>('[AUTH] set customer verification done');
/** Leads the rider to the next onboarding step, or to the map when none is open. */
export const redirection = createAction('[AUTH] redirection');
/** How leading the rider on went: false when they are at an open step now, or when a newer wish took over. */
export const redirectionEnded = createAction<boolean>('[AUTH] redirection ended');
export const checkSignUpFee = createAction('[AUTH] check sign up fee');
export const getBranchBalanceInfoSuccess = createAction<Balance[]>('[AUTH] get branch balance info success');
export const getBranchBalanceInfoFail = failureAction('[AUTH] get branch balance info fail');

/**
 * A closed list: an event with another name doesn't compile until it is added here.
 */
export type UserEventType =
  'APP_START' | 'APP_LOGIN' | 'APP_ACTIVATE' | 'APP_INACTIVATE' | 'APP_BT_LOCK' | 'APP_BT_ACTION_FAIL';
export const newUserEvent = createAction<{ type: UserEventType }>('[AUTH] new user event');
export const newUserEventSuccess = createAction<unknown>('[AUTH] new user event success');
export const newUserEventFail = failureAction('[AUTH] new user event fail');

// Terms, roaming and permissions
export const getTermsAndConditions = createAction<{ branchId?: number }>('[AUTH] get terms and conditions');
export const getTermsAndConditionsSuccess = createAction<Terms>('[AUTH] get terms and conditions success');
export const getTermsAndConditionsFail = failureAction('[AUTH] get terms and conditions fail');
/**
 * Both fields are optional, so an empty object compiles too; the sender has to see to it that the
 * vehicle is named by its id or its code.
 */
export const getTermsAndConditionsByVehicle = createAction<{ vehicleId?: number; vehicleCode?: string }>(
  '[AUTH] get terms and conditions by vehicle',
);
/**
 * prepareAutoBatched marks the action as low priority for Redux Toolkit's batching. Reducers still
 * run at once, but where the store uses the batching enhancer, subscribers may be told a little
 * later, together with other changes.
 */
export const getTermsAndConditionsByVehicleSuccess = createAction(
  '[AUTH] get terms and conditions by vehicle success',
  prepareAutoBatched<Terms>(),
);
export const getTermsAndConditionsByVehicleFail = failureAction(
  '[AUTH] get terms and conditions by vehicle fail',
);

/**
 * The outcome of one roaming check, sent as a whole. The position and the branch are always
 * present but may be null, whereas the terms may also be absent, so test those for both.
 */
export interface RoamingCheck {
  isUserInRoaming: boolean;
  firstBillableBranchMapPosition: GeoPoint | null;
  /** The operator's branch nearest to the rider; null when there is none. */
  closestBranch: Branch | null;
  closestBusinessUnitTermsAndConditions?: Terms | null;
}
export const checkIsUserInRoamingSuccess = createAction<RoamingCheck>(
  '[AUTH] check is user in roaming success',
);
export const checkIsUserInRoamingFail = failureAction('[AUTH] check is user in roaming fail');
export const setRoamingInfoRead = createAction('[AUTH] set roaming info read');
export const setUserNotInRoaming = createAction('[AUTH] set user not in roaming');

export interface CameraPermissionRequest {
  /** The screen that needs the camera; the scanner unless said. */
  routeName?: RouteName;
  /**
   * Not tied to the parameters that routeName expects, so a wrong set for that screen compiles.
   */
  params?: Record<string, unknown>;
  returnToPreviousScreen?: boolean;
}
/**
 * The whole request may be left out, not just its fields, so read it with a default.
 */
export const checkCameraPermission = createAction<CameraPermissionRequest | undefined>(
  '[AUTH] check camera permission',
);
export const checkCameraPermissionFail = failureAction('[AUTH] check camera permission fail');

/** What the permission screen asks for. */
export interface PermissionRequest {
  /**
   * The type and the title both admit an empty text; a reader must deal with that before it picks
   * a permission or looks up a translation.
   */
  type: 'camera' | 'location' | '';
  headerTitle: TextKey | '';
  /**
   * A plain string, unlike the RouteName of CameraPermissionRequest, so the compiler doesn't check
   * that such a screen exists.
   */
  routeName?: string;
}
export const setStatePermission = createAction<PermissionRequest>('[AUTH] set state permission');
