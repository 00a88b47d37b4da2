import { now } from '#/foundation/dates/clock';
import { toMillis } from '#/foundation/dates/zones';
import { instantToStationTime, MINUTES_PER_DAY, stationTimeToInstant, type Zone } from './station-time';

/** A stretch of time in which something is free, as the backend answers it: two texts with their offset. */
export interface TimeSlot {
  startTime: string;
  endTime: string;
}

export { MINUTES_PER_DAY };

const MINUTE = 60_000;
const DAY = MINUTES_PER_DAY * MINUTE;

/** @public */
export const clamp = (value: number, min: number, max: number) => Math.max(min, Math.min(max, value));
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

/** A time that riders can choose: the minute that the station's clock shows, and its instant. */
export interface Moment {
  minute: number;
  at: number;
}

/** The days that were asked for. Calendars want them all again with each turn of a wheel. */
const knownDays = new Map<string, Moment[]>();

/**
 * The times of a station's day. In one night of spring its clock skips an hour, and nobody can choose that; where it
 * shows an hour twice, in autumn, the first one counts.
 */
export function getDayMoments(dayISO: string, step: number, zone?: Zone): Moment[] {
  // Where the phone's own clock stands in, it may change on the way.
  if (!zone) return readDay(dayISO, step);
  const key = `${dayISO} ${step} ${zone}`;
  const moments = knownDays.get(key) ?? readDay(dayISO, step, zone);
  knownDays.set(key, moments);
  return moments;
}

function readDay(dayISO: string, step: number, zone?: Zone): Moment[] {
  const instantOf = (minute: number) => stationTimeToInstant(dayISO, minute, zone).getTime();
  const midnight = instantOf(0);
  const isOrdinary = instantOf(MINUTES_PER_DAY) - midnight === DAY;
  const moments = generateFullDayMinutes(step).map((minute) => ({
    minute,
    at: isOrdinary ? midnight + minute * MINUTE : instantOf(minute),
  }));
  return isOrdinary
    ? moments
    : moments.filter(({ minute, at }) => instantToStationTime(at, zone).minutes === minute);
}

/** The next time that can be chosen at the station: the instant itself, or the first step after it. */
export function roundDateUpToStep(instant: Date, step: number, zone?: Zone) {
  const { dayISO, minutes } = instantToStationTime(instant, zone);
  let minute = roundUpToStep(minutes, step);
  let next = stationTimeToInstant(dayISO, minute, zone);
  while (next < instant) {
    minute += step;
    next = stationTimeToInstant(dayISO, minute, zone);
  }
  return next;
}

// By the phone's own calendar, for what lies at no station. Bookings keep to the clock of theirs.

const localMidnight = (instant: Date) => new Date(instant).setHours(0, 0, 0, 0);
/** @public */
export const minutesNowLocal = (instant = new Date(now())) => instant.getHours() * 60 + instant.getMinutes();
/** @public */
export const isSameLocalDay = (a: Date, b: Date) => localMidnight(a) === localMidnight(b);
/** The number of days between two dates. It is rounded, since a day can have 23 or 25 hours. @public */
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

/** Seconds don't count: riders choose whole minutes. */
export const minuteOf = (instant: number) => Math.floor(instant / MINUTE) * MINUTE;

/**
 * Tells whether a vehicle is free at an instant. It can be returned at the very end of a slot, but not picked up:
 * that is what `isEndIncluded` tells apart. A slot whose times can't be read is never free.
 */
export function isFreeIn(slots: TimeSlot[], isEndIncluded = false) {
  const stretches = slots.map(({ startTime, endTime }) => [startTime, endTime].map(toMillis).map(minuteOf));
  return (at: number) =>
    stretches.some(([start = 0, end = 0]) => start <= at && (isEndIncluded ? at <= end : at < end));
}

/** The times of a station's day at which a vehicle is free. Without any slots the whole day is open. */
export function getDayAvailableMinutes(
  dayISO: string | null | undefined,
  slots: TimeSlot[] | null | undefined,
  step: number,
  isEndIncluded = false,
  zone?: Zone,
): Moment[] {
  if (!dayISO) return [];
  const moments = getDayMoments(dayISO, step, zone);
  if (!slots?.length) return moments;
  const isFree = isFreeIn(slots, isEndIncluded);
  return moments.filter(({ at }) => isFree(at));
}
