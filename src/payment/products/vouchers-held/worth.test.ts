import { createStore } from '#/app/store';
import type { Voucher } from '#/foundation/records';
import { benefitOf } from './worth';

beforeAll(() => void createStore());

const trips = { numberOfRentals: 5, remainingNumberOfRentals: 3 };
const rebate = { rentalRebate: 2.5, rentalRebateNet: 2, currency: 'EUR' };
const credit = { remainingValueGross: 12.1, remainingValueNet: 10, currency: 'EUR' };

test.each([
  [{ ...trips, ...rebate, discount: 0.2 }, '3/5 trips, €2.50 off each trip'],
  [{ ...trips, ...credit }, '€12.10 remaining'],
  [{ ...trips, remainingFreeMinutes: 0 }, '0 minutes remaining'],
  [{ discount: 0.29 }, '29% discount'],
  [{ discount: 0.07, numberOfRentals: 5 }, '7% discount'],
  [{ ...rebate, rentalRebateNet: 0, discount: 0.5 }, '50% discount'],
])('%j is worth "%s"', (voucher, text) => {
  expect(benefitOf(voucher as Voucher, true)).toBe(text);
});

test('where prices come without tax, credit does, too', () => {
  expect(benefitOf(credit as Voucher, false)).toBe('€10 remaining');
});
