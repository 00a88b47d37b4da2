import { connectStore } from '../store';
import { getDiscountPercentage, getPriceWithCurrency, stringsWithPrices } from './prices';

let showCode = false;
connectStore({ getState: () => ({ auth: { settings: { currency: { showCode } } } }) } as never);
afterEach(() => {
  showCode = false;
});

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

test.each([
  [20, 15, '25'],
  [10, 12, '-20'],
  [0, 15, null],
])('from %s to %s is a discount of %s', (before, after, percent) => {
  expect(getDiscountPercentage(before, after)).toBe(percent);
});
