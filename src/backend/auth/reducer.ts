import { type ActionReducerMapBuilder, createReducer, type Draft } from '@reduxjs/toolkit';
import * as auth from '#/foundation/actions/auth';
import type { Errors } from '#/foundation/failure';
import type {
  Balance,
  Customer,
  CustomTutorial,
  SettingEntry,
  TenantFeature,
  Terms,
} from '#/foundation/records';
import { resetToInitial, stateRestored } from '#/foundation/state/reset-to-initial';
import {
  idle,
  type PlaceFor,
  type RequestActions,
  type RequestState,
  trackRequest,
} from '#/foundation/state/slice';
import { defaultCustomer, defaultSettings, type TenantSettings } from '../settings/default-settings';
import { mergeSettings } from '../settings/merge-settings';
import { settingKeys } from '../settings/setting-keys';

declare module '#/foundation/store' {
  interface RootState {
    auth: AuthState;
  }
}

type Reply = Record<string, unknown>;

export interface SettingsState extends TenantSettings {
  /** True until the operator has answered: the app runs on its built-in values. */
  isDefaultSettings: boolean;
  inProgress: boolean;
  errors: Errors;
}

export interface AuthState {
  /** Whether the app shows its screens; before that, the splash screen. */
  appLoaded: boolean;
  isAuthorized: boolean;
  inProgress: boolean;
  /** True while the check at the app's start runs; returning to the app starts no other one meanwhile. */
  isInitialIsSignedInProgress: boolean;
  analyticsConsentResolved: boolean;
  consentGateSettled: boolean;
  appState: string;
  isAlertOpen: boolean;
  alertErrorStatus: number | string;
  /** True when this version is too old: the rider sees only the way to the store. */
  updateAppVersion: boolean;
  initialRoute: string | null;
  isInitialRouteHandled: boolean;
  networkRequestError: { error: boolean };
  tenantFeatures: TenantFeature[];
  phoneNumber: string;
  email: string;
  permission: auth.PermissionRequest;
  branchBalanceInfo: Balance[];
  branchBalanceInfoErrors: Errors;

  settings: SettingsState;
  getCustomer: RequestState<'customer', Partial<Customer>> & {
    isProfileDone: boolean;
    isVerificationDone: boolean;
  };
  signUpCustomer: RequestState<'signUp', Reply>;
  createSignInWithPhone: RequestState<'response', Reply>;
  createSignInWithEmailOTP: RequestState<'response', Reply>;
  signInWithPhone: RequestState<'response', Reply>;
  signInWithEmailOTP: RequestState<'response', Reply>;
  forgotUserPassword: RequestState<'terms', Reply>;
  getLocalisation: RequestState<'localisation', Reply>;
  getTermsAndConditions: RequestState<'terms', Partial<Terms>>;
  newUserEvent: RequestState<'response', unknown>;

  checkIfUserIsInHomeCountry: auth.RoamingCheck & {
    isRoamingChecked: boolean;
    roamingInfoRead: boolean;
    errors: Errors;
  };
  tutorials: { tutorialsList: CustomTutorial[]; isAppStartTutorialShown: boolean; errors: Errors };
}

