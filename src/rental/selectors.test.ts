/*
 * Checks the rules behind what the map offers: scanner, pick-up sheet, booking notice, discount
 * mark and filter mark. Each table row feeds a hand-made state to one selector and compares a
 * boolean. The clock is fixed at noon and put back after each test, so that the distance to a
 * booking is exact.
 */
import { resetClock, setClock } from '#/foundation/dates/clock';
import type { Booking, Rental } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { selectHasVehicleFiltersApplied, selectIsVehicleDiscounted } from './selectors';
import {
  selectHasUpcomingBooking,
  selectIsPickUpSheetVisible,
  selectIsScanEntryVisible,
} from './sheet-selectors';
import { initialMapState, type MapState } from './state';

const noon = Date.parse('2026-03-05T12:00:00Z');
beforeEach(() => setClock(() => noon));
afterEach(resetClock);

/**
 * Holds just the slices that these selectors read, and the cast hides the rest from the type
 * check. A selector that starts to read another slice needs it added here.
 */
const state = (map: Partial<MapState>, bookings: Partial<Booking>[] = [], isRewarding = false) =>
  ({
    map: { ...initialMapState(), ...map },
    auth: { settings: { rewardStations: { active: isRewarding } } },
    bookings: { getBookings: { bookings } },
    docking: { selectedDockingStation: null },
  }) as unknown as RootState;

/**
 * 23 hours give 11:00 UTC on the next day, one hour inside the limit of a day.
 */
const inHours = (hours: number) => new Date(noon + hours * 3_600_000).toISOString();
const ride = (more: object) => ({ id: 1, vehicle: {}, ...more }) as Rental;

// The first row still has an id and a vehicle: without a state the record doesn't count as held or
// running.
test.each([
  ['nothing', {}, true],
  ['a free-floating ride', { state: 'ACTIVE' }, false],
  ['a vehicle on hold', { state: 'RESERVATION' }, false],
  ['a ride from a station', { state: 'ACTIVE', type: 'STATION' }, true],
])('beside %s the scanner is offered: %p', (_, rental, expected) => {
  expect(selectIsScanEntryVisible(state({ appMode: 'FREE_FLOATING', rental: ride(rental) }))).toBe(expected);
});

// 'a' is no date and needn't be, since the selector compares start times for equality alone.
test.each([
  ['one booking', [{ startTime: 'a', state: 'APPROVED' }], true],
  [
    'two at one time',
    [
      { startTime: 'a', state: 'APPROVED' },
      { startTime: 'a', state: 'APPROVED' },
    ],
    false,
  ],
  [
    'two, one declined',
    [
      { startTime: 'a', state: 'APPROVED' },
      { startTime: 'a', state: 'DECLINED' },
    ],
    true,
  ],
] as [string, Partial<Booking>[], boolean][])('the pick-up sheet for %s', (_, bookings, expected) => {
  const booking = { id: 9, state: 'APPROVED' } as Booking;
  const activeBooking = { booking, errors: {}, inProgress: false };
  // The other conditions for the sheet are met here, so the list of bookings alone decides the
  // result.
  const ready = state({ appMode: 'STATION_BASED', stateBooking: 'APPROVED', activeBooking }, bookings);
  expect(selectIsPickUpSheetVisible(ready)).toBe(expected);
});

// The last two rows differ in `bookingId`: a ride without a booking leaves room for the notice, a
// ride that came from one doesn't.
test.each([
  [23, {}, true],
  [25, {}, false],
  [23, { state: 'ACTIVE' }, true],
  [23, { state: 'ACTIVE', bookingId: 9 }, false],
])('a booking in %s hours, beside %p, is announced: %p', (hours, rental, expected) => {
  const current = ride(rental);
  // The selector reads the ride from both places, so the two must agree.
  const getActiveRental = { rental: current, errors: {}, inProgress: false };
  const bookings = [{ state: 'APPROVED', startTime: inHours(hours) }] as Partial<Booking>[];
  expect(selectHasUpcomingBooking(state({ rental: current, getActiveRental }, bookings))).toBe(expected);
});

// A discount of 0 is falsy and doesn't count, even with the benefit listed.
test.each([
  [
    'a discount',
    { benefits: ['DISCOUNTED'], pricing: { discount: { discountPercentage: 0.2 } } },
    false,
    true,
  ],
  [
    'a discount of nothing',
    { benefits: ['DISCOUNTED'], pricing: { discount: { discountValue: 0 } } },
    false,
    false,
  ],
  ['a reward', { benefits: ['REWARDED'] }, true, true],
  ['a reward that the operator has switched off', { benefits: ['REWARDED'] }, false, false],
])('a vehicle with %s', (_, selectedSharingVehicle, isRewarding, expected) => {
  expect(selectIsVehicleDiscounted(state({ selectedSharingVehicle }, [], isRewarding))).toBe(expected);
});

// A range from 0 to 100 leaves out no battery level, and an empty list no category, so neither
// counts as a filter.
test.each([
  [null, null, false],
  [{ min: 0, max: 100 }, [], false],
  [{ min: 20, max: 100 }, null, true],
  [null, [3], true],
])('battery %p and categories %p count as a filter: %p', (batteryRange, vehicleCategories, expected) => {
  const onDemandFilters = { batteryRange, vehicleCategories, availableVehicleCategories: null };
  expect(selectHasVehicleFiltersApplied(state({ onDemandFilters }))).toBe(expected);
});
