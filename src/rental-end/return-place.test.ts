/*
 * Checks the distance limit with plain points, and the choice of the end station with a hand-made
 * state that holds just the fields the selectors read.
 */
import type { GeoPoint, Rental } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { isFartherThan, selectEndBranch } from './return-place';

/**
 * Coordinates are stored with the longitude first.
 */
const at = (longitude: number, latitude: number) =>
  ({ type: 'Point', coordinates: [longitude, latitude] }) as GeoPoint;

/** One degree of latitude is about 111 km. */
test.each([
  ['21 km away', at(16.37, 48.39), 20_000, true],
  ['19 km away', at(16.37, 48.371), 20_000, false],
  ['without a limit', at(16.37, 49), undefined, false],
  ['nowhere', undefined, 20_000, false],
])('a vehicle %s of its station', (_, vehicle, metres, isTooFar) => {
  // 48.39 is 0.19 degrees north of the station, about 21.1 km; 48.371 is 0.171 degrees, about 19
  // km.
  expect(isFartherThan(metres, vehicle, at(16.37, 48.2))).toBe(isTooFar);
});

test.each([
  ['booked', { bookingId: 7 }, 12],
  ['on the street, after a booked one', {}, undefined],
  ['booked apart, in the same group', { bookingId: 8 }, undefined],
])('a ride that was taken %s goes back where its own booking says', (_, ride, branchId) => {
  // Booking 7 is the active one throughout, so a ride without that bookingId must not get its
  // branch 12.
  const state = {
    bookings: { activeRentalBooking: { booking: { id: 7, endBranchId: 12 } } },
    map: { branch: [{ id: 12 }] },
  } as unknown as RootState;
  expect(selectEndBranch(state, { id: 1, state: 'ACTIVE', ...ride } as Rental)?.id).toBe(branchId);
});
