import type { NavigationContainerRefWithCurrent, ParamListBase } from '@react-navigation/native';
import { useCallback, useRef } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';

interface RouteState {
  index?: number;
  routes: { name: string; state?: RouteState }[];
}

/**
 * Names for reports, where they say more than the route's. Where two stacks share one, its stack stands
 * before it.
 */
const aliases: Record<string, string> = {
  AllPayments: 'PurchasePaymentMethod',
  Balance: 'Packages',
  BookingSummaryScreen: 'BookingSummary',
  Camera: 'QrScanner',
  CameraCapturePreviewScreen: 'MembershipCardPhotoPreview',
  CameraCaptureScreen: 'MembershipCardPhoto',
  'CustomExternalVerificationNavigator/VerificationScreen': 'ExternalVerification',
  'CustomExternalVerificationNavigator/VerificationStartScreen': 'ExternalVerificationStart',
  EmailOTPRegistration: 'EmailEntry',
  'IdVerificationNavigator/VerificationScreen': 'IdVerification',
  'IdVerificationNavigator/VerificationStartScreen': 'IdVerificationStart',
  InfoSection: 'BookingSummary',
  Payment: 'Wallet',
  PaymentWebView: 'PaymentCheckout',
  PhoneRegistration: 'PhoneEntry',
  SignUpProcessed: 'SignUpPaymentPending',
  Status: 'RentalRequirements',
  Summary: 'TripSummary',
  TakePhoto: 'ParkingPhoto',
  TextScreen: 'StationLocationGuidelines',
  UploadPhoto: 'DrivingLicensePhoto',
  VerificationCode: 'PhoneCodeEntry',
  VerificationCodeEmailOTP: 'EmailCodeEntry',
  WebViewFrame: 'CustomMenuLink',
};

export function getScreenName(root: RouteState): string {
  let parent = '';
  let leaf = '';
  for (let state: RouteState | undefined = root; state; ) {
    const route: RouteState['routes'][number] = state.routes[state.index ?? 0];
    parent = leaf;
    leaf = route.name;
    state = route.state;
  }
  return aliases[`${parent}/${leaf}`] ?? aliases[leaf] ?? leaf;
}

/** The parameters that may be reported: they tell about the screen, not about the rider. */
const allowed = new Set(
  `appMode bookingBranchId branchId categoryId categoryName city context customTutorialDoNotShowAgain
  customTutorialId customTutorialSingleView deeplinkPath enableUserDataSharing endBranchId field filterTitle
  handlePackageBuy hasActiveBookings hasActiveRide hideCloseButton initialRoute isModal isOpen isUnavailable map
  mode onboarding openBusiness part payment pending rentalId required rideType ridePassPurchaseSuccess routeName
  showBackButton showCloseButton source startStationId stateSignUp success tab timePass ui updatePricing
  vehicleCategoryId vehicleCode vehicleId vehiclePickedUp withInsurance`.split(/\s+/),
);

const isPlain = (value: unknown) =>
  typeof value === 'string' || typeof value === 'boolean' || Number.isFinite(value);

export const buildScreenViewedParams = (screen: string, parameters: object = {}) => ({
  ...Object.fromEntries(
    Object.entries(parameters).filter(([name, value]) => allowed.has(name) && isPlain(value)),
  ),
  screen,
});

/** Reports each screen that comes into view, by calling the returned function. */
export function useScreenViewTracking(navigation: NavigationContainerRefWithCurrent<ParamListBase>) {
  const { track } = useAnalytics();
  const lastKey = useRef<string>(undefined);
  return useCallback(() => {
    const route = navigation.getCurrentRoute();
    const state = navigation.getRootState() as RouteState | undefined;
    if (!route || !state || route.key === lastKey.current) return;
    lastKey.current = route.key;
    track(AnalyticsEvent.ScreenViewed, buildScreenViewedParams(getScreenName(state), route.params));
  }, [navigation, track]);
}
