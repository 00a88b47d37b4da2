import getSymbolFromCurrency from 'currency-symbol-map';
import { getState } from '../store';
import { isRtlSet } from './layout-direction';
import { strings, type TextKey } from './translations';

/** The currency as it stands before an amount: "€", or "CHF " where the operator wants codes. @public */
export function getCurrency(code?: string | null): string {
  const { showCode, sign } = getState().auth.settings.currency ?? {};
  if (code && showCode) return `${code} `;
  return (code && getSymbolFromCurrency(code)) || sign || strings('Currency');
}

/** Currencies that don't have two decimals. */
const DECIMALS: Record<string, string> = {
  0: 'BIF CLP DJF GNF ISK JPY KMF KRW PYG RWF UGX UYI VND VUV XAF XOF XPF',
  3: 'BHD IQD JOD KWD LYD OMR TND',
};

/** How many decimals an amount of this currency has when it is written in full. */
function decimalsOf(code?: string | null) {
  const found = Object.keys(DECIMALS).find((count) => code && DECIMALS[count]?.includes(code.toUpperCase()));
  return Number(found ?? 2);
}

/**
 * The number of a price, as it stands in any text: with all decimals of its currency, "12.50" and "1200" for yen.
 * A short one drops them where they say nothing, "12", and a rate keeps those that are smaller than any coin, "0.125".
 */
export function writeAmount(price: number, code?: string | null, isShort = false) {
  const decimals = decimalsOf(code);
  if (!isShort) return price.toFixed(decimals);
  // Sums of prices have digits behind the sixth that nobody charges.
  const exact = Number(price.toFixed(6));
  if (Number.isInteger(exact)) return String(exact);
  const fraction = String(exact).split('.')[1] ?? '';
  return exact.toFixed(Math.max(decimals, fraction.length));
}

/** Keeps the sign before its amount where the text around them runs from right to left. */
const LEFT_TO_RIGHT_MARK = '\u200e';

/** A price with its currency, where the operator wants it; empty without a price, and 0 is one. With decimals, in full. */
export function getPriceWithCurrency(
  price?: number | null,
  code?: string | null,
  decimals = 0,
  sign = '',
): string {
  if (!price && price !== 0) return '';
  const text = strings('PriceCurrencyFormat', {
    currency: getCurrency(code),
    price: writeAmount(Math.abs(price), code, decimals === 0),
  });
  const before = price < 0 ? '-' : sign;
  return `${before && isRtlSet() ? LEFT_TO_RIGHT_MARK : ''}${before}${text.trim()}`;
}

/** What has been charged or granted, with its currency. Whole amounts go without decimals. */
export const getFixedPrice = (value?: number | null, code?: string | null, positiveValuePrefix = '') =>
  getPriceWithCurrency(value, code, Number.isInteger(value) ? 0 : 2, positiveValuePrefix);

/**
 * A text with amounts in it, such as "{{price}}{{currency}}/min". The sign stands beside each of them as in all other
 * prices, whichever order the text itself has. An operator's text may leave it out.
 */
export function stringsWithPrices(
  key: TextKey,
  code: string | null | undefined,
  prices: Record<string, number | null | undefined>,
  others?: Record<string, unknown>,
  decimals = 0,
) {
  const amounts = Object.values(prices);
  const marks = Object.keys(prices).map((name, index) => [name, `<amount ${index}>`]);
  return strings(key, { ...others, ...Object.fromEntries(marks), currency: '<currency>' })
    .replace(/(<currency>\s*)?<amount (\d)>(\s*<currency>)?/g, (_, before, index, after) => {
      const price = amounts[index];
      if (before || after) return getPriceWithCurrency(price, code, decimals);
      return price == null ? '' : writeAmount(price, code, decimals === 0);
    })
    .replace('<currency>', getCurrency(code).trim());
}

/** A fraction in percent, without the digits that floating-point numbers add: 0.145 times 100 is less than 14.5. */
export const percentOf = (fraction: number) => Number((fraction * 100).toFixed(2));

/** Writes a number with so many digits after the point. Nothing, 0 and the empty text come back unchanged. @public */
export const convertValueToDecimalNumber = <Value>(value: Value, digits: number) =>
  value ? Number.parseFloat(String(value)).toFixed(digits) : value;

/** The discount in percent: "25" for a quarter off; null when a price is missing. */
export const getDiscountPercentage = (oldPrice: number, newPrice: number) =>
  oldPrice > 0 && newPrice > 0 ? String(Math.round((1 - newPrice / oldPrice) * 100)) : null;
