/** Codes for what can stand between a rider and a ride, as the backend names them, by subject. */
const codes = <Code extends string>(...names: Code[]) =>
  Object.fromEntries(names.map((name) => [name, name])) as { [name in Code]: name };

/**
 * `codes` makes each name a key with itself as the value, so `GeneralRentalRequirements.RIDE_PASS`
 * is `'RIDE_PASS'` and a misspelt key fails to compile. The strings are the backend's own, so
 * renaming one here would stop it from matching.
 */
export const GeneralRentalRequirements = codes(
  'USER_HAVE_ENOUGH_BALANCE',
  'USER_HAS_NO_UNPAID_INVOICES',
  'RIDE_PASS',
  'TERMS_ACCEPTED_LATEST',
  'TERMS_ACCEPTED',
  'USER_IS_NOT_LOCKED',
  'SIGNUP_FEE_PUSH',
  'SIGNUP_FEE_SOURCE',
  'UNKNOWN',
  'CONFIGURATION_ISSUE',
  'RENTAL_AUTHORITY',
  'CUSTOM_EXTERNAL_VERIFICATION',
  'VEHICLE_IN_STATION_AREA',
  'PREVIOUS_RENTALS',
);

/**
 * Typed as plain strings, so that `includes` accepts whatever code the backend sends; the narrower
 * type of the two members would reject a string at compile time.
 */
export const TERMS_REQUIREMENT_CODES: string[] = [
  GeneralRentalRequirements.TERMS_ACCEPTED_LATEST,
  GeneralRentalRequirements.TERMS_ACCEPTED,
];

/** @public */
export const UserProfileRentalRequirements = codes(
  'SIGNUP',
  'EMAIL',
  'PHONE',
  'FIRST_NAME',
  'LAST_NAME',
  'BIRTHDATE',
  'STREET',
  'POSTCODE',
  'CITY',
  'COUNTRY',
  'MINIMUM_AGE',
  'MAXIMUM_AGE',
);

/** @public */
export const PaymentRentalRequirements = codes(
  'PAYMENT_SOURCE',
  'PAYMENT_ANY',
  'PAYMENT_PUSH',
  'POSITIVE_CREDIT',
  'DISALLOW_CREDIT_CARD',
  'DISALLOW_WALLET',
);

/** @public */
export const DrivingLicenseRentalRequirements = codes(
  'LICENSE',
  'MANUAL',
  'USER_REQUIRED_DRIVING_LICENCE_TYPE_PRESENT',
  'INSUFFICIENT_B_CATEGORY_DURATION',
  'ID_DOCUMENT',
);