export const initialState = (): AuthState => ({
  appLoaded: false,
  isAuthorized: false,
  inProgress: false,
  isInitialIsSignedInProgress: false,
  analyticsConsentResolved: false,
  consentGateSettled: false,
  appState: 'active',
  isAlertOpen: false,
  alertErrorStatus: '',
  updateAppVersion: false,
  initialRoute: '',
  isInitialRouteHandled: false,
  networkRequestError: { error: false },
  tenantFeatures: [],
  phoneNumber: '',
  email: '',
  permission: { type: '', headerTitle: '' },
  branchBalanceInfo: [],
  branchBalanceInfoErrors: {},

  settings: { ...defaultSettings(), isDefaultSettings: true, inProgress: false, errors: {} },
  getCustomer: { ...idle('customer', defaultCustomer()), isProfileDone: false, isVerificationDone: false },
  signUpCustomer: idle('signUp', {}),
  createSignInWithPhone: idle('response', {}),
  createSignInWithEmailOTP: idle('response', {}),
  signInWithPhone: idle('response', {}),
  signInWithEmailOTP: idle('response', {}),
  forgotUserPassword: idle('terms', {}),
  getLocalisation: idle('localisation', {}),
  getTermsAndConditions: idle('terms', {}),
  newUserEvent: idle('response', {}),

  checkIfUserIsInHomeCountry: {
    isUserInRoaming: true,
    isRoamingChecked: false,
    roamingInfoRead: false,
    firstBillableBranchMapPosition: null,
    closestBranch: null,
    closestBusinessUnitTermsAndConditions: null,
    errors: {},
  },
  tutorials: { tutorialsList: [], isAppStartTutorialShown: false, errors: {} },
});

/** Members that aren't restored: they were true when the app was last closed, and say nothing about now. */
const volatileNames = [
  'isInitialRouteHandled',
  'appLoaded',
  'analyticsConsentResolved',
  'consentGateSettled',
  'inProgress',
  'networkRequestError.error',
  'isAlertOpen',
  'alertErrorStatus',
  'updateAppVersion',
  'appState',
];

export const authReducer = createReducer(initialState, (builder) => {
  builder
    .addCase(stateRestored, (_, { payload }) => resetToInitial(payload?.auth, initialState(), volatileNames))
    // Who is signed out while they look elsewhere still does.
    .addCase(auth.logoutUser, ({ tenantFeatures, appState }) => ({
      ...initialState(),
      tenantFeatures,
      appState,
    }));

  startUp(builder);
  settingsAndTexts(builder);
  signIn(builder);
  customer(builder);
  termsAndRoaming(builder);
});

type Builder = ActionReducerMapBuilder<AuthState>;

function startUp(builder: Builder) {
  builder
    .addCase(auth.appLoaded, (state) => {
      state.appLoaded = true;
    })
    .addCase(auth.isSignedIn, (state) => {
      state.inProgress = true;
    })
    .addCase(auth.isSignedInSuccess, (state) => {
      state.inProgress = false;
      state.isAuthorized = true;
    })
    .addCase(auth.isSignedInFail, (state) => {
      state.inProgress = false;
      state.isAuthorized = false;
    })
    .addCase(auth.setInitialIsSignedInProgress, (state) => {
      state.isInitialIsSignedInProgress = true;
    })
    .addCase(auth.setInitialIsSignedFinished, (state) => {
      state.isInitialIsSignedInProgress = false;
      // A check without a signed-in rider ends here: neither a success nor a failure follows.
      state.inProgress = false;
    })
    .addCase(auth.setInitialRoute, (state, { payload }) => {
      state.initialRoute = payload;
      state.isInitialRouteHandled = true;
    })
    .addCase(auth.clearInitialRoute, (state) => {
      state.initialRoute = '';
    })
    .addCase(auth.setAppState, (state, { payload }) => {
      state.appState = payload;
    })
    .addCase(auth.setUpdateAppVersion, (state, { payload }) => {
      state.updateAppVersion = payload ?? false;
    })
    .addCase(auth.setIsAlertOpen, (state, { payload }) => {
      state.isAlertOpen = payload.isOpen;
      state.alertErrorStatus = payload.alertErrorStatus || '';
    })
    .addCase(auth.setNetworkRequestError, (state, { payload }) => {
      state.networkRequestError = { error: payload };
    })
    .addCase(auth.clearNetworkRequestError, (state) => {
      state.networkRequestError = { error: false };
    })
    .addCase(auth.analyticsConsentResolved, (state) => {
      state.analyticsConsentResolved = true;
    })
    .addCase(auth.consentGateSettled, (state) => {
      state.consentGateSettled = true;
    })
    .addCase(auth.setStatePermission, (state, { payload }) => {
      const { type, headerTitle, routeName } = payload;
      state.permission = { type, headerTitle, routeName };
    });
}

