import { APPLE_PAY_CARDS, APPLEPAY, DEFAULT, GOOGLEPAY, PAYPAL, SEPA } from '../constants';
import type { Balance, PaymentSource } from '../records';
import { strings, type TextKey } from './translations';

type Source = Partial<PaymentSource> | null | undefined;

export const hasLast4 = (source: Source) => Boolean(source?.last4);

/** Text that tells payment sources apart: "**** 4242", or the owner of one without a number. */
export const getCardLabel = (source: Source) =>
  hasLast4(source) ? `**** ${source?.last4}` : (source?.owner ?? '');

const TYPE_TEXTS = new Map<string, TextKey>([
  [PAYPAL, 'Payment.payPal'],
  [APPLEPAY, 'Payment.applePay'],
  [GOOGLEPAY, 'Payment.googlePay'],
  [SEPA, 'Payment.sepa'],
]);

/** Name of a payment source's type; empty for plain cards, whose brand says enough. */
export function getPaymentTypeLabel(source: Source) {
  const heldInApplePay = Object.hasOwn(APPLE_PAY_CARDS, source?.brand ?? '');
  const key = TYPE_TEXTS.get(heldInApplePay ? APPLEPAY : (source?.type ?? ''));
  return key ? strings(key) : '';
}

const BRANDS = new Map([
  ['visa', 'Visa'],
  ['mc', 'Mastercard'],
  ['amex', 'Amex'],
]);

/** What riders call a payment source: "Mastercard", where the provider says "mc". */
export function getBrandLabel({ type, brand = '' }: Pick<PaymentSource, 'type' | 'brand'>) {
  if (type === PAYPAL) return 'PayPal';
  if (type === SEPA) return 'SEPA';
  return BRANDS.get(brand) ?? brand;
}

export const isCreditCardNameValid = (name: string) => !/^[ -]|\s{2}|-\s/.test(name);

export const getDefaultBalance = (balances?: Balance[] | null) =>
  balances?.length
    ? (balances.find(({ defaultBalance }) => defaultBalance) ?? balances.find(({ name }) => name === DEFAULT))
    : null;
