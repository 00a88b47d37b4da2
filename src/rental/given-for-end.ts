import type { StoredFile } from '#/backend/files';
import type { ParkingReport } from '#/foundation/actions/map';
import { now } from '#/foundation/dates/clock';
import { distance } from '#/foundation/places/geometry';
import type { Rental } from '#/foundation/records';
import { getState } from '#/foundation/store';

/** Kilometres. A vehicle that stands still seems to move a little. */
const NEARBY = 0.05;
/**
 * Milliseconds. Nobody drives on and ends the ride elsewhere in so little time: a vehicle that was here a moment ago
 * only seems to be elsewhere, as happens between houses.
 */
const MOMENT = 15_000;

/** What a rider has given so that their ride can end. Other rooms add what they ask for. */
export interface GivenForEnd {
  /** Where the vehicle stood. Elsewhere nothing of it says how it was left. */
  place: number[] | undefined;
  /** When it was last seen there. */
  seenAt: number;
  parkingPhoto?: StoredFile;
  parkingReport?: ParkingReport;
}

const given = new Map<number, GivenForEnd>();

const placeOf = (rentalId: number) =>
  (getState().map.allRentals as Rental[]).find(({ id }) => id === rentalId)?.vehicle?.position?.coordinates;

function isNear([lng, lat]: number[] = [], [otherLng, otherLat]: number[] = []) {
  if (lng === undefined || lat === undefined || otherLng === undefined || otherLat === undefined) return true;
  return distance(lat, lng, otherLat, otherLng, 'K') < NEARBY;
}

/**
 * All that was given for the end of this ride, to read and to add to. An end that fails takes nothing of it: the ride
 * costs while its rider gives it once more. Who rides on begins anew.
 */
export function givenForEnd(rentalId: number): GivenForEnd {
  const place = placeOf(rentalId);
  const known = given.get(rentalId);
  if (known && (isNear(known.place, place) || now() - known.seenAt < MOMENT)) return known;
  const nothing = { place, seenAt: now() };
  given.set(rentalId, nothing);
  return nothing;
}

/** Looks where the vehicles are now. Who comes back from a round trip has driven on, too. */
export function followVehicles() {
  for (const rentalId of given.keys()) {
    const known = givenForEnd(rentalId);
    if (isNear(known.place, placeOf(rentalId))) known.seenAt = now();
  }
}

export const forgetGivenForEnd = (rentalId: number) => given.delete(rentalId);