function settingsAndTexts(builder: Builder) {
  builder
    .addCase(auth.setTenantFeatures, (state, { payload }) => {
      state.tenantFeatures = Array.isArray(payload) ? payload : [];
    })
    .addCase(auth.getTutorialsSuccess, ({ tutorials }, { payload }) => {
      tutorials.tutorialsList = payload;
      tutorials.errors = {};
    })
    .addCase(auth.getTutorialsFail, ({ tutorials }, { payload }) => {
      tutorials.tutorialsList = [];
      tutorials.errors = payload;
    })
    .addCase(auth.setAppStartTutorialShown, ({ tutorials }) => {
      tutorials.isAppStartTutorialShown = true;
    });

  track(
    builder,
    [auth.getLocalisation, auth.getLocalisationSuccess, auth.getLocalisationFail],
    (state) => state.getLocalisation,
    'localisation',
  );
  track(
    builder,
    [auth.getAppSettingsByKey, auth.getAppSettingsByKeySuccess, auth.getAppSettingsByKeyFail],
    (state) => state.settings,
    ({ settings }, entries: SettingEntry[]) => {
      const answered = mergeSettings(defaultSettings(), entries);
      // A setting that didn't change stays the same record, so that nothing is drawn anew for it: settings
      // come again at every return to the foreground.
      for (const key of settingKeys) {
        if (JSON.stringify(settings[key]) !== JSON.stringify(answered[key])) {
          Object.assign(settings, { [key]: answered[key] });
        }
      }
      settings.isDefaultSettings = false;
    },
  );
}

function signIn(builder: Builder) {
  const authorised = (state: Draft<AuthState>) => {
    state.isAuthorized = true;
  };
  const keepNumber = (state: Draft<AuthState>, { phoneNumber }: { phoneNumber: string }) => {
    state.phoneNumber = phoneNumber;
  };
  const keepAddress = (state: Draft<AuthState>, { email }: { email: string }) => {
    state.email = email;
  };
  builder.addCase(auth.loginUserSuccess, authorised);

  track(
    builder,
    [auth.signUpCustomer, auth.signUpCustomerSuccess, auth.signUpCustomerFail],
    (state) => state.signUpCustomer,
    'signUp',
  );
  track(
    builder,
    [auth.forgotPasswordUser, auth.forgotPasswordUserSuccess, auth.forgotPasswordUserFail],
    (state) => state.forgotUserPassword,
    'terms',
  );
  track(
    builder,
    [auth.createSignInWithPhone, auth.createSignInWithPhoneSuccess, auth.createSignInWithPhoneFail],
    (state) => state.createSignInWithPhone,
    'response',
    keepNumber,
  );
  track(
    builder,
    [auth.createSignInWithEmailOTP, auth.createSignInWithEmailOTPSuccess, auth.createSignInWithEmailOTPFail],
    (state) => state.createSignInWithEmailOTP,
    'response',
    keepAddress,
  );
  // Answers to the next two requests are the tokens. They stay out of this slice, which is stored as plain
  // text.
  track(
    builder,
    [auth.signInWithPhone, auth.signInWithPhoneSuccess, auth.signInWithPhoneFail],
    (state) => state.signInWithPhone,
    authorised,
    keepNumber,
  );
  track(
    builder,
    [auth.signInWithEmailOTP, auth.signInWithEmailOTPSuccess, auth.signInWithEmailOTPFail],
    (state) => state.signInWithEmailOTP,
    authorised,
    keepAddress,
  );
}

