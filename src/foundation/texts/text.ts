import { operatorStrings, type TextKey } from './translations';

/** Cuts a text to at most `max` characters and marks the cut by three dots. */
export const limitTextLength = <Text extends string | null | undefined>(text: Text, max: number) =>
  typeof text === 'string' && text.length > max ? `${text.slice(0, Math.max(0, max - 3))}...` : text;

/** The part of an address before its first comma. */
export const getAddressStreet = (address: unknown) =>
  typeof address === 'string' ? address.split(',')[0] : '';

export const capitalize = (text: string) => text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();
/** @public */
export const capitalizeFirstLowerRest = capitalize;

/** Turns "primaryColor" into "PRIMARY_COLOR". */
export const camelToSnake = (key: string) => key.replace(/(\w)([A-Z])/g, '$1_$2').toUpperCase();

export const checkIsStringValid = (value: unknown): value is string =>
  typeof value === 'string' && value.length > 0;

/** Whether there is a text for the key. */
export const checkIsValidDescriptionKey = (key: unknown): key is TextKey =>
  checkIsStringValid(key) && operatorStrings(key) !== key;

/**
 * The text of a key that ends in a word of the backend, such as a state. Backends learn new words before the app does:
 * for those, other words are needed, or riders read the key.
 */
export const textOr = <Otherwise>(key: string, otherwise: Otherwise) =>
  checkIsValidDescriptionKey(key) ? operatorStrings(key) : otherwise;

/** Turns the digits of Arabic and Persian keyboards into Western ones. */
export const plainDigits = (text: string) =>
  text.replace(/[٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) & 0xf));
