import { useMemo } from 'react';
import { now } from '#/foundation/dates/clock';
import { toMillis } from '#/foundation/dates/zones';
import { addDaysToDayISO, instantToStationTime, stationTimeToInstant, type Zone } from '../station-time';
import {
  getDayAvailableMinutes,
  getLatestSlotEnd,
  MINUTES_PER_DAY,
  roundUpToStep,
  type TimeSlot,
} from '../time-slots';
import { type Choice, findFreeUntil, getReturnMinutes, monthOf } from './minutes';
import type { Step } from './selection';

/** "partial": some of the day is free. "request": all of it can be asked for. */
export type BadgeVariant = 'partial' | 'request';

/** How the calendar draws a day. Both `startingDay` and `endingDay` stand on each day of the chosen period. */
export interface DayMark {
  disabled?: boolean;
  disableTouchEvent?: boolean;
  startingDay?: boolean;
  endingDay?: boolean;
  badge?: { variant: BadgeVariant };
  isToday?: boolean;
}

type Days = Set<string>;
const NONE: Days = new Set();
const OFF: DayMark = { disabled: true, disableTouchEvent: true };

function daysFrom(first: string, last: string) {
  const days: string[] = [];
  for (let day = first; day <= last; day = addDaysToDayISO(day, 1)) days.push(day);
  return days;
}

const earlier = (a: string, b?: string) => (b !== undefined && b < a ? b : a);

export type Availability = 'empty' | 'notFull' | 'partiallyFull';

/** The days on which nothing is free, not everything, or something but not everything. */
export function collectDaysByAvailability(
  wanted: Availability,
  slots: TimeSlot[],
  today: string,
  range: number,
  step: number,
  zone?: Zone,
): Days {
  const latest = getLatestSlotEnd(slots);
  const last = earlier(
    addDaysToDayISO(today, range),
    latest ? instantToStationTime(latest, zone).dayISO : undefined,
  );
  const current = instantToStationTime(now(), zone).minutes;
  const days = daysFrom(today, last).filter((day) => {
    const from = day === today ? current : 0;
    const count = getDayAvailableMinutes(day, slots, step, false, zone).filter(
      (minute) => minute >= from,
    ).length;
    const isFull = count >= Math.max(0, Math.ceil((MINUTES_PER_DAY - roundUpToStep(from, step)) / step));
    if (wanted === 'empty') return count === 0;
    return !isFull && (wanted === 'notFull' || count > 0);
  });
  return new Set(days);
}

/** The days on which the return station takes nothing back, as far as its months are known. */
function collectDaysWithoutDropoff(
  { dropoffTimeSlots, dropoffFetchedMonths = [], timeInterval, timeZoneId, endTimeZoneId }: Choice,
  today: string,
  range: number,
): Days {
  if (!dropoffTimeSlots || !dropoffFetchedMonths.length) return NONE;
  const zone = endTimeZoneId ?? timeZoneId;
  const current = instantToStationTime(now(), zone);
  const isShut = (day: string) =>
    !dropoffTimeSlots.length ||
    !getDayAvailableMinutes(day, dropoffTimeSlots, timeInterval, true, zone).some(
      (minute) => day !== current.dayISO || minute >= current.minutes,
    );
  const days = daysFrom(today, addDaysToDayISO(today, range));
  return new Set(days.filter((day) => dropoffFetchedMonths.includes(monthOf(day)) && isShut(day)));
}

interface Question {
  choice: Choice;
  step: Step;
  /** Today's date at the pick-up station. */
  today: string;
  maxDateRange: number;
  /** An extended booking isn't returned before this day. */
  disabledBefore?: string;
}

