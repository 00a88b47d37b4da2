import type { RouteName } from './navigation';

/** Words that the app shares with the backend, with stored data and between its rooms. Each value is exact. */

// App modes, map overlays and map styles
export const FREE_FLOATING = 'FREE_FLOATING';
export const STATION_BASED = 'STATION_BASED';
/** The rider books at a point picked on the map inside a business area. */
export const CUSTOM_LOCATION = 'CUSTOM_LOCATION';

/** @public */
export const businessArea = 'businessArea';
/** @public */
export const mapOverlayWarning = 'mapOverlayWarning';
/** @public */
export const mapOverlayProhibited = 'mapOverlayProhibited';
/** @public */
export const mapOverlayDiscount = 'mapOverlayDiscount';
/** @public */
export const mapOverlaySurcharge = 'mapOverlaySurcharge';
/** @public */
export const prohibitedArea = 'prohibitedArea';
/** @public */
export const discountArea = 'discountArea';
/** @public */
export const restrictedArea = 'restrictedArea';
/** @public */
export const surchargeArea = 'surchargeArea';

export const MAP_STYLE_PREFIX = 'mapbox://styles/';
/** The map style in the route images of past rides, where the app puts its own in its place. */
export const MAP_DEFAULT_THEME = 'mapbox/streets-v10';
export const MAPBOX_THEME = `${MAP_STYLE_PREFIX}mapbox/streets-v12`;

// Pages of the legacy booking dialog
export const FIRST_SECTION = 'FIRST_SECTION';
export const FLEX_SECTION = 'FLEX_SECTION';
export const SECOND_SECTION_TYPE = 'SECOND_SECTION_TYPE';
export const FEATURES_SECTION = 'FEATURES_SECTION';
export const ADDITIONS_SECTION = 'ADDITIONS_SECTION';
export const INFO_SECTION = 'INFO_SECTION';

// Payment providers, methods and states
export const STRIPE = 'STRIPE';
export const APCOPAY = 'APCOPAY';
export const ADYEN = 'ADYEN';
export const CHECKOUT = 'CHECKOUT';
export const GENERIC_REDIRECT = 'GENERIC_REDIRECT';
export const SOFORT = 'SOFORT';
export const IDEAL = 'IDEAL';
export const BANCONTACT = 'BANCONTACT';
export const APAYA = 'APAYA';
export const GENERIC_PUSH = 'GENERIC';
/** @public */
export const CARD = 'card';
export const PAYPAL = 'PAYPAL';
export const APPLEPAY = 'APPLEPAY';
export const GOOGLEPAY = 'GOOGLEPAY';
export const SEPA = 'sepa';
export const VISA = 'Visa';
export const MASTER_CARD = 'mc';
export const AMEX = 'amex';
/** Brands of cards held in Apple Pay, with the names to show. */
export const APPLE_PAY_CARDS = {
  mc_applepay: 'Master Card',
  visa_applepay: 'Visa',
  amex_applepay: 'Amex',
} as const;
export const ASYNC = 'ASYNC';
/** @public */
export const CREDIT_CARD = 'CREDIT_CARD';
export const SOURCE_ADDED = 'SOURCE_ADDED';
export const PUSH_INITIATED = 'PUSH_INITIATED';
export const PUSH_COMPLETED = 'PUSH_COMPLETED';
/** @public */
export const NONE = 'NONE';
export const ADD_PAYMENT_ROUTE = 'addPayment';
export const BUY_PACKAGE_ROUTE = 'buyPackage';
/** Screens from which adding a payment source belongs to the wallet; from any other it belongs to the sign-up. */
export const WALLET_PAYMENT_ROUTES: RouteName[] = ['Payment', 'BusinessPayment'];
/** The status that asks for a 3-D Secure page when the body holds `redirectToUrl`. */
export const PAYMENT_3DS_REDIRECT_CODE = 200;
export const STRIPE_USE_STRIPE_SDK = 'use_stripe_sdk';
export const STRIPE_3DS_SECURE_REDIRECT = 'three_d_secure_redirect';
/** The rider's own balance, as a source that pays. */
export const DEFAULT = 'default';
export const BUSINESS = 'business';
export const PERSONAL_TYPE = 'PERSONAL';
export const BUSINESS_TYPE = 'BUSINESS';

