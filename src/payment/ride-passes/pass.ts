import { now } from '#/foundation/dates/clock';
import { toEpochMs } from '#/foundation/dates/time-spans';
import { strings, type TextKey } from '#/foundation/texts/translations';
import type { RidePass } from '../products/packages';

export const usedUpState = 'USED_UP';
export const cancelledState = 'CANCELED';
/** States in which the rider holds the pass, but it pays no more rides. */
export const nonActiveStates = [usedUpState, cancelledState];

export const isUsable = ({ isActive, status = '' }: RidePass) =>
  isActive && !nonActiveStates.includes(status);
export const isUsedUp = ({ isActive, status }: RidePass) => isActive && status === usedUpState;
/** Whether the pass has something left to show. A cancelled one hasn't. */
export const isRunning = ({ isActive, status }: RidePass) => isActive && status !== cancelledState;

const HOUR = 3_600_000;
const units = new Map([
  ['HOURS', HOUR],
  ['DAYS', 24 * HOUR],
  ['WEEKS', 7 * 24 * HOUR],
  ['MONTHS', 30 * 24 * HOUR],
]);

/** How long the pass is good after the purchase, in milliseconds. */
export const validityOf = ({ validityPeriod = 0, validityTimeUnit = '' }: RidePass) =>
  validityPeriod * (units.get(validityTimeUnit) ?? 1);

export const timeLeftOf = ({ validUntil }: RidePass) => (toEpochMs(validUntil) ?? now()) - now();

/** "6 days 3h 20minutes". */
export function formatTimeLeft(milliseconds: number) {
  const minutes = Math.floor(milliseconds / 60_000);
  const part = (value: number, form: 'WithSpace' | 'NoSpace', unit: 'DAYS' | 'hoursShort' | 'MINUTES') => {
    const timeUnit = strings(`RentalPriceSlots.timeUnitsTitles.${unit}`);
    return value > 0 && strings(`RentalPriceSlots.timeUnitsTitles.timeUnitValue${form}`, { value, timeUnit });
  };
  return [
    part(Math.floor(minutes / 1440), 'WithSpace', 'DAYS'),
    part(Math.floor(minutes / 60) % 24, 'NoSpace', 'hoursShort'),
    part(minutes % 60, 'NoSpace', 'MINUTES'),
  ]
    .filter(Boolean)
    .join(' ');
}

/** The rides that are left; null where the pass doesn't count rides. */
export function ridesLeftOf({ remainingNumberOfRentals, numberOfRentals }: RidePass) {
  if (typeof remainingNumberOfRentals !== 'number' || !numberOfRentals) return null;
  return strings('RidePasses.numberOfRemainingRentals', { remainingNumberOfRentals, numberOfRentals });
}

/** The benefits of a pass, which the operator names by keys of its own texts. */
export const benefitsOf = ({ customProperties }: RidePass) =>
  Object.keys(customProperties?.bulletPoints ?? {}) as TextKey[];
