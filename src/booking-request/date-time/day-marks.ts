import { useMemo } from 'react';
import { toMillis } from '#/foundation/dates/zones';
import { addDaysToDayISO, instantToStationTime, stationTimeToInstant, type Zone } from '../station-time';
import { getDayMoments, getLatestSlotEnd, isFreeIn, type TimeSlot } from '../time-slots';
import {
  type Choice,
  findFreeUntil,
  getReturnMinutes,
  isNotOver,
  isOnlyFreeOpen,
  monthOf,
  pickupOf,
} from './minutes';
import type { Step } from './selection';

/** "partial": some of the day is free. "request": all of it can be asked for. */
export type BadgeVariant = 'partial' | 'request';

/** How the calendar draws a day. Both `startingDay` and `endingDay` stand on each day of the chosen period. */
export interface DayMark {
  disabled?: boolean;
  /** Nothing is free. The rider can choose the day all the same, and is then shown what is. */
  isTaken?: boolean;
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
  const isFree = isFreeIn(slots);
  const days = daysFrom(today, last).filter((day) => {
    const left = getDayMoments(day, step, zone).filter(isNotOver);
    const free = left.filter(({ at }) => isFree(at));
    if (wanted === 'empty') return !free.length;
    return free.length < left.length && (wanted === 'notFull' || free.length > 0);
  });
  return new Set(days);
}

interface Known {
  slots: TimeSlot[];
  months?: string[];
  timeInterval: number;
  zone?: Zone;
  isReturn?: boolean;
}

/** The days of these months on which nothing is free. Of other months nobody knows yet. */
function collectShutDays(days: string[], { slots, months = [], timeInterval, zone, isReturn }: Known) {
  const isFree = isFreeIn(slots, isReturn);
  const isOpen = (day: string) =>
    getDayMoments(day, timeInterval, zone).some((moment) => isNotOver(moment) && isFree(moment.at));
  return days.filter((day) => months.includes(monthOf(day)) && !isOpen(day));
}

interface Question {
  choice: Choice;
  step: Step;
  /** Today's date at the pick-up station. */
  today: string;
  maxDateRange: number;
}

const earliestOf = (slots: TimeSlot[]) => Math.min(...slots.map(({ startTime }) => toMillis(startTime)));

/** The first and the last day that the calendar offers. */
function findBounds(choice: Choice, today: string, maxDateRange: number) {
  const { availableTimeSlots: slots, earliestReturn, latestReturn, timeZoneId } = choice;
  const dayOf = (instant: number | Date, zone?: Zone) => instantToStationTime(instant, zone).dayISO;
  const returnDay = (instant?: Date) => instant && dayOf(instant, choice.endTimeZoneId ?? timeZoneId);
  const isLimited = isOnlyFreeOpen(choice);
  // The free times may begin before today: the month was asked for from its first day on.
  const starts = [today, returnDay(earliestReturn), isLimited && dayOf(earliestOf(slots), timeZoneId)];
  const ends = [
    addDaysToDayISO(today, maxDateRange),
    returnDay(latestReturn),
    isLimited && dayOf(Number(getLatestSlotEnd(slots)), timeZoneId),
  ];
  return {
    minDate: starts.filter(Boolean).sort().at(-1) as string,
    maxDate: ends.filter(Boolean).sort()[0] as string,
  };
}

export function useCalendarMarkedDates({ choice, step, today, maxDateRange }: Question) {
  const { availableTimeSlots: slots, fetchedMonths, timeInterval, timeZoneId } = choice;
  const { bookingRequestEnabled, isTakenTimeOpen } = choice;

  // These marks don't depend on the wheels, so turning one doesn't make them anew.
  const byAvailability = useMemo(() => {
    const collect = (wanted: Availability) =>
      slots.length
        ? collectDaysByAvailability(wanted, slots, today, maxDateRange, timeInterval, timeZoneId)
        : NONE;
    if (bookingRequestEnabled) {
      return { emptyDays: NONE, badgeDates: NONE, requestDays: collect('notFull') };
    }
    const emptyDays = isTakenTimeOpen
      ? new Set(
          collectShutDays(daysFrom(today, addDaysToDayISO(today, maxDateRange)), {
            ...{ slots, months: fetchedMonths, timeInterval, zone: timeZoneId },
          }),
        )
      : collect('empty');
    return { emptyDays, badgeDates: collect('partiallyFull'), requestDays: NONE };
  }, [
    slots,
    fetchedMonths,
    bookingRequestEnabled,
    isTakenTimeOpen,
    today,
    maxDateRange,
    timeInterval,
    timeZoneId,
  ]);

  return useMemo(() => {
    const bounds = findBounds(choice, today, maxDateRange);
    const markedDates = markDays({ choice, step, today, maxDateRange, ...byAvailability, ...bounds });
    return { markedDates, ...byAvailability, ...bounds };
  }, [choice, step, today, maxDateRange, byAvailability]);
}