// Rentals, bookings, branches and products
export const RENTAL_STATE = {
  CANCELLED: 'CANCELLED',
  ENDED: 'ENDED',
  ENDED_NO_MOVEMENT: 'ENDED_NO_MOVEMENT',
  EXPIRED: 'EXPIRED',
  RESERVATION: 'RESERVATION',
  ACTIVE: 'ACTIVE',
  START: 'START',
} as const;
export const ACTIVE = 'ACTIVE';
export const RESERVATION = 'RESERVATION';
export const DELIVERED = 'DELIVERED';
/** The rider holds a vehicle in each of these. */
export const ACTIVE_RENTAL_STATES: string[] = [ACTIVE, DELIVERED, RESERVATION];
export const STATION = 'STATION';
export const START_RENTAL = 'START_RENTAL';
export const END_RENTAL = 'END_RENTAL';
const BOTH_ENDS = ['START_PLUS_END_RENTAL', 'START_OR_END_RENTAL', 'START_AND_END_RENTAL'];
/** Area polygons that apply where a rental starts. @public */
export const START_RENTAL_ALL = [START_RENTAL, ...BOTH_ENDS];
/** Area polygons that apply where a rental ends; the map draws only these. */
export const END_RENTAL_ALL = [END_RENTAL, ...BOTH_ENDS];
/** @public */
export const RENTAL_OPERATION_COMMANDS = {
  END: 'END',
  PARK: 'PARK',
  DRIVE: 'DRIVE',
  DRIVING: 'DRIVING',
} as const;
/** @public */
export const MULTIPLE_RENTALS_FUNCTIONALITY_TYPE = { PARK_DRIVE: 'parking', CHECK_OUT: 'checkOut' } as const;
export const DISCOUNTED = 'DISCOUNTED';
export const REWARDED = 'REWARDED';
export const INSURANCE = 'INSURANCE';
/** @public */
export const HELMET = 'HELMET';
/** @public */
export const TWO_HELMETS = 'TWO_HELMETS';
export const REQUESTED = 'REQUESTED';
export const APPROVED = 'APPROVED';
export const REJECTED = 'REJECTED';
/** Spelling of "successful" in old data. The booking service itself sends "SUCCESSFUL". @public */
export const SUCCESSFULL = 'SUCCESSFULL';
export const DELETED_GROUP = 'deletedGroup';
export const BOOKING_CHARGING_PROCESS_STATES = { START: 'start', FINISH: 'finish' } as const;
/** @public */
export const BOOKING_SAME_LOCATION_LABEL = 'sameLocation';
export const BRANCH_STATES = {
  OPERATIONAL: 'OPERATIONAL',
  HIBERNATION: 'HIBERNATION',
  MAINTENANCE: 'MAINTENANCE',
} as const;
export const BRANCH_TYPES = {
  BOOKING_TIMESLOT: 'BOOKING_TIMESLOT',
  STATION_BASED: 'STATION_BASED',
  FREE_FLOATING: 'FREE_FLOATING',
  RENTAL: 'RENTAL',
} as const;
/** @public */
export const OPEN = 'OPEN';
/** @public */
export const CLOSED = 'CLOSED';
/** @public */
export const SUBSCRIPTION_ACTIVE = 'ACTIVE';
/** @public */
export const PACKAGE = 'PACKAGE';
export const RIDE_PASS = 'RIDE_PASS';
/** @public */
export const VOUCHER_TYPES = { PROMOTION: 'PROMOTION' } as const;
/** Where the check of a driving licence or of an identity stands. */
export const VERIFF_STATE = {
  PROCESSING: 'PROCESSING',
  REJECTED: 'REJECTED',
  RETRY: 'RETRY',
  VERIFIED: 'VERIFIED',
  UNVERIFIED: 'UNVERIFIED',
  VERIFIED_BUT_NEEDS_CHECK: 'VERIFIED_BUT_NEEDS_CHECK',
  REVIEW: 'REVIEW',
  EXPIRED_LICENSE: 'EXPIRED_LICENSE',
  PENDING_REVERIFICATION: 'PENDING_REVERIFICATION',
} as const;

