import type { TenantFeature } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { MapSearchFeature, type TenantSettings } from '../settings/default-settings';

const setting =
  <Key extends keyof TenantSettings>(key: Key) =>
  (state: RootState): TenantSettings[Key] =>
    state.auth.settings[key];

export const isAuthorized = ({ auth }: RootState) => auth.isAuthorized;
export const selectAppState = ({ auth }: RootState) => auth.appState;
export const selectInitialRoute = ({ auth }: RootState) => auth.initialRoute;
export const selectIsInitialRouteHandled = ({ auth }: RootState) => auth.isInitialRouteHandled;
export const selectUpdateAppVersion = ({ auth }: RootState) => auth.updateAppVersion;
export const selectTutorialsList = ({ auth }: RootState) => auth.tutorials.tutorialsList;
export const selectBranchBalanceInfo = ({ auth }: RootState) => auth.branchBalanceInfo;

const noFeatures: TenantFeature[] = [];
export const selectTenantFeatures = ({ auth }: RootState) => auth.tenantFeatures ?? noFeatures;

// The rider
export const selectCustomer = ({ auth }: RootState) => auth.getCustomer.customer;
export const selectCustomerInProgress = ({ auth }: RootState) => auth.getCustomer.inProgress;
export const selectBalances = (state: RootState) => selectCustomer(state).balances;
export const selectPaymentState = (state: RootState) => selectCustomer(state).paymentState;
export const selectIsProfileDone = ({ auth }: RootState) => auth.getCustomer.isProfileDone;
export const selectIsVerificationDone = ({ auth }: RootState) => auth.getCustomer.isVerificationDone;

// Where the rider is
export const selectClosestBranch = ({ auth }: RootState) => auth.checkIfUserIsInHomeCountry.closestBranch;
export const selectClosestTermsAndConditions = ({ auth }: RootState) =>
  auth.checkIfUserIsInHomeCountry.closestBusinessUnitTermsAndConditions?.termsAndConditions;
/** Where the map last found the rider: latitude and longitude joined by ";", or an empty text. */
export const selectUserPosition = ({ map }: RootState) => map.setPosition.position;
/** @public */
export const selectMapCenterCoordinates = ({ map }: RootState) => map.regionInfo;

// The operator's settings
export const selectAllSettings = ({ auth }: RootState) => auth.settings;
export const selectSettingsInProgress = ({ auth }: RootState) => auth.settings.inProgress;
export const selectPayment = setting('payment.methods');
export const selectNavigation = setting('navigation');
export const selectBooking = setting('booking');
export const selectPackageSettings = setting('packages');
export const selectMainSettings = setting('app.main');
export const selectMapSettings = setting('map');
export const selectRentalSettings = setting('rental');
export const selectSupportMethods = setting('support.methods');
export const selectPOISettings = setting('poi');
export const selectTutorialSettings = setting('tutorial');
export const selectDockingStationsSettings = setting('dockingStations');
export const selectNewsletterOptionsSetting = setting('user.newsletter.options');
export const selectZendeskSetting = setting('zendesk');
export const selectGoogleClientId = (state: RootState) => state.auth.settings['plugins.auth.google'].clientId;
export const selectOneSignalAppId = (state: RootState) => state.auth.settings['plugins.onesignal'].appid;
export const selectIsOneSignalActive = (state: RootState) =>
  state.auth.settings['plugins.activated'].onesignal;
/** @public */
export const selectIsAppsFlyerPluginActivated = (state: RootState) =>
  state.auth.settings['plugins.activated'].appsFlyer;
/** @public */
export const selectIsBrazePluginActivated = (state: RootState) =>
  state.auth.settings['plugins.activated'].braze;
export const selectSignupFeePaymentSources = (state: RootState) =>
  selectPackageSettings(state).signupFeePaymentSources;
export const selectLocaleTTL = (state: RootState) => selectMainSettings(state).localeTTL;
export const selectShowGrossPrice = (state: RootState) => selectBooking(state).showGrossPrice;
export const selectThemeDarkMode = (state: RootState) => state.auth.settings.theme.darkMode;

export const selectColorSettings = ({ auth: { settings } }: RootState) =>
  settings[settings.theme.darkMode ? 'theme.colors.main.dark' : 'theme.colors.main'];

/** Takes the settings themselves, as `selectAllSettings` gives them. */
export const selectMapColorsSettings = (settings: TenantSettings) =>
  settings[settings.theme.darkMode ? 'theme.colors.map.dark' : 'theme.colors.map'];

/** How the map's search works. The record is new at every call: compare it by value. */
export function selectMapSearchConfig(state: RootState): { enabled: boolean; features: MapSearchFeature[] } {
  const { search } = selectMapSettings(state);
  if (search?.enabled == null) {
    // Some operators set up the search before it had a switch of its own.
    return {
      enabled: selectDockingStationsSettings(state).search === true,
      features: [MapSearchFeature.ON_DEMAND_STATIONS],
    };
  }
  return {
    enabled: search.enabled === true,
    features: Array.isArray(search.features) ? search.features : [],
  };
}