function customer(builder: Builder) {
  /**
   * Takes over a newer record of the rider, but not its balances: those have a request of their own and are
   * newer.
   */
  const renew = (state: Draft<AuthState>, answer: Partial<Customer> | undefined) => {
    const { balances: _, ...fields } = answer ?? {};
    Object.assign(state.getCustomer.customer, fields);
  };
  const select = (state: Draft<AuthState>) => state.getCustomer;

  track(builder, [auth.editCustomer, auth.editCustomerSuccess, auth.editCustomerFail], select, renew);
  track(
    builder,
    [auth.getCustomer, auth.getCustomerSuccess, auth.getCustomerFail],
    select,
    (state, answer: Customer) => {
      renew(state, answer);
      // With a fresh record, the rider goes through the onboarding checks again.
      Object.assign(state.getCustomer, { isProfileDone: false, isVerificationDone: false });
    },
  );
  track(
    builder,
    [auth.newUserEvent, auth.newUserEventSuccess, auth.newUserEventFail],
    (state) => state.newUserEvent,
    'response',
  );
  builder
    .addCase(auth.editCustomerWithoutRedirection, ({ getCustomer }) => {
      Object.assign(getCustomer, { inProgress: true, errors: {} });
    })
    .addCase(auth.setCustomerProfileDone, (state, { payload }) => {
      state.getCustomer.isProfileDone = payload;
    })
    .addCase(auth.setCustomerVerificationDone, (state, { payload }) => {
      state.getCustomer.isVerificationDone = payload;
    })
    .addCase(auth.getBranchBalanceInfoSuccess, (state, { payload }) => {
      state.branchBalanceInfo = payload;
      state.branchBalanceInfoErrors = {};
      state.getCustomer.customer.balances = payload.map((balance) => ({
        ...balance,
        value: balance.value + (balance.remainingVouchersGrossValue || 0),
      }));
    })
    .addCase(auth.getBranchBalanceInfoFail, (state, { payload }) => {
      state.branchBalanceInfoErrors = payload;
    });
}

function termsAndRoaming(builder: Builder) {
  const select = (state: Draft<AuthState>) => state.getTermsAndConditions;
  track(
    builder,
    [auth.getTermsAndConditions, auth.getTermsAndConditionsSuccess, auth.getTermsAndConditionsFail],
    select,
    'terms',
  );
  track(
    builder,
    [
      auth.getTermsAndConditionsByVehicle,
      auth.getTermsAndConditionsByVehicleSuccess,
      auth.getTermsAndConditionsByVehicleFail,
    ],
    select,
    'terms',
  );
  builder
    .addCase(auth.checkIsUserInRoamingSuccess, ({ checkIfUserIsInHomeCountry: check }, { payload }) => {
      check.isUserInRoaming = payload.isUserInRoaming;
      check.firstBillableBranchMapPosition = payload.firstBillableBranchMapPosition;
      check.closestBranch = payload.closestBranch;
      check.closestBusinessUnitTermsAndConditions = payload.closestBusinessUnitTermsAndConditions;
      check.isRoamingChecked = true;
    })
    .addCase(auth.checkIsUserInRoamingFail, ({ checkIfUserIsInHomeCountry: check }, { payload }) => {
      check.errors = payload;
      check.isRoamingChecked = true;
    })
    .addCase(auth.setRoamingInfoRead, (state) => {
      state.checkIfUserIsInHomeCountry.roamingInfoRead = true;
    })
    .addCase(auth.setUserNotInRoaming, (state) => {
      state.checkIfUserIsInHomeCountry.isUserInRoaming = false;
    });
}

/** `trackRequest` for this slice, where a new request also forgets the last failure. */
function track<Wish, Answer, Request, const Name extends string>(
  builder: Builder,
  actions: RequestActions<Wish, Answer>,
  select: (state: Draft<AuthState>) => Request,
  store: (Name & PlaceFor<Answer, Request>) | ((state: Draft<AuthState>, answer: Answer) => void),
  begin?: (state: Draft<AuthState>, wish: Wish) => void,
) {
  trackRequest(builder, actions, select, store, {
    begin: (state, wish) => {
      Object.assign(select(state) as object, { errors: {} });
      begin?.(state, wish);
    },
  });
}
