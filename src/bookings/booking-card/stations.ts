import type { Booking, Branch, GeoPoint } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { stationMoment } from '../booking-station';

type Trip = Pick<
  Booking<unknown>,
  'startTime' | 'endTime' | 'branchId' | 'branch' | 'endBranchId' | 'endBranch'
>;

/** Where a booking begins and ends, as far as the app knows these stations. */
export function findStations(booking: Trip, branches: readonly Branch[]) {
  const { branchId, branch, endBranchId, endBranch } = booking;
  const pickUp = branches.find(({ id }) => id === branchId || id === branch?.id);
  const endId = endBranchId || endBranch?.id || branch?.id;
  const end = branches.find(({ id }) => id === endId);
  const pickUpZone = pickUp?.timeZoneId || branch?.timeZoneId;
  return {
    pickUp,
    end,
    pickUpZone,
    endZone: end?.timeZoneId || endBranch?.timeZoneId || pickUpZone,
  };
}

/** The trip's times, each by the clock of its own station. The year is told only where it changes on the way. */
export function describeTimes({ startTime, endTime }: Trip, pickUpZone?: string, endZone?: string) {
  if (!startTime || !endTime) return undefined;
  const start = stationMoment(startTime, pickUpZone);
  const end = stationMoment(endTime, endZone);
  const pattern =
    end.year() === start.year() ? strings('Bookings.upcomingBookingsTimeFormat') : 'DD.MM.YYYY HH:mm';
  return { start: start.format(pattern), end: end.format(pattern) };
}

/** The position of the first of these stations that the map knows. */
export const positionOf = (
  found: Branch | undefined,
  ids: (number | null | undefined)[],
  onMap: readonly Branch[],
): GeoPoint | null =>
  found?.position ?? onMap.find(({ id }) => ids.some((one) => one && one === id))?.position ?? null;
