import {
  type ActionReducerMapBuilder,
  createReducer,
  type Draft,
  type PayloadAction,
} from '@reduxjs/toolkit';
import * as auth from '#/foundation/actions/auth';
import type { Errors, Failure } from '#/foundation/failure';
import type { Balance, Customer, SettingEntry, TenantFeature, Terms, Tutorial } from '#/foundation/records';
import { resetToInitial, stateRestored } from '#/foundation/reset-to-initial';
import { idle, type RequestState } from '#/foundation/slice';
import { defaultCustomer, defaultSettings, type TenantSettings } from './default-settings';
import { mergeSettings } from './merge-settings';
import { settingKeys } from './setting-keys';

declare module '#/foundation/store' {
  interface RootState {
    auth: AuthState;
  }
}

type Reply = Record<string, unknown>;

export interface SettingsState extends TenantSettings {
  /** No answer of the operator yet, so the app runs on its built-in values. */
  isDefaultSettings: boolean;
  inProgress: boolean;
  errors: Errors;
}

export interface AuthState {
  /** While false the splash screen shows. */
  appLoaded: boolean;
  isAuthorized: boolean;
  inProgress: boolean;
  /** The check at start runs; returns to the foreground start no other one meanwhile. */
  isInitialIsSignedInProgress: boolean;
  analyticsConsentResolved: boolean;
  consentGateSettled: boolean;
  appState: string;
  isAlertOpen: boolean;
  alertErrorStatus: number | string;
  /** This version is too old; the rider sees only the way to the store. */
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
  tutorials: { tutorialsList: Tutorial[]; isAppStartTutorialShown: boolean; errors: Errors };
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

/** What was true of the moment when the app was last closed, and says nothing about this one. */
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
    .addCase(auth.logoutUser, ({ tenantFeatures }) => ({ ...initialState(), tenantFeatures }));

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
      // A check without a signed-in rider has no other outcome.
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

  track(builder, (state) => state.getLocalisation, {
    requests: [auth.getLocalisation],
    successes: [auth.getLocalisationSuccess],
    fails: [auth.getLocalisationFail],
    store: (state, localisation: Reply) => {
      state.getLocalisation.localisation = localisation;
    },
  });
  track(builder, (state) => state.settings, {
    requests: [auth.getAppSettingsByKey],
    successes: [auth.getAppSettingsByKeySuccess],
    fails: [auth.getAppSettingsByKeyFail],
    store: ({ settings }, entries: SettingEntry[]) => {
      const answered = mergeSettings(entries);
      // Settings come again at every return to the foreground. One that didn't change stays the same
      // record, so that nothing is drawn anew for it.
      for (const key of settingKeys) {
        if (JSON.stringify(settings[key]) !== JSON.stringify(answered[key])) {
          Object.assign(settings, { [key]: answered[key] });
        }
      }
      settings.isDefaultSettings = false;
    },
  });
}

function signIn(builder: Builder) {
  const authorised = (state: Draft<AuthState>) => {
    state.isAuthorized = true;
  };
  builder.addCase(auth.loginUserSuccess, authorised);

  track(builder, (state) => state.signUpCustomer, {
    requests: [auth.signUpCustomer],
    successes: [auth.signUpCustomerSuccess],
    fails: [auth.signUpCustomerFail],
    store: (state, reply: Reply) => {
      state.signUpCustomer.signUp = reply;
    },
  });
  track(builder, (state) => state.createSignInWithPhone, {
    requests: [auth.createSignInWithPhone],
    successes: [auth.createSignInWithPhoneSuccess],
    fails: [auth.createSignInWithPhoneFail],
    start: (state, { phoneNumber }: auth.PhoneCodeRequest) => {
      state.phoneNumber = phoneNumber;
    },
    store: (state, reply: Reply) => {
      state.createSignInWithPhone.response = reply;
    },
  });
  track(builder, (state) => state.createSignInWithEmailOTP, {
    requests: [auth.createSignInWithEmailOTP],
    successes: [auth.createSignInWithEmailOTPSuccess],
    fails: [auth.createSignInWithEmailOTPFail],
    start: (state, { email }: auth.EmailCodeRequest) => {
      state.email = email;
    },
    store: (state, reply: Reply) => {
      state.createSignInWithEmailOTP.response = reply;
    },
  });
  // The answers of these two are the tokens: they stay out of this slice, which is stored as plain text.
  track(builder, (state) => state.signInWithPhone, {
    requests: [auth.signInWithPhone],
    successes: [auth.signInWithPhoneSuccess],
    fails: [auth.signInWithPhoneFail],
    start: (state, { phoneNumber }: { phoneNumber: string }) => {
      state.phoneNumber = phoneNumber;
    },
    store: authorised,
  });
  track(builder, (state) => state.signInWithEmailOTP, {
    requests: [auth.signInWithEmailOTP],
    successes: [auth.signInWithEmailOTPSuccess],
    fails: [auth.signInWithEmailOTPFail],
    start: (state, { email }: { email: string }) => {
      state.email = email;
    },
    store: authorised,
  });
  track(builder, (state) => state.forgotUserPassword, {
    requests: [auth.forgotPasswordUser],
    successes: [auth.forgotPasswordUserSuccess],
    fails: [auth.forgotPasswordUserFail],
    store: (state, reply: Reply) => {
      state.forgotUserPassword.terms = reply;
    },
  });
}

