import { now } from '#/foundation/dates/clock';
import { plainDigits } from '#/foundation/texts/text';

const digitsOf = (text: string) => plainDigits(text).replace(/\D/g, '');

export const isAmex = (number: string) => /^3[47]\d*$/.test(number.replace(/\s/g, ''));

/** The number as it stands on the card: Amex groups its digits in its own way. */
export function formatCardNumber(text: string) {
  const digits = digitsOf(text);
  const groups = isAmex(digits)
    ? /^(\d{1,4})(\d{1,6})?(\d{1,5})?/
    : /^(\d{1,4})(\d{1,4})?(\d{1,4})?(\d{1,7})?/;
  return groups.exec(digits)?.slice(1).filter(Boolean).join(' ') ?? '';
}

/** Checks the last digit, which follows from the others. That finds nearly every slip. */
export function isCardNumberValid(number: string) {
  const digits = digitsOf(number);
  const sum = [...digits].reverse().reduce((total, digit, index) => {
    const value = Number(digit) * (index % 2 ? 2 : 1);
    return total + (value > 9 ? value - 9 : value);
  }, 0);
  return (isAmex(digits) ? digits.length === 15 : digits.length >= 13) && sum % 10 === 0;
}

/** The expiry date as it is typed. "7" becomes "07": no month begins so. */
export function formatExpiry(text: string) {
  const typed = digitsOf(text);
  const digits = (/^[2-9]/.test(typed) ? `0${typed}` : typed).slice(0, 4);
  return digits.length > 2 ? `${digits.slice(0, 2)}/${digits.slice(2)}` : digits;
}

/** The card still serves on the last day of its month. */
export function isExpiryValid(expiry: string) {
  const [, month, year] = /^(0[1-9]|1[0-2])\/(\d\d)$/.exec(expiry) ?? [];
  return Boolean(month) && new Date(2000 + Number(year), Number(month)).getTime() > now();
}

const SHORTEST_NAME = 3;

/** Whether the name has enough letters. Operators can ask for more, by a number or a text that begins with one. */
export function isHolderLongEnough(name: string, wanted?: number | string) {
  const least = Math.max(SHORTEST_NAME, Number.parseInt(String(wanted), 10) || 0);
  return name.replace(/\s/g, '').length >= least;
}

export const formatCode = (text: string, amex: boolean) => digitsOf(text).slice(0, codeLength(amex));
export const codeLength = (amex: boolean) => (amex ? 4 : 3);
