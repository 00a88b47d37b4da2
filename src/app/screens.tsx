/*
 * Maps every route name but Map to a function that gives its component and, for many, its header
 * options. RouteStack calls an entry separately for the component and for the options, so an entry
 * has to stay cheap and free of side effects. An entry without options falls back on the single
 * options that the stack was given, and then on none. Options given here beat those in single, so
 * adding a second member to an entry switches off its line in signed-in.tsx.
 */
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ComponentType } from 'react';
import * as auth from '#/auth';
import { BookingRequestNavigator } from '#/booking-request/navigator';
import { StationDetailsScreen } from '#/booking-request/stations/details';
import * as filters from '#/bookings/filters';
import * as pickUp from '#/bookings/pick-up';
import * as trips from '#/bookings/trips';
import { GroupLeaderScreen } from '#/group-ride/rules-screen';
import * as dialog from '#/legacy/booking-dialog';
import { BookingRequestNavigator as LegacyRequestNavigator } from '#/legacy/booking-request/navigator';
import { CalendarCore } from '#/legacy/calendar/core';
import {
  DockingStationVehicleList,
  dockingStationVehicleListScreenOptions,
} from '#/map/docking-station-vehicles';
import { StationSearchScreen, stationSearchNavigationOptions } from '#/map/station-search';
import * as onboarding from '#/onboarding';
import { SignUpFee, signUpFeeNavigationOptions } from '#/onboarding/payment/fee';
import { SignUpAllPayment, signUpAllPaymentNavigationOptions } from '#/onboarding/payment/method-choice';
import { SignUpProcessed, signUpProcessedNavigationOptions } from '#/onboarding/payment/processed';
import { SignUpPromotion, signUpPromotionNavigationOptions } from '#/onboarding/payment/promotion';
import { StatusScreen, statusScreenNavigationOptions } from '#/onboarding/requirements/screen';
import { Tutorial, tutorialNavigationOptions } from '#/onboarding/tutorial';
import { CustomExternalVerificationNavigator } from '#/onboarding/verification/external-screens';
import { IdVerificationNavigator } from '#/onboarding/verification/identity-screens';
import { DrivingLicense, drivingLicenseNavigationOptions } from '#/onboarding/verification/licence-screen';
import { UploadPhoto, uploadPhotoNavigationOptions } from '#/onboarding/verification/upload-photo';
import { AddCreditCard, addCreditCardNavigationOptions } from '#/payment/adding/screen';
import { AllPayment } from '#/payment/buying/all-payments';
import { Ideal } from '#/payment/buying/ideal';
import { AllRecurringPayments } from '#/payment/buying/payment-method-list';
import * as pages from '#/payment/buying/payment-web-view';
import { BalanceHistory, balanceHistoryNavigationOptions } from '#/payment/history/screen';
import { Invoices, invoicesScreenOptions } from '#/payment/invoices/screen';
import { Membership, membershipNavigationOptions } from '#/payment/memberships/intro';
import { SubscriptionsScreen, subscriptionsNavigationOptions } from '#/payment/memberships/screen';
import { Balance, balanceNavigationOptions } from '#/payment/products/balance/screen';
import { Vouchers, vouchersNavigationOptions } from '#/payment/products/vouchers-held/screen';
import * as promotions from '#/payment/promotions/headers';
import { ReferralComponent } from '#/payment/promotions/referral';
import { PromotionsComponent } from '#/payment/promotions/screen';
import * as headers from '#/payment/rates/headers';
import { PricingDetails } from '#/payment/rates/pricing-details';
import { PricingSelection } from '#/payment/rates/pricing-selection';
import { RidePasses, ridePassesNavigationOptions } from '#/payment/ride-passes/list';
import { RidePassPlan, ridePassPlanNavigationOptions } from '#/payment/ride-passes/plan';
import { RidePassSummary, ridePassSummaryNavigationOptions } from '#/payment/ride-passes/summary';
import { CreditCardDetails, creditCardDetailsNavigationOptions } from '#/payment/sources/details';
import { DeleteAccount, deleteAccountNavigationOptions } from '#/profile/account/delete-account';
import { ProfileEditField, profileEditFieldNavigationOptions } from '#/profile/account/edit-field';
import { EditProfile, editProfileNavigationOptions } from '#/profile/account/screen';
import * as business from '#/profile/business/screens';
import * as help from '#/profile/help-pages';
import { MembershipCardNavigator } from '#/profile/membership-card/navigator';
import * as charging from '#/rental-end/charging';
import * as condition from '#/rental-end/condition-capture';
import * as damage from '#/rental-end/damage-report';
import { ParkingReportScreen, parkingReportScreenNavigationOptions } from '#/rental-end/parking-report';
import { TakePhoto, takePhotoNavigationOptions } from '#/rental-end/photos/parking-photo';
import { Summary, summaryNavigationOptions } from '#/rental-end/summary';
import { AddNewPaymentScreen } from '#/vehicle/paying/add-new-payment';
import { RentalPaymentMethodScreen } from '#/vehicle/paying/payment-method-screen';
import { ChooseRentalPricingScreen, PricingDetailsNewVehicleSheetScreen } from '#/vehicle/rates/choose-rate';
import { cameraNavigationOptions, QRCamera } from '#/vehicle/scan';
import { Insurance, insuranceNavigationOptions } from '#/wallet/insurance';
import { Payment, paymentNavigationOptions } from '#/wallet/screen';
import type { AppRoute } from './routes';
import { TextScreen } from './text-screen';
import { WebViewFrame, webViewFrameNavigationOptions } from './web-page';

