import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { useTermsRefusalPrompt } from '#/onboarding/terms/refusal-prompt';
import { RouteStack } from './route-stack';
import { type AppRoute, signedInRoutes } from './routes';

const common: NativeStackNavigationOptions = { headerShown: true, animation: 'fade_from_bottom' };

const hidden: NativeStackNavigationOptions = { headerShown: false };
const held: NativeStackNavigationOptions = { headerShown: false, gestureEnabled: false };
/** Slides up over the screen before it. */
const modal: NativeStackNavigationOptions = {
  headerShown: false,
  presentation: 'modal',
  animation: 'slide_from_bottom',
};

const single: Partial<Record<AppRoute, NativeStackNavigationOptions>> = {
  Summary: held,
  BookingStack: hidden,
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

/** What a signed-in rider can reach. */
export function SignedIn() {
  useTermsRefusalPrompt();
  return <RouteStack routes={signedInRoutes} common={common} single={single} />;
}
