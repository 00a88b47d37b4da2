/*
 * Turns a flat list of opening and closing entries into shifts per weekday, and answers from these
 * whether a place is open, when it opens next and which lines to show. `mapTimeEntriesToDaysInfo`
 * has to run first, as the other functions, except `checkIsAlwaysOpen`, work on its result or a
 * day of it. Times stay zero-padded texts, so comparing and sorting them as text follows the
 * clock. Today and now are taken in the station's time zone.
 */
import { DAYS } from '#/foundation/constants';
import type { OpeningTimeEntry } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { stationMoment } from './booking-station';

export type { OpeningTimeEntry };

/** When stations, chargers and points of interest are open. All that shows opening hours reads them here. */

export const TIME_STATE_OPEN = 'OPEN';
/** @public */
export const TIME_STATE_CLOSE = 'CLOSE';

/**
 * Either end may be missing, since the ends arrive as separate entries.
 */
interface Shift {
  openingTime?: string | null;
  closingTime?: string | null;
}
type CompleteShift = { [Time in keyof Shift]-?: string };
export interface DayInfo {
  shifts: Shift[];
}
/** The days by the names of the weekdays; a day without entries is missing. */
export type DaysInfo = Record<string, DayInfo | undefined>;

export interface HoursLabels {
  alwaysOpen: string;
  closed: string;
}

/**
 * A function, so the texts are looked up at each call and not once at loading.
 */
const bookingHoursLabels = (): HoursLabels => ({
  alwaysOpen: strings('Bookings.alwaysOpen'),
  closed: strings('Bookings.closed'),
});

const MIDNIGHT = '00:00';

/** Today's weekday at the place; 0 is Monday. */
export const getTodayIndex = (timeZone?: string) => (stationMoment(undefined, timeZone).day() + 6) % 7;

/**
 * Wraps at both ends: with seven days, -1 becomes 6, the Sunday, and 7 becomes 0, the Monday.
 */
const dayFrom = (index: number) => DAYS[(index + DAYS.length) % DAYS.length] as string;

/**
 * No list gives null, while an empty list gives an empty map, which `checkIsOpenNow` treats as
 * always open.
 */
export function mapTimeEntriesToDaysInfo(entries?: OpeningTimeEntry[] | null): DaysInfo | null {
  if (!entries) return null;
  const days: Record<string, Shift[]> = {};
  for (const { day, time, state, slotNumber } of entries) {
    days[day] ??= [];
    const shifts = days[day];
    // Both ends with the same slot number meet in one shift, whichever comes first; a missing
    // number counts as 0.
    const shift = shifts[slotNumber ?? 0] ?? {};
    shifts[slotNumber ?? 0] = shift;
    const isOpening = state === TIME_STATE_OPEN;
    // An opening without a time stands for the whole day and sets both ends.
    if (isOpening && !time) Object.assign(shift, { openingTime: MIDNIGHT, closingTime: MIDNIGHT });
    else shift[isOpening ? 'openingTime' : 'closingTime'] = time?.slice(0, 5);
  }
  // The shifts lose their numbers, which may leave gaps.
  return Object.fromEntries(Object.entries(days).map(([day, shifts]) => [day, { shifts: shifts.flat() }]));
}

const isComplete = (shift: Shift): shift is CompleteShift => Boolean(shift.openingTime && shift.closingTime);
const completeShifts = (day?: DayInfo) => day?.shifts.filter(isComplete) ?? [];

const lineOf = (shift: Shift, { alwaysOpen, closed }: HoursLabels) => {
  if (!isComplete(shift)) return closed;
  const isWholeDay = shift.openingTime === MIDNIGHT && shift.closingTime === MIDNIGHT;
  return isWholeDay ? alwaysOpen : `${shift.openingTime} - ${shift.closingTime}`;
};

export const isDayOpen = (day?: DayInfo) => completeShifts(day).length > 0;

/**
 * Keeps incomplete shifts, each as a closed line, whereas `getTodaysWorkingHoursLines` leaves them
 * out.
 */
export const getDayHoursLines = (day?: DayInfo, labels = bookingHoursLabels()) =>
  day?.shifts.length ? day.shifts.map((shift) => lineOf(shift, labels)) : [labels.closed];

/**
 * Whether a place names any hours. One that names none is always open; one that names some is closed on its other
 * days.
 */
const hasHours = (daysInfo: DaysInfo) => Object.keys(daysInfo).length > 0;

export function getTodaysWorkingHoursLines(
  daysInfo: DaysInfo | null | undefined,
  timeZone?: string,
  labels = bookingHoursLabels(),
) {
  if (!daysInfo || !hasHours(daysInfo)) return [labels.alwaysOpen];
  const shifts = completeShifts(daysInfo[dayFrom(getTodayIndex(timeZone))]);
  return shifts.length ? shifts.map((shift) => lineOf(shift, labels)) : [labels.closed];
}

/**
 * The comparison is strict, so an opening at the very minute of `after` doesn't count. The empty
 * default lets every time through.
 */
const earliestOpening = (day?: DayInfo, after = '') =>
  completeShifts(day)
    .map(({ openingTime }) => openingTime)
    .filter((time) => time > after)
    .sort()[0];

/** When the place opens next, from today on unless another day is given. Looks no further than a week. */
export function getNextOpening(
  daysInfo: DaysInfo | null | undefined,
  timeZone?: string,
): { day?: string; time: string } | null {
  if (!daysInfo) return null;
  const today = getTodayIndex(timeZone);
  const later = earliestOpening(daysInfo[dayFrom(today)], stationMoment(undefined, timeZone).format('HH:mm'));
  if (later) return { time: later };
  // Stops before the same weekday comes round again: with seven days it looks at the six after
  // today.
  for (let ahead = 1; ahead < DAYS.length; ahead++) {
    const day = dayFrom(today + ahead);
    const time = earliestOpening(daysInfo[day]);
    if (time) return { day, time };
  }
  return null;
}

export const checkIsAlwaysOpen = (entries: OpeningTimeEntry[]) =>
  entries.every(({ state, time }) => state === TIME_STATE_OPEN && !time);

export function checkIsOpenNow(daysInfo: DaysInfo | null | undefined, timeZone?: string) {
  if (!daysInfo) return false;
  if (!hasHours(daysInfo)) return true;
  const today = getTodayIndex(timeZone);
  // Down to the millisecond, so that a shift until 18:00 includes 18:00:00.000 but not
  // 18:00:00.001.
  const time = stationMoment(undefined, timeZone).format('HH:mm:ss.SSS');
  const exactly = (minute: string) => `${minute}:00.000`;
  // 22:00-06:00 runs past midnight because "06:00" sorts before "22:00". A whole day has equal
  // ends and is named separately, or it would close at its first moment.
  const isOvernight = ({ openingTime, closingTime }: CompleteShift) =>
    closingTime < openingTime || (openingTime === MIDNIGHT && closingTime === MIDNIGHT);

  const isOpenSinceToday = completeShifts(daysInfo[dayFrom(today)]).some(
    (shift) =>
      time >= exactly(shift.openingTime) && (isOvernight(shift) || time <= exactly(shift.closingTime)),
  );
  // A night shift belongs to the day it began: at 03:00 on Tuesday, Monday's 22:00-06:00 still
  // holds, as 03:00 is before its closing.
  return (
    isOpenSinceToday ||
    completeShifts(daysInfo[dayFrom(today - 1)]).some(
      (shift) => isOvernight(shift) && time <= exactly(shift.closingTime),
    )
  );
}