// biome-ignore lint/suspicious/noExplicitAny: each screen knows its own route and parameters
type ForRoute = any;
/**
 * The props are left open, so the compiler does not check that a component fits the parameters of
 * its route. A wrong pairing in the table shows only when the screen runs.
 */
type Screen = ComponentType<ForRoute>;
/**
 * The function form lets a header depend on the route or the navigation, and RouteStack calls it
 * with the screen's props. An object is passed on as it stands.
 */
type HeaderOptions = NativeStackNavigationOptions | ((props: ForRoute) => NativeStackNavigationOptions);

/**
 * Made once for the module, so that the route gets the same component at each call. An arrow
 * written inside the table's entry would be a new component type every time, and React would then
 * mount the filters afresh and lose their state.
 */
const BookingFilters = () => <filters.BookingFilters OlderCalendar={CalendarCore} />;

/**
 * The screen behind each route name but the map's, with its header where it brings one. They are functions,
 * so that a phone runs a screen's code only once the rider opens it.
 */
export const screens: {
  /**
   * The mapped type asks for an entry for each route, so a new AppRoute does not compile until it
   * has a line here. Map is left out because RouteStack answers for it before it looks in the
   * table. The second member of the tuple may be missing; it then reads as undefined, and the ??
   * in RouteStack goes on to the next source.
   */
  [route in Exclude<AppRoute, 'Map'>]: () => [screen: Screen, options?: HeaderOptions];
} = {
  // The search comes from the map's folder, yet it loads with this table and not with the map, so
  // until then its route shows ScreenToCome.
  StationSearch: () => [StationSearchScreen, stationSearchNavigationOptions],
  DockingStationVehicleList: () => [DockingStationVehicleList, dockingStationVehicleListScreenOptions],
  WebViewFrame: () => [WebViewFrame, webViewFrameNavigationOptions],
  // Neither this entry nor single in signed-in.tsx has options for the text screen, so it keeps
  // the stack's own.
  TextScreen: () => [TextScreen],

  LoginOptions: () => [auth.LoginOptionsScreen, auth.loginOptionsNavigationOptions],
  PhoneRegistration: () => [auth.PhoneRegistration, auth.phoneRegistrationNavigationOptions],
  EmailOTPRegistration: () => [auth.EmailOTPRegistration, auth.emailOTPRegistrationNavigationOptions],
  VerificationCode: () => [auth.VerificationCode, auth.verificationCodeNavigationOptions],
  VerificationCodeEmailOTP: () => [
    auth.VerificationCodeEmailOTP,
    auth.verificationCodeEmailOTPNavigationOptions,
  ],
  Login: () => [auth.LoginScreen, auth.loginNavigationOptions],
  // SignUp and SignUpScreen open the same component with the same options. The navigator still
  // treats them as two routes, so navigating to one does not find an open screen of the other.
  SignUp: () => [auth.SignUpScreen, auth.signUpNavigationOptions],
  SignUpScreen: () => [auth.SignUpScreen, auth.signUpNavigationOptions],
  SignUpEmailVerification: () => [
    auth.SignUpEmailVerification,
    auth.signUpEmailVerificationNavigationOptions,
  ],
  SocialLogin: () => [auth.SocialLogin, auth.socialLoginNavigationOptions],
  Debug: () => [auth.Debug, auth.debugNavigationOptions],

  PermissionManagement: () => [
    onboarding.PermissionManagement,
    onboarding.permissionManagementNavigationOptions,
  ],
  Tutorial: () => [Tutorial, tutorialNavigationOptions],
  // Without options here, signed-in.tsx gives it held, which hides the header and turns off the
  // swipe back. Options added here would bring the gesture back unless they set gestureEnabled to
  // false as well.
  TermsAcceptance: () => [onboarding.TermsAcceptanceScreen],
  FirstAndLastName: () => [onboarding.FirstAndLastName, onboarding.firstAndLastNameNavigationOptions],
  Birthday: () => [onboarding.Birthday, onboarding.birthdayNavigationOptions],
  Country: () => [onboarding.Country, onboarding.countryNavigationOptions],
  CityStreetPostcode: () => [onboarding.CityStreetPostcode, onboarding.cityStreetPostcodeNavigationOptions],
  Email: () => [onboarding.Email, onboarding.emailNavigationOptions],
  Phone: () => [onboarding.Phone, onboarding.phoneNavigationOptions],
  OnboardingStepSelection: () => [
    onboarding.OnboardingStepSelection,
    onboarding.onboardingStepSelectionNavigationOptions,
  ],
  OnboardingExternalStep: () => [
    onboarding.OnboardingExternalStep,
    onboarding.onboardingExternalStepNavigationOptions,
  ],
  // The component is listed as hidden in signed-in.tsx, so the outer stack draws no header above
  // whatever it shows.
  CustomExternalVerificationNavigator: () => [CustomExternalVerificationNavigator],
  // With headerShown false from single, RouteStack also passes PageLight undefined in place of
  // 'header'.
  IdVerificationNavigator: () => [IdVerificationNavigator],
  DrivingLicense: () => [DrivingLicense, drivingLicenseNavigationOptions],
  UploadPhoto: () => [UploadPhoto, uploadPhotoNavigationOptions],

  // The route Camera opens QRCamera from the vehicle code. The camera for a vehicle's condition
  // has a route of its own, VehicleConditionCameraScreen.
  Camera: () => [QRCamera, cameraNavigationOptions],
  SignUpAllPayment: () => [SignUpAllPayment, signUpAllPaymentNavigationOptions],
  SignUpFee: () => [SignUpFee, signUpFeeNavigationOptions],
  SignUpPromotion: () => [SignUpPromotion, signUpPromotionNavigationOptions],
  SignUpProcessed: () => [SignUpProcessed, signUpProcessedNavigationOptions],
  // This Payment is the screen in #/wallet/screen, while the payment folder supplies its
  // neighbours such as BalanceHistory and Invoices.
  Payment: () => [Payment, paymentNavigationOptions],
  BalanceHistory: () => [BalanceHistory, balanceHistoryNavigationOptions],
  Invoices: () => [Invoices, invoicesScreenOptions],
  // Component and options come from two modules here, promotions/screen and promotions/headers, so
  // moving or replacing the screen means looking at both imports.
  Promotions: () => [PromotionsComponent, promotions.promotionsNavigationOptions],
  Referral: () => [ReferralComponent, promotions.referralNavigationOptions],
  // Three routes have names that are close: AllPayments opens AllPayment, SignUpAllPayment opens
  // the choice within onboarding, and AllRecurringPayments opens the component from
  // payment-method-list. Mixing them up still compiles, since Screen accepts a component with
  // other props.
  AllPayments: () => [AllPayment, headers.allPaymentsNavigationOptions],
  Ideal: () => [Ideal, headers.idealNavigationOptions],
  IdealWebView: () => [pages.IdealWebView, pages.idealWebViewNavigationOptions],
  PaymentWebView: () => [pages.PaymentWebView, pages.paymentWebViewNavigationOptions],
  Balance: () => [Balance, balanceNavigationOptions],
  Vouchers: () => [Vouchers, vouchersNavigationOptions],
  RidePasses: () => [RidePasses, ridePassesNavigationOptions],
  RidePassPlan: () => [RidePassPlan, ridePassPlanNavigationOptions],
  RidePassSummary: () => [RidePassSummary, ridePassSummaryNavigationOptions],
  Membership: () => [Membership, membershipNavigationOptions],
  Subscriptions: () => [SubscriptionsScreen, subscriptionsNavigationOptions],
  CreditCardDetails: () => [CreditCardDetails, creditCardDetailsNavigationOptions],
  Insurance: () => [Insurance, insuranceNavigationOptions],
  AddCreditCard: () => [AddCreditCard, addCreditCardNavigationOptions],

  // Both booking-request folders export a BookingRequestNavigator, so the legacy one is renamed at
  // its import. The two routes stand side by side, and single hides the header of each.
  BookingRequestNavigator: () => [BookingRequestNavigator],
  BookingRequestNavigatorLegacy: () => [LegacyRequestNavigator],
  StationDetails: () => [StationDetailsScreen],

  // This route gets its hidden header from single, whereas ChooseBookingType and the four routes
  // after it bring options of their own.
  BookingStack: () => [dialog.BookingStack],
  // Its header is set in signed-in.tsx as a function, since the back button needs the navigation
  // prop to call goBack. In a stack without that line the route has only the common options.
  ReturnStationSelectionScreen: () => [dialog.ReturnStationSelectionScreen],
  ChooseBookingType: () => [dialog.ChooseBookingType, dialog.chooseBookingTypeNavigationOptions],
  ChooseVehicleType: () => [dialog.ChooseVehicleType, dialog.chooseVehicleTypeNavigationOptions],
  VehicleFeatures: () => [dialog.VehicleFeatures, dialog.vehicleFeaturesNavigationOptions],
  AddAdditions: () => [dialog.AddAdditions, dialog.addAdditionsNavigationOptions],
  InfoSection: () => [dialog.InfoSection, dialog.infoSectionNavigationOptions],

  Business: () => [business.Business, business.businessNavigationOptions],
  BusinessProfile: () => [business.BusinessProfile, business.businessProfileNavigationOptions],
  BusinessPayment: () => [business.BusinessPayment, business.businessPaymentNavigationOptions],
  BusinessTravelReports: () => [
    business.BusinessTravelReports,
    business.businessTravelReportsNavigationOptions,
  ],
  BusinessCode: () => [business.BusinessCode, business.businessCodeNavigationOptions],
  BusinessManagement: () => [business.BusinessManagement, business.businessManagementNavigationOptions],

  EditProfile: () => [EditProfile, editProfileNavigationOptions],
  FAQ: () => [help.FAQ, help.FAQNavigationOptions],
  Feedback: () => [help.Feedback, help.feedbackNavigationOptions],
  DeleteAccount: () => [DeleteAccount, deleteAccountNavigationOptions],
  MembershipCardNavigator: () => [MembershipCardNavigator],
  ProfileEditField: () => [ProfileEditField, profileEditFieldNavigationOptions],

  Bookings: () => [trips.Bookings, trips.bookingsNavigationOptions],
  // Points at the wrapper above, not at filters.BookingFilters, which takes OlderCalendar. The
  // navigator passes no such prop, and the open prop type would let the mistake compile.
  BookingFilters: () => [BookingFilters],
  BookingCities: () => [filters.BookingCitiesScreen],
  BookingCityStations: () => [filters.BookingCityStationsScreen],
  BookingDeposit: () => [pickUp.BookingDeposit, pickUp.bookingDepositNavigationOptions],
  BookingUnplugCharger: () => [pickUp.BookingUnplugCharger, pickUp.bookingUnplugChargerNavigationOptions],
  FaceTouchId: () => [pickUp.FaceTouchId, pickUp.faceTouchIdNavigationOptions],
  // The route's name differs from the component's: RideDetails opens trips.BookingDetails. A
  // search for the component's name does not find the places that navigate here.
  RideDetails: () => [trips.BookingDetails, trips.bookingDetailsNavigationOptions],

  // With modal from single, the rules slide up from the bottom and have no header.
  GroupRideRules: () => [GroupLeaderScreen],
  TakePhoto: () => [TakePhoto, takePhotoNavigationOptions],
  Summary: () => [Summary, summaryNavigationOptions],
  // Comes from onboarding/requirements though it stands among the ride's routes. The grouping has
  // no effect, as RouteStack looks routes up by name and takes their order from its routes prop.
  Status: () => [StatusScreen, statusScreenNavigationOptions],

  // The modal options in signed-in.tsx reach this route only as long as it has none here. Options
  // of its own would replace that object and not add to it: { title: 'x' } alone would lose the
  // modal presentation and the slide, and would show the header, since common sets headerShown to
  // true.
  ChooseRentalPricing: () => [ChooseRentalPricingScreen],
  PricingDetailsNewVehicleSheet: () => [PricingDetailsNewVehicleSheetScreen],
  // An ordinary route with its own options, unlike PricingDetailsNewVehicleSheet above, which has
  // another component and is shown as a modal.
  PricingDetails: () => [PricingDetails, headers.pricingDetailsNavigationOptions],
  PricingSelection: () => [PricingSelection, headers.pricingSelectionNavigationOptions],
  RentalPaymentMethod: () => [RentalPaymentMethodScreen],
  // Unlike RentalPaymentMethod, this route is hidden and not modal in single, so it keeps the
  // fade_from_bottom animation of the signed-in stack.
  AddNewPayment: () => [AddNewPaymentScreen],
  AllRecurringPayments: () => [AllRecurringPayments, headers.allRecurringPaymentsNavigationOptions],
  ParkingReportScreen: () => [ParkingReportScreen, parkingReportScreenNavigationOptions],
  BookingChargingProcess: () => [
    charging.BookingChargingProcess,
    charging.bookingChargingProcessNavigationOptions,
  ],
  BookingChargingScreens: () => [
    charging.BookingChargingScreens,
    charging.bookingChargingScreensNavigationOptions,
  ],
  VehicleConditionCaptureScreen: () => [
    condition.VehicleConditionCaptureScreen,
    condition.vehicleConditionCaptureNavigationOptions,
  ],
  VehicleConditionCameraScreen: () => [
    condition.VehicleConditionCameraScreen,
    condition.vehicleConditionCameraNavigationOptions,
  ],
  // The damage routes are neighbours in the stack and not screens of a navigator within one route.
  // Each therefore has a header of its own, and going back leaves one of them at a time.
  DamageReport: () => [damage.DamageReport, damage.damageReportNavigationOptions],
  DamageDescription: () => [damage.DamageDescription, damage.damageDescriptionNavigationOptions],
  DamageTakePhoto: () => [damage.DamageTakePhoto, damage.damageTakePhotoNavigationOptions],
};
