import { resetClock, setClock } from '#/foundation/dates/clock';
import type { Booking, Rental, Vehicle } from '#/foundation/records';
import { findOperatedRental, findReportedRental, isBookingNoLongerActive, isRental } from './ride-records';
import { buildHoldEndedParams } from './trip-analytics';

const noon = Date.parse('2026-03-05T12:00:00Z');
beforeEach(() => setClock(() => noon));
afterEach(resetClock);

const ride = (id: number, state: string, vehicleId = id * 10) =>
  ({ id, state, vehicle: { id: vehicleId } as Vehicle }) as Rental;

test('an operation finds its ride among several', () => {
  const [current, other] = [ride(1, 'ACTIVE'), ride(2, 'RESERVATION')];
  const find = (id: number | null) => findOperatedRental(id, current, [current, other])?.id;
  expect([find(null), find(1), find(2), find(3)]).toEqual([1, 1, 2, undefined]);
});

test('a damage report belongs to a ride under way, named or found by its vehicle', () => {
  const rides = [ride(1, 'ENDED', 7), ride(2, 'ACTIVE', 7), ride(3, 'DELIVERED', 8)];
  const find = (id?: number, vehicleId?: number) => findReportedRental(id, vehicleId, rides)?.id;
  expect([find(1), find(1, 7), find(3, 7), find(undefined, 8), find(9, 9)]).toEqual([
    undefined,
    2,
    3,
    3,
    undefined,
  ]);
});

test('a booking is told from a ride, also when it is over', () => {
  const booking = { id: 1, state: 'APPROVED' } as Booking;
  expect([isRental(booking), isRental(ride(1, 'EXPIRED')), isRental({}), isRental(null)]).toEqual([
    false,
    true,
    false,
    false,
  ]);
  expect(isBookingNoLongerActive('', booking)).toBe(true);
  expect(isBookingNoLongerActive('', ride(1, 'ACTIVE'))).toBe(false);
  expect(isBookingNoLongerActive('', {})).toBe(false);
});

test('a hold that never began has no duration', () => {
  const held = { ...ride(1, 'CANCELLED'), startTime: '2026-03-05T11:50:00Z' };
  expect(buildHoldEndedParams(held, []).holdDurationSeconds).toBe(600);
  expect(buildHoldEndedParams(ride(1, 'CANCELLED'), [])).not.toHaveProperty('holdDurationSeconds');
});