function customer(builder: Builder) {
  /** Balances have a request of their own; those in the rider's record are older. */
  const renew = (state: Draft<AuthState>, answer: Partial<Customer> | undefined) => {
    const { balances: _, ...fields } = answer ?? {};
    Object.assign(state.getCustomer.customer, fields);
  };
  const { getCustomer, editCustomer, editCustomerWithoutRedirection } = auth;

  track(builder, (state) => state.getCustomer, {
    requests: [getCustomer, editCustomer, editCustomerWithoutRedirection],
    successes: [auth.editCustomerSuccess],
    fails: [auth.getCustomerFail, auth.editCustomerFail],
    store: renew,
  });
  builder
    .addCase(auth.getCustomerSuccess, (state, { payload }) => {
      renew(state, payload);
      // A fresh record is led through the onboarding checks again.
      Object.assign(state.getCustomer, {
        inProgress: false,
        isProfileDone: false,
        isVerificationDone: false,
      });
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

  track(builder, (state) => state.newUserEvent, {
    requests: [auth.newUserEvent],
    successes: [auth.newUserEventSuccess],
    fails: [auth.newUserEventFail],
    store: (state, reply: unknown) => {
      state.newUserEvent.response = reply;
    },
  });
}

function termsAndRoaming(builder: Builder) {
  track(builder, (state) => state.getTermsAndConditions, {
    requests: [auth.getTermsAndConditions, auth.getTermsAndConditionsByVehicle],
    successes: [auth.getTermsAndConditionsSuccess, auth.getTermsAndConditionsByVehicleSuccess],
    fails: [auth.getTermsAndConditionsFail, auth.getTermsAndConditionsByVehicleFail],
    store: (state, terms: Terms) => {
      state.getTermsAndConditions.terms = terms;
    },
  });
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

interface Tracked<Input, Answer> {
  requests: { type: string }[];
  successes: { type: string }[];
  fails: { type: string }[];
  /** What a request changes besides its progress mark. */
  start?: (state: Draft<AuthState>, input: Input) => void;
  store: (state: Draft<AuthState>, answer: Answer) => void;
}

/** One record for all requests that load or change the same thing. Asking anew forgets the last failure. */
function track<Input, Answer>(
  builder: Builder,
  select: (state: Draft<AuthState>) => { inProgress: boolean; errors: Errors },
  { requests, successes, fails, start, store }: Tracked<Input, Answer>,
) {
  for (const { type } of requests) {
    builder.addCase(type, (state, action) => {
      Object.assign(select(state), { inProgress: true, errors: {} });
      start?.(state, (action as PayloadAction<Input>).payload);
    });
  }
  for (const { type } of successes) {
    builder.addCase(type, (state, action) => {
      select(state).inProgress = false;
      store(state, (action as PayloadAction<Answer>).payload);
    });
  }
  for (const { type } of fails) {
    builder.addCase(type, (state, action) => {
      Object.assign(select(state), {
        inProgress: false,
        errors: (action as PayloadAction<Failure>).payload,
      });
    });
  }
}
