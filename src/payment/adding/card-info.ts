import type { AdyenCard, CheckoutCard } from '../actions';

type TypedCard = [
  number: string,
  expiry: [month: string, year: string],
  securityCode: string,
  holder: string,
];

const withoutBlanks = (number: string) => number.replace(/\s/g, '');

export const toAdyenCard = (...[number, [month, year], code, holderName]: TypedCard): AdyenCard => ({
  holderName,
  securityCode: code,
  cvv: code,
  number: withoutBlanks(number),
  expiryMonth: month,
  expiryYear: `20${year}`,
});

export const toCheckoutCard = (...[number, [month, year], cvv, name]: TypedCard): CheckoutCard => ({
  type: 'card',
  number: withoutBlanks(number),
  expiry_month: Number(month),
  expiry_year: Number(year),
  cvv,
  name,
});