export function useCalendarMarkedDates({ choice, step, today, maxDateRange, disabledBefore }: Question) {
  const { availableTimeSlots: slots, bookingRequestEnabled, timeInterval, timeZoneId } = choice;
  const hasSlots = slots.length > 0;

  // These marks don't depend on the wheels, so turning one doesn't make them anew.
  const byAvailability = useMemo(() => {
    const collect = (wanted: Availability) =>
      hasSlots
        ? collectDaysByAvailability(wanted, slots, today, maxDateRange, timeInterval, timeZoneId)
        : NONE;
    return bookingRequestEnabled
      ? { emptyDays: NONE, badgeDates: NONE, requestDays: collect('notFull') }
      : { emptyDays: collect('empty'), badgeDates: collect('partiallyFull'), requestDays: NONE };
  }, [slots, hasSlots, bookingRequestEnabled, today, maxDateRange, timeInterval, timeZoneId]);

  const bounds = useMemo(() => {
    const last = addDaysToDayISO(today, maxDateRange);
    if (bookingRequestEnabled || !hasSlots) return { minDate: today, maxDate: last };
    const dayOf = (instant: number) => instantToStationTime(instant, timeZoneId).dayISO;
    const first = dayOf(Math.min(...slots.map(({ startTime }) => toMillis(startTime))));
    const end = dayOf(Number(getLatestSlotEnd(slots)));
    // The free times may begin before today: the month was asked for from its first day on.
    return { minDate: first > today ? first : today, maxDate: earlier(last, end) };
  }, [slots, hasSlots, bookingRequestEnabled, today, maxDateRange, timeZoneId]);

  const markedDates = useMemo(
    () => markDays({ choice, step, today, maxDateRange, disabledBefore, ...byAvailability, ...bounds }),
    [choice, step, today, maxDateRange, disabledBefore, byAvailability, bounds],
  );
  return { markedDates, ...byAvailability, ...bounds };
}

interface Findings extends Question {
  emptyDays: Days;
  badgeDates: Days;
  requestDays: Days;
  maxDate: string;
}

function markDays(question: Findings) {
  const { choice, step, today, maxDateRange, disabledBefore, emptyDays, badgeDates, requestDays } = question;
  const { startDate, endDate } = choice;
  const isReturn = step === 'return';
  const marks: Record<string, DayMark> = {};

  const off = [...emptyDays];
  if (isReturn) {
    off.push(...collectDaysWithoutDropoff(choice, today, maxDateRange));
    if (startDate) off.push(...daysFrom(today, addDaysToDayISO(startDate, -1)));
    off.push(...collectDaysAfterSlot(question));
  }
  for (const day of off) marks[day] = OFF;

  for (const day of startDate ? daysFrom(startDate, endDate ?? startDate) : []) {
    const isBlocked = !endDate && isReturn && cannotReturnOnPickupDay(choice);
    marks[day] = {
      startingDay: day === startDate,
      endingDay: day === endDate,
      ...((isBlocked || (disabledBefore && day < disabledBefore)) && OFF),
    };
  }

  const badge = (days: Days, variant: BadgeVariant) => {
    for (const day of days) marks[day] = { ...marks[day], badge: { variant } };
  };
  badge(requestDays, 'request');
  badge(badgeDates, 'partial');
  marks[today] = { ...marks[today], isToday: true };
  return marks;
}

/** The days after the chosen free time, when the vehicle is somebody else's. */
function collectDaysAfterSlot({ choice, maxDate }: Findings): string[] {
  const { startDate, pickupTime, bookingRequestEnabled, availableTimeSlots, timeZoneId } = choice;
  if (bookingRequestEnabled || !startDate || pickupTime == null || !availableTimeSlots.length) return [];
  const zone = choice.endTimeZoneId ?? timeZoneId;
  const freeUntil = findFreeUntil(
    availableTimeSlots,
    stationTimeToInstant(startDate, pickupTime, timeZoneId),
  );
  const limit = +(freeUntil ?? stationTimeToInstant(startDate, 0, zone)) - 60_000;
  return daysFrom(addDaysToDayISO(startDate, 1), maxDate).filter(
    (day) => +stationTimeToInstant(day, 0, zone) > limit,
  );
}

function cannotReturnOnPickupDay(choice: Choice) {
  const { startDate, pickupTime, bookingRequestEnabled, availableTimeSlots, dropoffTimeSlots } = choice;
  if (!startDate || pickupTime == null) return false;
  const isKnown =
    (!bookingRequestEnabled && availableTimeSlots.length > 0) ||
    (dropoffTimeSlots && choice.dropoffFetchedMonths?.includes(monthOf(startDate)));
  return Boolean(isKnown) && !getReturnMinutes({ ...choice, endDate: startDate }).length;
}