// Error codes and statuses
/**
 * Refusals that have their own place in the app: neither an alert with the backend's message nor a report.
 */
export const ERRORS_TO_IGNORE = [
  '0001',
  'U601',
  'U602',
  'AUTH052.3',
  'AUTH108',
  'AUTH203',
  'AUTH225',
  'R240',
  'RR100.1',
  'RR100.4',
];
/** Refusals for which the rider gets no alert at all. */
export const IGNORED_ERROR_CODES = ['X001.33'];
export const STATUSES_TO_THROW_GENERAL_MESSAGE = [403, 429, 503];
export const RATE_LIMITED_ERROR_CODE = 'RATE_LIMITED';
export const AUTH_HEADER_MISSING_ERROR = 'JWT006';

// Keys in key-value storage
/** What the store knows of rider and map. */
export const STORED_STATE = 'persist:root';
/** Payments and changes of which nobody knows whether they have worked. */
export const STORED_OPEN = 'persist:open';
export const TENANT_BASIC_INFO = 'tenantBasicInfo';
export const ACTIVE_TENANT = 'activeTenant';
export const ACTIVE_TENANT_IS_PROD = 'activeTenantIsProd';
/** Until when the operator's texts are fresh. */
export const LOCALE_TS = 'LOCALE_TS';
/** Ids of tutorials that don't show again, joined by ", ". */
export const DONT_SHOW_AGAIN_PREFIX = 'DONT_SHOW_AGAIN_';
export const ASYNC_STORAGE = { RATE_APP: 'rating.didRateApp' } as const;

export const TUTORIAL_TYPES = {
  APP_START: 'APP_START',
  VEHICLE_SELECTION: 'VEHICLE_SELECTION',
  MODE_SWITCH: 'MODE_SWITCH',
  SIGNUP: 'SIGNUP',
  FIRST_RENTAL: 'FIRST_RENTAL',
  START_RENTAL: 'START_RENTAL',
  END_RENTAL: 'END_RENTAL',
  START_RESERVATION: 'START_RESERVATION',
  MENU: 'MENU',
  MENU_LINK: 'MENU_LINK',
} as const;

// Units, radar and routing
export const KILOMETERS = 'kilometers';
export const KILOMETERS_UNIT = 'K';
export const UNITS_SHORT = { KILOMETERS: 'km', MILES: 'mi' } as const;
/** Radius of a radar, in metres. */
export const RADAR_RADIUS = 1000;
export const MAXIMUM_RADAR_RADIUS = 1000;
export const PROFILE_FOOT_WALKING = 'foot';
export const PROFILE_DRIVING_CAR = 'car';

export const MONDAY = 'MONDAY';
export const TUESDAY = 'TUESDAY';
export const WEDNESDAY = 'WEDNESDAY';
export const THURSDAY = 'THURSDAY';
export const FRIDAY = 'FRIDAY';
export const SATURDAY = 'SATURDAY';
export const SUNDAY = 'SUNDAY';
export const BUSINESS_DAYS = [MONDAY, TUESDAY, WEDNESDAY, THURSDAY, FRIDAY];
export const DAYS = [...BUSINESS_DAYS, SATURDAY, SUNDAY];

export const RTL_LANGUAGES = ['ar', 'arc', 'dv', 'fa', 'ha', 'he', 'khw', 'ks', 'ku', 'ps', 'ur', 'yi'];

// How the operator names a vehicle on the screen
export const VEHICLE_CODE = 'CODE';
export const VEHICLE_NAME = 'NAME';
/** @public */
export const VEHICLE_LICENSE_PLATE = 'LICENSE_PLATE';
export const VEHICLE_TYPE = 'TYPE';
export const VEHICLE_NAME_AND_LICENSE_PLATE = 'NAME+LICENSE_PLATE';

