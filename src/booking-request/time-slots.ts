import { now } from '#/foundation/dates/clock';
import { toMillis } from '#/foundation/dates/zones';
import {
  addDaysToDayISO,
  instantToStationTime,
  lastInstantBefore,
  MINUTES_PER_DAY,
  stationTimeToInstant,
  type Zone,
} from './station-time';

/** A stretch of time in which something is free, as the backend answers it: two texts with their offset. */
export interface TimeSlot {
  startTime: string;
  endTime: string;
}

export { MINUTES_PER_DAY };

const MINUTE = 60_000;
const DAY = MINUTES_PER_DAY * MINUTE;

export const pad2 = (value: number | string) => String(value).padStart(2, '0');

/** "10:15"; the end of a day is "24:00". */
export const formatMinutesAsLabel = (minutes: number) =>
  `${pad2(Math.floor(minutes / 60))}:${pad2(minutes % 60)}`;

export function parseHHmmToMinutes(text?: string | null) {
  const [, hours, minutes] = /^(\d{1,2}):(\d{2})$/.exec(text?.trim() ?? '')?.map(Number) ?? [];
  if (hours === undefined || minutes === undefined || hours > 23 || minutes > 59) return null;
  return hours * 60 + minutes;
}

// The steps that times are offered in, counted from midnight.

export const roundUpToStep = (minutes: number, step: number) => Math.ceil(minutes / step) * step;
export const roundDownToStep = (minutes: number, step: number) => minutes - (minutes % step);

/** The times from one bound to the other. Both bounds are offered as well, where they are steps. */
export function generateTimeSlots(lower: number, upper: number, step: number): number[] {
  if (upper < lower) return [];
  const first = roundUpToStep(lower, step);
  const count = Math.floor((roundDownToStep(upper, step) - first) / step) + 1;
  return Array.from({ length: Math.max(0, count) }, (_, index) => first + index * step);
}

/** The operator's step between times, or a quarter of an hour. */
export const stepOf = (timeGap: unknown) => (typeof timeGap === 'number' && isStep(timeGap) ? timeGap : 15);

const isStep = (step: number) => Number.isFinite(step) && step > 0;

export const generateFullDayMinutes = (step: number) =>
  isStep(step) ? generateTimeSlots(0, MINUTES_PER_DAY - 1, step) : [];

// These functions use the phone's own clock and calendar.

export const minutesNowLocal = (instant: Date = new Date(now())) =>
  instant.getHours() * 60 + instant.getMinutes();

const localMidnight = (instant: Date) =>
  new Date(instant.getFullYear(), instant.getMonth(), instant.getDate()).getTime();

/** The next step after an instant. A minute that has begun counts as over. */
export function roundDateUpToStep(instant: Date, step: number) {
  const hasBegun = instant.getSeconds() > 0 || instant.getMilliseconds() > 0;
  const minutes = roundUpToStep(minutesNowLocal(instant) + (hasBegun ? 1 : 0), step);
  return new Date(localMidnight(instant) + minutes * MINUTE);
}

/** The number of days between two dates. It is rounded, since a day can have 23 or 25 hours. */
export const localDaySpan = (from: Date, to: Date) =>
  Math.round((localMidnight(to) - localMidnight(from)) / DAY);

// What is free.

/** The earliest end of an extended booking: nobody returns it before its old end. */
export const resolveExtendReturnFloor = (endBefore?: string | null, fallback?: Date | null) =>
  endBefore ? new Date(toMillis(endBefore)) : (fallback ?? null);

export const getLatestSlotEnd = (slots?: TimeSlot[] | null) =>
  slots?.length ? new Date(Math.max(...slots.map(({ endTime }) => toMillis(endTime)))) : null;

/**
 * Joins free stretches. The backend cuts them at the end of each month and leaves up to a minute between the
 * parts. Only joined do they let a booking cross it.
 */
export function mergeContiguousTimeSlots<Slot extends TimeSlot>(slots: Slot[]): Slot[] {
  if (slots.length < 2) return [...slots];
  const merged: Slot[] = [];
  for (const slot of [...slots].sort((a, b) => toMillis(a.startTime) - toMillis(b.startTime))) {
    const last = merged.at(-1);
    if (!last || toMillis(slot.startTime) - toMillis(last.endTime) > MINUTE) merged.push(slot);
    else if (toMillis(slot.endTime) > toMillis(last.endTime)) {
      merged[merged.length - 1] = { ...last, endTime: slot.endTime };
    }
  }
  return merged;
}

/**
 * The minutes of a station's day that a rider can choose. Without any slots the whole day is open. A vehicle
 * can be returned at the very end of a slot, but not picked up: that is what `isEndIncluded` tells apart.
 */
export function getDayAvailableMinutes(
  dayISO: string | null | undefined,
  slots: TimeSlot[] | null | undefined,
  step: number,
  isEndIncluded = false,
  zone?: Zone,
): number[] {
  if (!isStep(step) || !dayISO) return [];
  if (!slots?.length) return generateFullDayMinutes(step);
  const dayStart = stationTimeToInstant(dayISO, 0, zone).getTime();
  const dayEnd = lastInstantBefore(addDaysToDayISO(dayISO, 1), zone).getTime();
  const minutesAt = (instant: number) => instantToStationTime(instant, zone).minutes;

  const free = new Set<number>();
  for (const slot of slots) {
    const [start, end] = [toMillis(slot.startTime), toMillis(slot.endTime)];
    // A slot whose times can't be read is skipped as well.
    if (!(end >= dayStart && start <= dayEnd)) continue;
    // A slot that goes on over midnight has no end on this day.
    const isLastIncluded = isEndIncluded && end <= dayEnd;
    const last = minutesAt(Math.min(end, dayEnd)) - (isLastIncluded ? 0 : 1);
    for (const minute of generateTimeSlots(minutesAt(Math.max(start, dayStart)), last, step)) {
      free.add(minute);
    }
  }
  return [...free].sort((a, b) => a - b);
}
