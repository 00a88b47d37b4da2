import { copyWithStructuralSharing } from '@reduxjs/toolkit/query';
import type { Rental } from '#/foundation/records';
import { endedRides, lockKeyOf, phaseOf } from '../ride-records';
import type { UntoldRide } from '../state';

/**
 * The new list of rides, which comes every few seconds. What is the same as before stays the same object, and
 * nothing is drawn again.
 */
export function renewRides(known: Rental[], listed: Rental[]): Rental[] {
  const rides = listed.map((ride) => {
    const before = known.find(({ id }) => id === ride.id);
    return before ? copyWithStructuralSharing(before, withHomeStation(ride, before)) : ride;
  });
  return copyWithStructuralSharing(known, rides);
}

/** Keeps the vehicle's home station, which the lists of rides don't tell; the app asked for it once. */
function withHomeStation(ride: Rental, { vehicle: before }: Rental): Rental {
  const { vehicle } = ride;
  if (!before?.endStation || vehicle?.id !== before.id || vehicle.endStation) return ride;
  return { ...ride, vehicle: { ...vehicle, endStation: before.endStation } };
}

/** The ride on the screen, else the first. A vehicle on hold stands before all rides where the operator lists it so. */
export const findShown = (rides: Rental[], shownId: number | null): Rental | undefined =>
  (rides[0]?.state === 'ACTIVE' && rides.find(({ id, state }) => id === shownId && state === 'ACTIVE')) ||
  rides[0];

/**
 * The open locks after a new list. A parked vehicle has been open, and opens again to drive on, on whichever phone. A
 * ride that has ended takes its lock along.
 */
export function renewLocks(open: number[], known: Rental[], listed: Rental[]): number[] {
  const parked = listed.filter((ride) => phaseOf(ride) === 'PARKING').map((ride) => lockKeyOf(ride));
  const gone = known
    .filter(({ id }) => !listed.some((ride) => ride.id === id))
    .map((ride) => lockKeyOf(ride));
  const locks = [...new Set([...open, ...parked])].filter((key) => !gone.includes(key));
  return copyWithStructuralSharing(open, locks);
}

/** The list with this ride in place of what was known of it. */
export const putRide = (known: Rental[], ride: Rental): Rental[] =>
  known.some(({ id }) => id === ride.id)
    ? known.map((one) => (one.id === ride.id ? ride : one))
    : [...known, ride];

/** The lists with which a summary is asked for, in a bit more than a minute. Then its ride only stands in the history. */
const TRIES = 12;

/** The ended rides without a summary, after a new list. One that is back has never ended: an answer lacked it. */
export function renewUntold(untold: UntoldRide[], known: Rental[], listed: Rental[]): UntoldRide[] {
  const ended = endedRides(known, listed);
  if (!untold.length && !ended.length) return untold;
  return [
    ...untold.map(({ id, tries }) => ({ id, tries: tries - 1 })),
    ...ended.map(({ id }) => ({ id, tries: TRIES })),
  ].filter(({ id, tries }) => tries && !listed.some((ride) => ride.id === id));
}
