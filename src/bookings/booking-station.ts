import { clockAt, dayjs } from '#/foundation/dates';
import { now } from '#/foundation/dates/clock';
import { offsetAt } from '#/foundation/dates/zones';
import type { Booking } from '#/foundation/records';

/**
 * What the clock of a station shows at an instant, or now: bookings are told in that time, wherever the rider is.
 * Where the phone doesn't know the zone, it is the phone's own time.
 */
export function stationMoment(instant?: string | Date | null, zone?: string) {
  const moment = dayjs(instant ?? now());
  return clockAt(moment, offsetAt(moment.valueOf(), zone) ?? moment.utcOffset());
}

/** Where the vehicle is picked up. */
export const resolveBookingBranchId = ({ branchId, branch }: Pick<Booking, 'branchId' | 'branch'>) =>
  branchId || branch?.id || null;

interface VehicleChoice {
  category?: { branchId?: number } | null;
  bookingData?: { branchId?: number | string } | null;
  selectedBranchId?: number | null;
}

/** The station whose vehicles the legacy booking dialog offers. */
export function resolveVehicleSelectionBranchId({ category, bookingData, selectedBranchId }: VehicleChoice) {
  const chosen = typeof bookingData?.branchId === 'number' ? bookingData.branchId : null;
  return category?.branchId || chosen || selectedBranchId || null;
}

/** The currency of the booking's prices and fees, wherever the rider is. */
export const getBookingCurrency = ({ price, branch, pricing }: Partial<Booking>) =>
  price?.currency || branch?.currency || pricing?.currency;
