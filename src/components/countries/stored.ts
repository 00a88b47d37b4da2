import { countryName, getCountryPickerTranslation, listCountries } from './names';

/** Riders' countries are stored by their English names. */
export const getEnglishCountryName = (cca2: string) => countryName(cca2, 'common');

/**
 * A stored country as the rider reads it. One that no list knows stays as it is, and has no flag.
 */
export function resolveCountryDisplay(name: string) {
  const cca2 = listCountries('common').find((country) => country.name === name)?.cca2 ?? '';
  return { cca2, displayCountry: countryName(cca2, getCountryPickerTranslation()) ?? name };
}
