import getSymbolFromCurrency from 'currency-symbol-map';
import { getState } from '../store';
import { strings } from './translations';

/** The currency as it stands beside an amount: "€", or "CHF " where the operator wants codes. */
export function getCurrency(code?: string | null): string {
  if (code && getState().auth.settings.currency?.showCode) return `${code} `;
  return (code && getSymbolFromCurrency(code)) || strings('Currency');
}

/**
 * A price with its currency; empty without a price, and 0 is one. Without decimals the number stays as it is.
 */
export function getPriceWithCurrency(
  price?: number | null,
  code?: string | null,
  decimals = 0,
  sign = '',
): string {
  if (!price && price !== 0) return '';
  const amount = Math.abs(price);
  const text = strings('PriceCurrencyFormat', {
    currency: getCurrency(code),
    price: decimals > 0 ? amount.toFixed(decimals) : amount,
  });
  return `${price < 0 ? '-' : sign}${text}`;
}

/** The discount in percent: "25" for a quarter off; null when a price is missing. */
export const getDiscountPercentage = (oldPrice: number, newPrice: number) =>
  oldPrice > 0 && newPrice > 0 ? String(Math.round((1 - newPrice / oldPrice) * 100)) : null;
