/** Codes for what can stand between a rider and a ride, as the backend names them, by subject. */
const codes = <Code extends string>(...names: Code[]) =>
  Object.fromEntries(names.map((name) => [name, name])) as { [name in Code]: name };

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

export const TERMS_REQUIREMENT_CODES: string[] = [
  GeneralRentalRequirements.TERMS_ACCEPTED_LATEST,
  GeneralRentalRequirements.TERMS_ACCEPTED,
];
