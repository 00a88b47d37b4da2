/*
 * Checks country names in the rider's language and the search through them by name or dialling
 * code.
 */
import { i18n } from '#/foundation/texts/translations';
import { countryName, getCountryPickerTranslation, listCountries } from './names';
import { findCountries } from './picker';

// The language is shared by all tests here, so each one must hand it back.
afterEach(() => i18n.changeLanguage('en-GB'));

test.each([
  ['de-AT', 'deu', 'Österreich'],
  ['he-IL', 'isr', 'אוסטריה'],
  ['pt-BR', 'por', 'Áustria'],
  ['sv-SE', 'common', 'Austria'],
])('riders who read %s', async (language, translation, austria) => {
  await i18n.changeLanguage(language);
  expect(getCountryPickerTranslation()).toBe(translation);
  expect(countryName('AT')).toBe(austria);
});

// Searches ignore case and accents: "osterr" finds Österreich, and the English name works in a
// German list.
test.each([
  ['osterr', ['AT']],
  ['austria', ['AT']],
  ['+43', ['AT']],
  ['0043', ['AT']],
  ['côte d', ['CI']],
  ['nowhere', []],
])('a search for "%s"', (words, codes) => {
  expect(findCountries(listCountries('deu'), words).map(({ cca2 }) => cca2)).toEqual(codes);
});
