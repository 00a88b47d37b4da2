/*
 * Checks the rules for time, price and wording of an extension, without drawing anything or asking
 * the backend.
 */
import { type ExtensionOption, fits, getAddedPrice, getExtensionLabel, getNewTotal } from './options';

/**
 * Leaves a gap of exactly 45 minutes, so that 45 tests the limit itself, which still counts as
 * fitting.
 */
const booking = { endTime: '2026-03-05T12:00:00Z', extendableUntil: '2026-03-05T12:45:00Z' };

test('a booking can be made longer until the next rider needs the vehicle', () => {
  expect([15, 30, 45, 60].map((minutes) => fits(booking, minutes))).toEqual([true, true, true, false]);
  // Without a known limit no length fits, because a comparison with NaN is false.
  expect(fits({ ...booking, extendableUntil: null }, 15)).toBe(false);
});

test.each([
  ['what is added', 30, 20, 10],
  ['never less than nothing', 18, 20, 0],
  ['everything, after a free booking', 30, 0, 30],
  ['everything, when the old price isn’t known', 30, undefined, 30],
  ['nothing that isn’t known', null, 20, null],
])('an extension costs %s', (_, whole, previous, added) => {
  expect(getAddedPrice(whole, previous)).toBe(added);
});

test('the new total stays open until the extension’s price is known', () => {
  // Only the price matters to getNewTotal, so the other fields are left out and the type is
  // forced.
  const chosen = (price: number | null) => ({ price }) as ExtensionOption;
  expect(getNewTotal(20, undefined)).toBe(20);
  expect(getNewTotal(20, chosen(4.5))).toBe(24.5);
  expect(getNewTotal(20, chosen(null))).toBeUndefined();
});

test('lengths read as riders say them', () => {
  expect([30, 60, 180].map(getExtensionLabel)).toEqual(['30 min', '1 hour', '3 hours']);
});
