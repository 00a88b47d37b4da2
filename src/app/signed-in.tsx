import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { screenHeader } from '#/components/legacy/screen-header';
import { useTermsRefusalPrompt } from '#/onboarding/terms/refusal-prompt';
import { useTermsStepPrompt } from '#/onboarding/terms/step-prompt';
import { useCustomExternalVerification, useIdVerification } from '#/onboarding/verification/watchers';
import { usePreRentalDamageReportReopen } from '#/rental-end/reopen-damage-report';
import { RouteStack, type SingleOptions } from './route-stack';
import { signedInRoutes } from './routes';

const common: NativeStackNavigationOptions = { headerShown: true, animation: 'fade_from_bottom' };

const hidden: NativeStackNavigationOptions = { headerShown: false };
const held: NativeStackNavigationOptions = { headerShown: false, gestureEnabled: false };
/** Options for a screen that slides up over the one before it. */
const modal: NativeStackNavigationOptions = {
  headerShown: false,
  presentation: 'modal',
  animation: 'slide_from_bottom',
};

const single: SingleOptions = {
  BookingStack: hidden,
  ReturnStationSelectionScreen: ({ navigation }) =>
    screenHeader({
      title: 'Booking.returnStationSelectionScreen.title',
      back: { onPress: () => navigation.goBack() },
    }),
  BookingFilters: hidden,
  CustomExternalVerificationNavigator: hidden,
  IdVerificationNavigator: hidden,
  MembershipCardNavigator: hidden,
  BookingRequestNavigator: hidden,
  BookingRequestNavigatorLegacy: hidden,
  RentalPaymentMethod: modal,
  AddNewPayment: hidden,
  StationDetails: hidden,
  BookingCities: hidden,
  BookingCityStations: hidden,
  ChooseRentalPricing: modal,
  PricingDetailsNewVehicleSheet: modal,
  TermsAcceptance: held,
  GroupRideRules: modal,
};

/**
 * Watches that run as long as the rider is signed in. They are a component of their own, so that they never
 * draw the screens anew.
 */
function Watchers() {
  useTermsStepPrompt();
  useTermsRefusalPrompt();
  useCustomExternalVerification();
  useIdVerification();
  usePreRentalDamageReportReopen();
  return null;
}

/** All screens of a signed-in rider. */
export const SignedIn = () => (
  <>
    <RouteStack routes={signedInRoutes} common={common} single={single} />
    <Watchers />
  </>
);
