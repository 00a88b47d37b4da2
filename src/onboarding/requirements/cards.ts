import type { IconName } from '#/design';
import type { RouteName } from '#/foundation/navigation';
import type { RentalRequirement } from '#/foundation/records';
import { type KeysUnder, strings } from '#/foundation/texts/translations';

interface Topic {
  title: string;
  icon?: IconName;
  /** The screen on which the rider can settle the matter. */
  screen?: RouteName;
  navigationLabel?: string;
  isAge?: boolean;
}
/** What is missing in one matter. The card has no title where this app doesn't know the matter. */
export type RequirementCard = Partial<Topic> & { key: number; messages: string[] };

type StatusText = KeysUnder<'Status'>;
const text = (key: StatusText) => strings(`Status.${key}`);

const profile = ['SIGNUP', 'EMAIL', 'PHONE', 'FIRST_NAME', 'LAST_NAME', 'BIRTHDATE'].concat([
  'STREET',
  'POSTCODE',
  'CITY',
  'COUNTRY',
]);
const licence = ['LICENSE', 'USER_REQUIRED_DRIVING_LICENCE_TYPE_PRESENT', 'INSUFFICIENT_B_CATEGORY_DURATION'];

const topicsOf = (isLicenceRejected: boolean): [codes: string[], topic: Topic][] => {
  const told = (title: StatusText) => ({ title: text(title) });
  const led = (group: string, icon: IconName, screen: RouteName) => ({
    title: text(`${group}.title` as StatusText),
    icon,
    screen,
    navigationLabel: text(`${group}.navigationLabel` as StatusText),
  });
  return [
    [profile, led('userProfileRequirements', 'User', 'EditProfile')],
    [['PAYMENT_SOURCE', 'PAYMENT_ANY', 'PAYMENT_PUSH'], led('paymentRequirements', 'Wallet', 'Payment')],
    [
      licence,
      // A rider whose licence was turned down has to talk to the operator first.
      isLicenceRejected
        ? told('drivingRequirements.title')
        : led('drivingRequirements', 'DrivingLicense', 'DrivingLicense'),
    ],
    [['MANUAL'], told('manualVerificationRequirement.title')],
    [['MINIMUM_AGE', 'MAXIMUM_AGE'], { ...told('ageRequirements.title'), isAge: true }],
    [['USER_HAVE_ENOUGH_BALANCE'], led('balanceRequirements', 'Wallet', 'Balance')],
    [['TERMS_ACCEPTED_LATEST', 'TERMS_ACCEPTED'], told('termsRequirements.title')],
    [['USER_IS_NOT_LOCKED'], told('userRequirements.title')],
    [['SIGNUP_FEE_PUSH', 'SIGNUP_FEE_SOURCE'], told('signUpFee.title')],
    [['USER_HAS_NO_UNPAID_INVOICES'], led('unpaidInvoicesRequirement', 'Wallet', 'Invoices')],
    [['RIDE_PASS'], led('ridePassRequirement', 'RidePass', 'RidePasses')],
    [['ID_DOCUMENT'], led('idVerification', 'DrivingLicense', 'IdVerificationNavigator')],
    [
      ['CUSTOM_EXTERNAL_VERIFICATION'],
      led('customExternalVerification', 'DrivingLicense', 'CustomExternalVerificationNavigator'),
    ],
    [['PREVIOUS_RENTALS'], told('minimumTrips.title')],
  ];
};

/** One card for each matter, in the order in which the backend first names it. */
export function buildRequirementCards(
  requirements: readonly Partial<RentalRequirement>[],
  isLicenceRejected: boolean,
): RequirementCard[] {
  const topics = topicsOf(isLicenceRejected);
  const cards: RequirementCard[] = [];
  for (const { rentalRequirement = '', message } of requirements) {
    const topic = topics.find(([codes]) => codes.includes(rentalRequirement))?.[1];
    const open = topic && cards.find(({ title }) => title === topic.title);
    const messages = message ? [message] : [];
    if (open) open.messages.push(...messages);
    else cards.push({ ...topic, key: cards.length, messages });
  }
  return cards;
}
