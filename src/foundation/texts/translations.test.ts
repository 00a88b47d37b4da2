/*
 * Looks texts up through the real i18n instance and English table, with the phone's locales
 * replaced by a fixed list. That instance and the answer cache are shared, so texts merged in one
 * test remain for the later ones.
 */
import {
  clearStringsCache,
  getLocaleActiveCode,
  getResolvedLanguage,
  i18n,
  mergeTexts,
  operatorStrings,
  strings,
} from './translations';

// Must stand before the module loads, since `i18n.init` reads the locale on import; this makes
// "de-AT" the language throughout.
jest.mock('#/platform/locales', () => ({
  deviceLocales: jest.fn(() => [
    { languageCode: 'de', countryCode: 'AT', languageTag: 'de-AT' },
    { languageCode: 'en', countryCode: 'US', languageTag: 'en-US' },
  ]),
}));
const { deviceLocales } = jest.requireMock('#/platform/locales');

test.each([
  ['a text', 'Map.error', undefined, 'Error'],
  ['no values at all', 'Map.error', {}, 'Error'],
  ['values as they are', 'PriceCurrencyFormat', { currency: '€', price: '4.90' }, '€4.90'],
  [
    'signs that mean something elsewhere',
    'PriceCurrencyFormat',
    { currency: '<$&>', price: '{{currency}}' },
    '<$&>{{currency}}',
  ],
  ['a missing value', 'PriceCurrencyFormat', { currency: null }, ''],
  ['an empty text', 'Login.slogan', undefined, ''],
  ['an unknown key', 'Nothing.of: this', undefined, 'Nothing.of: this'],
  ['the name of a group', 'Map', undefined, 'Map'],
])('strings: %s', (_, key, options, text) => {
  expect(operatorStrings(key, options)).toBe(text);
});

// Joined by commas, both pairs would read "1,2,3" and share one cache entry; the JSON in the cache
// key keeps them apart.
test('two sets of values never share an answer', () => {
  mergeTexts('de-AT', { Test: { pair: '{{a}}/{{b}}', count: '{{count}} da', spaced: '{{ a }}{{-b}}' } });
  expect(operatorStrings('Test.pair', { a: '1,2', b: '3' })).toBe('1,2/3');
  expect(operatorStrings('Test.pair', { a: '1', b: '2,3' })).toBe('1/2,3');
  expect(operatorStrings('Test.count', { count: 2 })).toBe('2 da');
  // Zero is a value, not a gap: "0" and "2.5" give "02.5".
  expect(operatorStrings('Test.spaced', { a: 0, b: 2.5 })).toBe('02.5');
});

test('the texts of the operator show once the cache is emptied, and English fills the gaps', () => {
  expect(strings('Alert.ok')).toBe('OK');
  expect(strings('Alert.error')).toBe('Error');
  mergeTexts('de-AT', { Alert: { ok: 'Passt', error: '' }, Map: { error: { title: 'Fehler' } } });
  // Merging leaves stored answers alone, so the old text stays until the cache is emptied.
  expect(strings('Alert.ok')).toBe('OK');
  clearStringsCache();
  expect(strings('Alert.ok')).toBe('Passt');
  expect(strings('Alert.error')).toBe('');
  expect(strings('Alert.cancel')).toBe('Cancel');
  // The operator has a group where English has a text, so `returnedObjectHandler` asks English.
  expect(strings('Map.error')).toBe('Error');
  expect(i18n.language).toBe('de-AT');
  expect(getResolvedLanguage()).toBe('de-AT');
});

test.each([
  [[{ languageCode: 'de', countryCode: 'AT' }], 'de-AT'],
  [[{ languageCode: 'eo', countryCode: '' }], 'eo'],
  [[], 'en'],
])('the code of %j', (locales, code) => {
  deviceLocales.mockReturnValueOnce(locales);
  expect(getLocaleActiveCode()).toBe(code);
});
