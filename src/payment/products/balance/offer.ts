import { getDurationInWords } from '#/foundation/dates';
import type { ProductPackage } from '#/foundation/records';
import {
  getDiscountPercentage,
  getPriceWithCurrency,
  percentOf,
  stringsWithPrices,
} from '#/foundation/texts/prices';
import { checkIsValidDescriptionKey } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';

/** What the rider pays. */
export const priceOf = ({ discounted, discountedPrice, price }: ProductPackage) =>
  discounted ? (discountedPrice ?? price) : price;

/** The discount in percent; 0 where nothing is off. */
export function discountOf({ discount, price, discounted, discountedPrice }: ProductPackage) {
  if (discount) return percentOf(discount);
  return discounted ? Number(getDiscountPercentage(price, discountedPrice ?? 0)) : 0;
}

/** Of the offers on show, the one in the middle begins as the rider's choice. */
export const firstChoice = (offers: ProductPackage[]) => (offers.length > 2 ? offers[1] : offers[0]);

export const buyLabel = (offer: ProductPackage) =>
  offer.monetary === false
    ? strings('Balance.buyPackageButtonLabelMinutes', { value: offer.value })
    : stringsWithPrices(
        'Balance.buyPackageButtonLabel',
        offer.currency,
        { value: offer.value, price: priceOf(offer) },
        {},
        2,
      );

/** What the offer gives: the amount stands out between the words around it. */
export function gainOf({ value, monetary, currency, discounted, discountedPrice }: ProductPackage) {
  if (!value) return null;
  const isMoney = monetary !== false;
  const unit = strings(isMoney ? (value === 1 ? 'Packages.credit' : 'Packages.credits') : 'Packages.minutes');
  const amount = isMoney ? getPriceWithCurrency(value, currency) : String(value);
  if (!discounted) return { before: strings('Packages.enjoyRidingFor'), amount, after: unit };
  const price = stringsWithPrices('Packages.forOnly', currency, { price: discountedPrice });
  return { before: strings('Packages.get'), amount, after: isMoney ? price : `${unit} ${price}` };
}

/** "Expires after 2 days". */
export function validityOf({ validityPeriod, validityTimeUnit }: ProductPackage) {
  if (!validityPeriod || !validityTimeUnit) return null;
  const key = `Unit.time.${validityTimeUnit.toLowerCase()}.${validityPeriod === 1 ? 'singular' : 'long'}`;
  // Weeks and months have no text of their own.
  const words = checkIsValidDescriptionKey(key)
    ? { validityPeriod, validityTimeUnit: strings(key) }
    : { validityPeriod: getDurationInWords(validityPeriod, validityTimeUnit), validityTimeUnit: '' };
  return strings('Packages.validityPeriod', words).trim();
}
