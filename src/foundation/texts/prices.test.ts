/*
 * Checks how prices are written, alone and inside sentences, and how discounts and percentages are
 * rounded. The connected store is a stub with nothing but the currency settings. It reads
 * `showCode` anew at each call, so a test switches to codes by setting the variable.
 */
import { forceRightToLeft } from '#/platform/locales';
import { connectStore } from '../store';
import {
  getDiscountPercentage,
  getFixedPrice,
  getPriceWithCurrency,
  percentOf,
  stringsWithPrices,
} from './prices';
import { clearStringsCache, mergeTexts } from './translations';

let showCode = false;
connectStore({ getState: () => ({ auth: { settings: { currency: { showCode } } } }) } as never);
afterEach(() => {
  showCode = false;
});

// The third member only chooses between short and full: any number but 0 gives the currency's own
// decimals, so 1350.4 yen with 2 becomes "¥1350". The unknown code 'NOPE' falls back to the
// general currency text.
test.each<[Parameters<typeof getPriceWithCurrency>, string]>([
  [[12.5, 'EUR', 2], '€12.50'],
  [[0, 'EUR'], '€0'],
  [[undefined, 'EUR'], ''],
  [[Number.NaN, 'EUR'], ''],
  [[-3, 'EUR', 0, '+'], '-€3'],
  [[3, 'eur', 0, '+'], '+€3'],
  [[7.25, undefined], '€7.25'],
  [[7, 'NOPE'], '€7'],
  [[93.6, 'EUR'], '€93.60'],
  [[0.125, 'EUR'], '€0.125'],
  [[0.1 + 0.2, 'EUR'], '€0.30'],
  [[1200, 'JPY', 2], '¥1200'],
  [[1350.4, 'JPY', 2], '¥1350'],
  [[1.875, 'KWD', 2], 'KD1.875'],
  [[2.5, 'KWD'], 'KD2.500'],
])('the price of %j is "%s"', (price, text) => {
  expect(getPriceWithCurrency(...price)).toBe(text);
});

test.each([
  [12, 'EUR', '+€12'],
  [12.5, 'EUR', '+€12.50'],
  [-3.2, 'EUR', '-€3.20'],
  [4.2016807, 'EUR', '+€4.20'],
  [1.0084, 'KWD', '+KD1.008'],
  [null, 'EUR', ''],
])('a charge of %s %s reads "%s"', (value, code, text) => expect(getFixedPrice(value, code, '+')).toBe(text));

test('from right to left, the sign stays before its amount', () => {
  forceRightToLeft(true);
  const texts = [-3.5, 3.5].map((price) => getPriceWithCurrency(price, 'EUR', 2));
  // Turned back before the expectation, so that a failure here doesn't leave later tests running
  // from right to left.
  forceRightToLeft(false);
  expect(texts).toEqual(['\u200e-€3.50', '€3.50']);
});

test('in a sentence, the sign stands as in all other prices', () => {
  expect(stringsWithPrices('MapOverlay.SurchargeDescription', 'EUR', { value: 2.5 })).toBe(
    'Pay €2.50 more if you leave the vehicle in this zone.',
  );
  const rates = { unlock: 1, price: 0.125, kmPrice: 0.5 };
  expect(stringsWithPrices('Payment.cumulativePriceWithUnlock', 'KWD', rates)).toBe(
    'KD1 to unlock + KD0.125/min + KD0.500/km',
  );
});

test('an operator can show codes in place of signs', () => {
  showCode = true;
  expect(getPriceWithCurrency(5, 'CHF')).toBe('CHF 5');
  expect(getPriceWithCurrency(5)).toBe('€5');
});

// An old price of 0 gives null, which also avoids dividing by it.
test.each([
  [20, 15, '25'],
  [10, 12, '-20'],
  [0, 15, null],
])('from %s to %s is a discount of %s', (before, after, percent) => {
  expect(getDiscountPercentage(before, after)).toBe(percent);
});

test('a fraction in percent has no digits that floating-point numbers add', () => {
  expect([0.07, 0.145, 0.333333].map(percentOf)).toEqual([7, 14.5, 33.33]);
});

test('an operator decides for all texts where the sign stands, and for each whether it is there', () => {
  // Nothing in this test takes the merged texts back, so tests that expect "€7" belong above it.
  mergeTexts('en', {
    PriceCurrencyFormat: '{{price}} {{currency}}',
    MapOverlay: { SurchargeDescription: '{{value}} more, in {{currency}}' },
  });
  clearStringsCache();
  expect(getPriceWithCurrency(93.6, 'EUR')).toBe('93.60 €');
  expect(stringsWithPrices('Bookings.distancePrice', 'EUR', { price: 0.5 }, { unit: 'km' })).toBe(
    ' + 0.50 €/km',
  );
  // Amount and currency stand apart in this text, so each is filled in by itself. In the one
  // before they are neighbours and are replaced together by the operator's price format.
  expect(stringsWithPrices('MapOverlay.SurchargeDescription', 'EUR', { value: 2.5 })).toBe('2.50 more, in €');
});
