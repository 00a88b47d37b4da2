import metadata from 'libphonenumber-js/metadata.min';
import {
  AsYouType,
  type CountryCode,
  getCountryCallingCode,
  isSupportedCountry,
} from 'libphonenumber-js/min';

export interface TypedNumber {
  country: CountryCode;
  /** The number without the country's calling code. */
  text: string;
}

/** Reads a country from the settings, which write it in small letters and may name one that doesn't exist. */
export function readCountry(code: string): CountryCode {
  const country = code.toUpperCase();
  return isSupportedCountry(country) ? country : 'AT';
}

/** The country to which most numbers with a calling code belong, where several share it. */
const mainCountry = (callingCode: string) =>
  (metadata.country_calling_codes as Record<string, CountryCode[]>)[callingCode]?.[0];

/**
 * Reads what the rider typed. A number with its calling code, such as one from the phone's memory, changes
 * the country.
 */
export function readTyped(text: string, country: CountryCode): TypedNumber {
  const typed = new AsYouType(country);
  typed.input(text);
  const callingCode = typed.getCallingCode();
  if (!callingCode) return { country, text };
  const isShared = callingCode === getCountryCallingCode(country);
  return {
    country: typed.getCountry() ?? (isShared ? country : (mainCountry(callingCode) ?? country)),
    text: (typed.getNumberValue() ?? '').slice(callingCode.length + 1),
  };
}

/** The whole number: "+436641234567" for "0664 1234567" in Austria; an empty text for no number. */
export function toNumber({ country, text }: TypedNumber): string {
  const typed = new AsYouType(country);
  typed.input(text);
  return typed.getNumberValue() ?? '';
}
