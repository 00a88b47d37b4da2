import { toEpochMs } from '#/foundation/dates/time-spans';
import type { Booking } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';

/** A number of minutes by which a booking can be extended, and what that adds to the price where it is known. */
export interface ExtensionOption {
  minutes: number;
  price: number | null;
  isLoading: boolean;
  /** The rider can change its length. */
  custom: boolean;
}

export const STEP = 60;
const LEAST_CUSTOM = 120;

export const startingOptions: ExtensionOption[] = [15, 30, 60, LEAST_CUSTOM].map((minutes) => ({
  minutes,
  price: null,
  isLoading: false,
  custom: minutes === LEAST_CUSTOM,
}));

type Times = Pick<Booking, 'endTime' | 'extendableUntil'>;

export const endAfter = ({ endTime }: Pick<Times, 'endTime'>, minutes: number) =>
  (toEpochMs(endTime) ?? Number.NaN) + minutes * 60_000;

/** Whether the extension ends before the next rider may need the vehicle. */
export const fits = (booking: Times, minutes: number) =>
  endAfter(booking, minutes) <= (toEpochMs(booking.extendableUntil) ?? Number.NaN);

export const canBeCustom = (booking: Times, minutes: number) =>
  minutes >= LEAST_CUSTOM && fits(booking, minutes);

export function getExtensionLabel(minutes: number) {
  if (minutes < 60) return strings('Booking.customMinutes', { minutes });
  return strings(minutes === 60 ? 'Booking.customHour' : 'Booking.customHours', { hours: minutes / 60 });
}

/** What the extension adds to the price. The backend tells only the price of the whole booking. */
export const getAddedPrice = (whole: number | null, previousTotal: number | undefined) =>
  whole !== null && previousTotal ? Math.max(0, whole - previousTotal) : whole;

/**
 * The price of the whole booking. Nothing as long as one of its parts isn't known: an unknown price must not look
 * like none.
 */
export function getNewTotal(previousTotal: number | undefined, chosen: ExtensionOption | undefined) {
  if (!chosen) return previousTotal;
  return chosen.price === null ? undefined : (previousTotal ?? 0) + chosen.price;
}