// Sign-in, app state and layout
/** @public */
export const socialTypes = { GOOGLE: 'GOOGLE', FACEBOOK: 'FACEBOOK', APPLE: 'APPLE' } as const;
/** @public */
export const APPLE_LOGIN_MINIMUM_VERSION = 13;
export const APP_STATE_ACTIVE = 'active';
/** @public */
export const APP_STATE_INACTIVE = 'inactive';
export const CAMERA_ROUTE = 'Camera' as const;
/** The splash is a full-screen image, cropped to cover. */
export const SPLASH_BACKGROUND_IMAGE = 'SPLASH_BACKGROUND_IMAGE';
/** The splash is an image in the middle, shown whole. */
export const SPLASH_ANIMATION_BACKGROUND = 'SPLASH_ANIMATION_BACKGROUND';
/** The splash is the logo on a background colour. @public */
export const SPLASH_DEFAULT_BACKGROUND = 'SPLASH_DEFAULT_BACKGROUND';
export const KEYBOARD_TYPE_DEFAULT = 'default';
/** @public */
export const KEYBOARD_TYPES = [
  KEYBOARD_TYPE_DEFAULT,
  'number-pad',
  'decimal-pad',
  'numeric',
  'email-address',
  'phone-pad',
] as const;
/** @public */
export const BUTTON_SIZES = { LARGE: 'LARGE', MEDIUM: 'MEDIUM', SMALL: 'SMALL' } as const;
/** @public */
export const BUTTON_TYPES = {
  PRIMARY: 'PRIMARY',
  SECONDARY: 'SECONDARY',
  SUBTLE: 'SUBTLE',
  TEXT: 'TEXT',
} as const;
export const WALLET_CUSTOM_COLORS_KEYS = {
  MEMBERSHIP_ICON: 'MEMBERSHIP_ICON',
  ADD_FUNDS_BUTTON: 'ADD_FUNDS_BUTTON',
  BUSINESS_ICON: 'BUSINESS_ICON',
  BALANCE_VALUE: 'BALANCE_VALUE',
  BALANCE_INFO_SUBTEXT: 'BALANCE_INFO_SUBTEXT',
  ADD_CREDIT_CARD_ICON: 'ADD_CREDIT_CARD_ICON',
  CREDIT_CARD_DEFAULT_INDICATOR: 'CREDIT_CARD_DEFAULT_INDICATOR',
  BALANCE_HISTORY_ICON: 'BALANCE_HISTORY_ICON',
  INSURANCE_ICON: 'INSURANCE_ICON',
  ACTIVE_LABEL: 'ACTIVE_LABEL',
  VOUCHERS_ICON: 'VOUCHERS_ICON',
} as const;
export const PACKAGES_MEMBERSHIPS_SCREEN_CUSTOM_COLORS = {
  ACTIVE_PACKAGE_BORDER_AND_ICON: 'ACTIVE_PACKAGE_BORDER_AND_ICON',
  ACTIVE_MEMBERSHIP_BORDER_AND_ICON: 'ACTIVE_MEMBERSHIP_BORDER_AND_ICON',
  BULLET_POINT_ICON: 'BULLET_POINT_ICON',
  BUY_PACKAGE_BUTTON: 'BUY_PACKAGE_BUTTON',
  MOST_POPULAR_LABEL: 'MOST_POPULAR_LABEL',
  BALANCE_VALUE: 'BALANCE_VALUE',
  BECOME_A_MEMBER_BUTTON: 'BECOME_A_MEMBER_BUTTON',
} as const;

// Balance history
/** The newest entries come first. */
export const BALANCE_HISTORY_SORT_TYPE = 'createdAt,DESC';
export const BALANCE_HISTORY_ELEMENTS_PER_PAGE = 50;
export const BALANCE_HISTORY_TYPES = [
  'SIGNUP',
  'PACKAGE',
  'REFERRAL',
  'PROMOTION',
  'CREDIT',
  'RENTAL',
  'TOP_UP',
  'CORRECTION',
  'BOOKING_CANCELLATION',
  'BOOKING_EXPIRED',
  'INVALID',
];

/** Key of the time until which a payment outside the app may take, written when the rider leaves to pay. */
export const END_ASYNC_PAYMENT = 'endAsyncPayment';
