import type { TenantSettings } from '#/backend/settings/tenant-settings';
import type { ImageName } from '#/design/images';
import { APAYA, APPLE_PAY_CARDS, BANCONTACT, GENERIC_PUSH, IDEAL, SOFORT } from '#/foundation/constants';
import type { PaymentSource } from '#/foundation/records';
import type { TextKey } from '#/foundation/texts/translations';

interface PushMethod {
  method: string;
  /** The method's switch among the operator's "payment.methods". */
  setting: 'sofort' | 'ideal' | 'bancontact' | 'apaya' | 'generic_push';
  logo: ImageName;
  label: TextKey;
}

/** Ways of paying that end on a page of the rider's bank or wallet. */
export const PUSH_METHODS = [
  { method: SOFORT, setting: 'sofort', logo: 'sofortIcon', label: 'Payment.sofort' },
  { method: IDEAL, setting: 'ideal', logo: 'idealIcon', label: 'Payment.ideal' },
  { method: BANCONTACT, setting: 'bancontact', logo: 'bancontactIcon', label: 'Payment.bancontact' },
  { method: APAYA, setting: 'apaya', logo: 'apayaIcon', label: 'Payment.apaya' },
] as const satisfies PushMethod[];

/** Packages can be paid in one more way, with a logo that the operator may set. */
const [sofort, ideal, ...others] = PUSH_METHODS;
export const PACKAGE_PUSH_METHODS: PushMethod[] = [
  ideal,
  sofort,
  ...others,
  { method: GENERIC_PUSH, setting: 'generic_push', logo: 'logoShort', label: 'Payment.generic' },
];

type Methods = TenantSettings['payment.methods'];

/** Whether a page of a bank can pay packages and ride passes. The route "AllPayments" then offers it. */
export const takesPushPayments = (methods: Methods) =>
  PACKAGE_PUSH_METHODS.some(({ setting }) => methods[setting]);

/** Whether the card belongs to Apple Pay. The operator can't charge it: only Apple's own sheet can. */
export const isApplePayCard = (card?: PaymentSource) => String(card?.brand) in APPLE_PAY_CARDS;
