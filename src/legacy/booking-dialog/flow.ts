import type { EditedBooking } from '#/foundation/actions/map';
import type { AvailableCategory } from '#/foundation/records';
import type { DayMap } from '../calendar/days';

export const BookingScreenNames = {
  BookingStack: 'BookingStack',
  BookingCalendar: 'BookingCalendar',
} as const;

/** The steps after the calendar, each a screen of its own beside it. */
export const laterSteps = [
  'ChooseBookingType',
  'ChooseVehicleType',
  'VehicleFeatures',
  'AddAdditions',
  'InfoSection',
] as const;

export type DialogStep = 'BookingCalendar' | (typeof laterSteps)[number];

/** The name that reports give to what the rider does in the dialog. */
export function getBookingFlowMode(edited?: EditedBooking | null) {
  if (!edited) return 'create';
  return edited.extendable ? 'extend' : 'edit';
}

/** What is reported when the station itself has nothing for the rider; null when it has. */
export function buildNoVehiclesAvailableParams<Base extends object>(
  shown: (AvailableCategory | null | undefined)[],
  base: Base,
) {
  const entries = shown.filter((entry) => entry != null);
  if (entries.some(({ alternative }) => !alternative)) return null;
  const nearbyStationsCount = new Set(entries.map(({ branchId }) => branchId)).size;
  return { ...base, nearbyStationsCount, flow: 'legacy' as const };
}

export function countAvailabilityDays(days: DayMap) {
  const all = Object.values(days);
  return {
    daysCount: all.length,
    unavailableDaysCount: all.filter(({ disableDay }) => disableDay).length,
    partiallyAvailableDaysCount: all.filter(({ partiallyAvailableDay }) => partiallyAvailableDay).length,
  };
}
