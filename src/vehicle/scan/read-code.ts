import { isValidUrl } from '#/foundation/urls';

/**
 * The vehicle's code on a sticker, which holds the code itself, or an address that ends with it. Settings give the
 * digits as text at times.
 */
export const readCode = (text: string, digits: number | string) =>
  isValidUrl(text) ? text.slice(-(Number(digits) || text.length)) : text;
