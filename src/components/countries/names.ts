import { type CountryCode, getCountryCallingCode } from 'libphonenumber-js/min';
import { getLocaleActiveCode, i18n } from '#/foundation/texts/translations';
import names from '#assets/texts/countries.json';

export type { CountryCode };
export type CountryNames = keyof typeof names;

const namesFor: Record<string, CountryNames> = {
  cy: 'cym',
  de: 'deu',
  es: 'spa',
  fi: 'fin',
  fr: 'fra',
  he: 'isr',
  hr: 'hrv',
  it: 'ita',
  ja: 'jpn',
  nl: 'nld',
  pt: 'por',
  ru: 'rus',
  sk: 'svk',
  zh: 'zho',
};

/** Names of the countries in the rider's language; "common" is English. */
export function getCountryPickerTranslation(): CountryNames {
  const [language = ''] = (i18n.language || getLocaleActiveCode()).toLowerCase().split('-');
  return namesFor[language] ?? 'common';
}

export interface Country {
  cca2: CountryCode;
  name: string;
}

export const listCountries = (translation = getCountryPickerTranslation()): Country[] =>
  Object.entries(names[translation])
    .map(([cca2, name]) => ({ cca2: cca2 as CountryCode, name }))
    .sort((one, other) => one.name.localeCompare(other.name));

/** The beginning of the country's phone numbers, such as "+43". */
export const callingCodeOf = (cca2: CountryCode) => `+${getCountryCallingCode(cca2)}`;

/** Name of the country with this code, in capital letters; undefined when there is none. */
export const countryName = (cca2: string, translation = getCountryPickerTranslation()): string | undefined =>
  Object.hasOwn(names.common, cca2) ? names[translation][cca2 as CountryCode] : undefined;
