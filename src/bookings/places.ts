import { WESTERN_DIGITS } from '#/foundation/places/geometry';
import type { ContactInfo } from '#/foundation/records';

/** The address in one line, "Main street 1, Graz, 8010", without what the operator hasn't entered. */
export const getBranchAddress = ({ address }: Pick<ContactInfo, 'address'>) =>
  [address?.street, address?.city, address?.postcode].filter((part) => part?.trim()).join(', ');

const SHORT_NAMES: Record<string, string> = { kilometer: 'km', meter: 'm', mile: 'mi' };

/** A distance in the rider's language, such as "1.3 km". */
export function formatDistance(value: number, unit: string, locale: string) {
  const plain = new Intl.NumberFormat(locale, { maximumFractionDigits: 1, ...WESTERN_DIGITS });
  const withUnit = new Intl.NumberFormat(locale, {
    maximumFractionDigits: 1,
    ...WESTERN_DIGITS,
    style: 'unit',
    unit,
    unitDisplay: 'short',
  });
  // Apple's phones turn kilometres into miles where people count in miles.
  const isConverted = !withUnit.format(8).includes(plain.format(8));
  return isConverted ? `${plain.format(value)} ${SHORT_NAMES[unit] ?? unit}` : withUnit.format(value);
}
