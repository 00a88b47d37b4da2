import type { ImageName } from '#/design/images';
import { APAYA, BANCONTACT, IDEAL, SOFORT } from '#/foundation/constants';
import type { TextKey } from '#/foundation/translations';

/** Ways of paying that end on a page of the rider's bank or wallet. */
export const PUSH_METHODS = [
  { method: SOFORT, setting: 'sofort', logo: 'sofortIcon', label: 'Payment.sofort' },
  { method: IDEAL, setting: 'ideal', logo: 'idealIcon', label: 'Payment.ideal' },
  { method: BANCONTACT, setting: 'bancontact', logo: 'bancontactIcon', label: 'Payment.bancontact' },
  { method: APAYA, setting: 'apaya', logo: 'apayaIcon', label: 'Payment.apaya' },
] as const satisfies { method: string; setting: string; logo: ImageName; label: TextKey }[];
