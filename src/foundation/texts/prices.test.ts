import { connectStore } from '../store';
import { getCurrency, getDiscountPercentage, getPriceWithCurrency } from './prices';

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
])('the price of %j is "%s"', (price, text) => {
  expect(getPriceWithCurrency(...price)).toBe(text);
});

test('an operator can show codes in place of signs', () => {
  showCode = true;
  expect(getPriceWithCurrency(5, 'CHF')).toBe('CHF 5');
  expect(getCurrency(undefined)).toBe('€');
});

test.each([
  [20, 15, '25'],
  [10, 12, '-20'],
  [0, 15, null],
])('from %s to %s is a discount of %s', (before, after, percent) => {
  expect(getDiscountPercentage(before, after)).toBe(percent);
});
