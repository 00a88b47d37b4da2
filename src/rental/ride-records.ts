import { ACTIVE_RENTAL_STATES, RENTAL_STATE, STATION } from '#/foundation/constants';
import type { Booking, CurrentRental, Empty, Rental, RentalState } from '#/foundation/records';

// A hold, a ride or a booking: which one a record is, and which one is meant.

const ridden: RentalState[] = ['ACTIVE', 'ENDED', 'ENDED_NO_MOVEMENT'];
const rentalStates: string[] = Object.values(RENTAL_STATE);

type MaybeRental = Rental | Booking | Empty | '' | null | undefined;

/** The record is a hold or a ride, not a booking. */
export const isRental = (record: MaybeRental): record is Rental =>
  Boolean(record) && rentalStates.includes((record as Rental).state);
export const isUnderWay = (rental: MaybeRental): rental is Rental =>
  Boolean(rental) && ACTIVE_RENTAL_STATES.includes((rental as Rental).state);
/** The rider holds a vehicle or drives one. */
export const isHeldOrRunning = (record: MaybeRental): record is Rental =>
  isRental(record) && (record.state === 'ACTIVE' || record.state === 'RESERVATION');
/** The rider holds or drives a vehicle of the street, which belongs to no booking and no station. */
export const isOnDemand = (record: MaybeRental) =>
  isHeldOrRunning(record) && !record.bookingId && record.type !== STATION;
/** The rides that a newer list lacks: they have ended. A hold that ran out or was cancelled was none. */
export const endedRides = (known: readonly Rental[], listed: readonly Rental[]) =>
  known.filter(({ id, state }) => ridden.includes(state) && !listed.some((rental) => rental.id === id));
/** The ride's phase, which some answers tell only with the vehicle. */
export const phaseOf = (rental: Pick<Rental, 'phaseState' | 'vehicle'> | undefined) =>
  rental?.phaseState || rental?.vehicle?.rentalState;
/** The id under which the keys of a ride's lock are kept: those of a booked vehicle stay under its booking. */
export function lockKeyOf(rental: Pick<Rental, 'id' | 'bookingId'>): number;
export function lockKeyOf(rental: CurrentRental): number | undefined;
export function lockKeyOf(rental: { id?: number; bookingId?: number | null }) {
  return rental.bookingId ?? rental.id;
}
const hasFields = (record: MaybeRental): record is Rental | Booking =>
  Boolean(record) && Object.keys(record as object).length > 0;

export const isBookingDuringActiveRental = (booking: MaybeRental, rental: MaybeRental) =>
  hasFields(booking) && isRental(rental) && rental.state === 'ACTIVE';
/** What the rider had was a booking, and it is over. */
export const isBookingNoLongerActive = (booking: MaybeRental, previous: MaybeRental) =>
  !hasFields(booking) && hasFields(previous) && !isRental(previous);

export function findOperatedRental(
  rentalId: number | null | undefined,
  current: CurrentRental | null,
  listed: readonly Rental[],
): Rental | null {
  const mine = isRental(current) ? current : null;
  if (!rentalId || mine?.id === rentalId) return mine;
  return listed.find(({ id }) => id === rentalId) ?? null;
}

/** The ride to which a damage report belongs. */
export function findReportedRental(
  rentalId: number | null | undefined,
  vehicleId: number | null | undefined,
  rentals: readonly MaybeRental[] = [],
): Rental | null {
  const underWay = rentals.filter(isUnderWay);
  const named = rentalId && underWay.find(({ id }) => id === rentalId);
  if (named) return named;
  return (vehicleId && underWay.find(({ vehicle }) => vehicle?.id === vehicleId)) || null;
}
