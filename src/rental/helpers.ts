import { DateTime } from 'luxon';
import { now } from '#/foundation/clock';
import { ACTIVE_RENTAL_STATES, RENTAL_STATE } from '#/foundation/constants';
import type { Booking, CurrentRental, Empty, Rental, Vehicle, VehicleCategory } from '#/foundation/records';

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

/** The rental for which a parking photo is taken. */
export const resolvePhotoRentalId = (
  params: { rentalId?: number; selectedRental?: { id?: number } } | undefined,
  fallback?: number,
) => params?.rentalId || params?.selectedRental?.id || fallback;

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

/** The stored parking photo, if it was taken for this ride. */
export const endPhotoFor = <Photo extends { id?: unknown; rentalId?: number }>(
  photo: Photo | null | undefined,
  rentalId: number | null | undefined,
): Photo | null => (photo?.id && rentalId && photo.rentalId === rentalId ? photo : null);

/** The backend refused with this code, or with one of these. */
export function isErrorCode(error: unknown, codes: string | readonly string[]) {
  const code = (error as { data?: { errorCode?: string } } | null)?.data?.errorCode;
  return Boolean(code) && ([] as string[]).concat(codes).includes(code as string);
}

/** For analytics: which generation of the vehicle sheets the rider sees. */
export const getVehicleSheetVariant = (isNewSheet: boolean) => (isNewSheet ? 'sheet' : 'legacy');

export function getVehicleCategoryName(categories: readonly VehicleCategory[], categoryId?: number) {
  const category = categories.find(({ id }) => id === categoryId);
  return category?.appProperties?.name ?? category?.name;
}

export const buildHoldParams = (
  vehicle: Pick<Vehicle, 'id'> & Partial<Vehicle>,
  categories: readonly VehicleCategory[],
) => ({
  vehicleId: vehicle.id,
  vehicleCategoryId: vehicle.categoryId,
  vehicleCategoryName: getVehicleCategoryName(categories, vehicle.categoryId),
});

export const buildHoldEndedParams = (rental: Rental, categories: readonly VehicleCategory[], end?: Time) => ({
  ...buildHoldParams(rental.vehicle, categories),
  ...(rental.startTime && { holdDurationSeconds: secondsElapsed(rental.startTime, end) }),
});

/** ISO text or milliseconds since 1970. */
export type Time = string | number | null | undefined;

export function toEpochMs(time: Time): number | undefined {
  const ms = typeof time === 'string' ? DateTime.fromISO(time).toMillis() : time;
  return Number.isFinite(ms) ? (ms as number) : undefined;
}

const wholeSeconds = (from: number, to: number) => Math.max(0, Math.trunc((to - from) / 1000));

/** "05:09", from one hour on "01:05:09". */
export function formatDuration(seconds: number) {
  const left = Number.isFinite(seconds) ? Math.max(0, Math.floor(seconds)) : 0;
  const fields = [Math.floor((left % 3600) / 60), left % 60];
  if (left >= 3600) fields.unshift(Math.floor(left / 3600));
  return fields.map((field) => String(field).padStart(2, '0')).join(':');
}

/** Never more than the whole span, so that a phone whose clock is behind doesn't promise extra time. */
export function secondsRemaining({ endTime, startTime }: { endTime: Time; startTime?: Time }) {
  const end = toEpochMs(endTime);
  if (end === undefined) return 0;
  const start = toEpochMs(startTime);
  const left = wholeSeconds(now(), end);
  return start === undefined ? left : Math.min(left, wholeSeconds(start, end));
}

export function secondsElapsed(start: Time, end: Time = now()) {
  const from = toEpochMs(start);
  const to = toEpochMs(end);
  return from === undefined || to === undefined ? 0 : wholeSeconds(from, to);
}

/** An unreadable time counts as passed. */
export const hasTimePassed = (time: Time) => (toEpochMs(time) ?? 0) <= now();
