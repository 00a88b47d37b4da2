import { countryName, getCountryPickerTranslation, listCountries } from './names';

/** Riders' countries are stored by their English names. */
export const getEnglishCountryName = (cca2: string) => countryName(cca2, 'common');

export const getLocalizedCountryName = (cca2: string) => countryName(cca2, getCountryPickerTranslation());

export const getCca2ForCountryName = (name: string) =>
  listCountries('common').find((country) => country.name === name)?.cca2;

/** Where the list of countries opens for riders without a country that it knows. */
const FIRST_SHOWN = 'GB';

/** A stored country as the rider reads it; one that no list knows stays as it is. */
export function resolveCountryDisplay(name: string) {
  const cca2 = getCca2ForCountryName(name);
  return {
    cca2: cca2 ?? FIRST_SHOWN,
    displayCountry: (cca2 && getLocalizedCountryName(cca2)) || name,
  };
}