interface Findings extends Question {
  emptyDays: Days;
  badgeDates: Days;
  requestDays: Days;
  minDate: string;
  maxDate: string;
}

function markDays(question: Findings) {
  const { choice, step, today, minDate, emptyDays, badgeDates, requestDays } = question;
  const { startDate, endDate } = choice;
  const isReturn = step === 'return';
  const marks: Record<string, DayMark> = {};
  const mark = (days: Iterable<string>, fields: DayMark) => {
    for (const day of days) marks[day] = { ...marks[day], ...fields };
  };

  const taken = choice.isTakenTimeOpen ? { isTaken: true } : OFF;
  mark(emptyDays, taken);
  if (isReturn) {
    mark(collectDaysWithoutDropoff(question), OFF);
    mark(collectDaysAfterSlot(question), taken);
    if (startDate) mark(daysFrom(today, addDaysToDayISO(startDate, -1)), OFF);
  }

  for (const day of startDate ? daysFrom(startDate, endDate ?? startDate) : []) {
    const isBlocked = !endDate && isReturn && cannotReturnOnPickupDay(choice);
    marks[day] = {
      startingDay: day === startDate,
      endingDay: day === endDate,
      ...((isBlocked || (choice.earliestReturn && day < minDate)) && OFF),
    };
  }

  for (const day of requestDays) mark([day], { badge: { variant: 'request' } });
  for (const day of badgeDates) mark([day], { badge: { variant: 'partial' } });
  mark([today], { isToday: true });
  return marks;
}

/** The days on which the return station takes nothing back, as far as its months are known. */
function collectDaysWithoutDropoff({ choice, today, maxDateRange }: Findings) {
  const { dropoffTimeSlots: slots, dropoffFetchedMonths: months, timeInterval, timeZoneId } = choice;
  if (!slots) return NONE;
  const zone = choice.endTimeZoneId ?? timeZoneId;
  const days = daysFrom(today, addDaysToDayISO(today, maxDateRange));
  return collectShutDays(days, { slots, months, timeInterval, zone, isReturn: true });
}

/** The days after the chosen free time, when the vehicle is somebody else's. */
function collectDaysAfterSlot({ choice, maxDate }: Findings): string[] {
  const { startDate, bookingRequestEnabled, availableTimeSlots } = choice;
  const pickup = pickupOf(choice);
  if (bookingRequestEnabled || !startDate || !pickup || !availableTimeSlots.length) return [];
  const freeUntil = findFreeUntil(availableTimeSlots, pickup);
  if (!freeUntil && choice.isTakenTimeOpen) return [];
  const zone = choice.endTimeZoneId ?? choice.timeZoneId;
  const limit = +(freeUntil ?? pickup) - 60_000;
  return daysFrom(addDaysToDayISO(startDate, 1), maxDate).filter(
    (day) => +stationTimeToInstant(day, 0, zone) > limit,
  );
}

function cannotReturnOnPickupDay(choice: Choice) {
  const { startDate, dropoffTimeSlots } = choice;
  if (!startDate || !pickupOf(choice)) return false;
  const isKnown =
    isOnlyFreeOpen(choice) || (dropoffTimeSlots && choice.dropoffFetchedMonths?.includes(monthOf(startDate)));
  return Boolean(isKnown) && !getReturnMinutes({ ...choice, endDate: startDate }).length;
}
