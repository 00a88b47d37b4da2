/*
 * Checks the wording of the time left and the telling apart of a pass's states. The second table
 * changes a few fields of a held pass, then compares the predicates that hold, joined in a fixed
 * order, and the text of its rides.
 */
import type { RidePass } from '../products/packages';
import { formatTimeLeft, isRunning, isUsable, isUsedUp, ridesLeftOf } from './pass';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

// Seconds are cut off and parts of zero dropped, so 40 days and 59 seconds read '40 days'. A
// negative time has no part above zero and reads as nothing.
test.each([
  [2 * HOUR + 5 * MINUTE, '2h 5minutes'],
  [40 * 24 * HOUR + 59_000, '40 days'],
  [-HOUR, ''],
])('%d milliseconds read "%s"', (left, text) => expect(formatTimeLeft(left)).toBe(text));

const pass = (more: Partial<RidePass>): RidePass => ({
  code: 'DAY',
  name: 'Day pass',
  price: 9,
  numberOfRentals: 12,
  remainingNumberOfRentals: 5,
  isActive: true,
  status: 'ACTIVE',
  ...more,
});

test.each([
  ['held', {}, 'usable running', '5 of 12 rentals left'],
  ['held for any number of rides', { numberOfRentals: 0 }, 'usable running', null],
  ['used up', { status: 'USED_UP', remainingNumberOfRentals: 0 }, 'used-up running', '0 of 12 rentals left'],
  ['cancelled', { status: 'CANCELED' }, '', '5 of 12 rentals left'],
  ['not held', { isActive: false, status: undefined, remainingNumberOfRentals: undefined }, '', null],
])('a pass that is %s', (_, more, classes, rides) => {
  const one = pass(more);
  const found = [isUsable(one) && 'usable', isUsedUp(one) && 'used-up', isRunning(one) && 'running'];
  expect([found.filter(Boolean).join(' '), ridesLeftOf(one)]).toEqual([classes, rides]);
});
