import type { AvailableDay } from '#/backend/endpoints';
import { addDaysToDayISO } from '#/booking-request/station-time';
import { stationMoment } from '#/bookings/booking-station';
import { BRANCH_STATES, BRANCH_TYPES } from '#/foundation/constants';
import { dayjs } from '#/foundation/dates';
import { now } from '#/foundation/dates/clock';
import { offsetAt } from '#/foundation/dates/zones';
import type { Branch } from '#/foundation/records';
import { type FreeDay, toReturnClock } from './return-clock';
import {
  DAY_END_TIME,
  DAY_START_TIME,
  generateTimeSlots,
  MIDNIGHT_ONLY,
  type ProlongationData,
} from './time-slots';

/** What the month list draws of a day. */
export interface DayRecord extends FreeDay {
  currentDay?: boolean;
  startingDay?: boolean;
  endingDay?: boolean;
  rangeDay?: boolean;
  /** The day on which a booking that is now extended would have ended. */
  minEndDay?: boolean;
  date?: string;
}

/** The records of days, by texts such as "2024-06-05". */
export type DayMap = Record<string, DayRecord>;

/** What the marks are made from. */
export interface ChosenDays {
  availabilityDates: DayMap;
  disabledDates: DayMap;
  markedDates: DayMap;
  startingDay?: string;
  endingDay?: string;
  prolongationData?: ProlongationData | null;
  maxPossibleEndDay?: DayRecord | null;
  /** A changed booking shows its own days until the rider taps another. */
  showsEditData?: boolean;
  timeZoneId?: string;
  /** The return station's zone, where its clock is another one. */
  endTimeZoneId?: string;
}

const DAY = 'YYYY-MM-DD';

/** Midnight by the phone's clock. @public */
export const parseISODateString = (day: string) => {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  return new Date(year, month - 1, date);
};
/** @public */
export const getISODateString = (date: Date) => dayjs(date).format(DAY);

/** How many months follow the station's current one in the list. */
export function getMaxMonthRangeFromDays(days: number, zone?: string) {
  const today = stationMoment(null, zone);
  const last = today.add(days, 'day');
  return 12 * (last.year() - today.year()) + last.month() - today.month();
}

/** The days from `first` up to the one before `last`. */
function daysBetween(first: string, last: string) {
  const days: string[] = [];
  for (let day = first; day < last; day = addDaysToDayISO(day, 1)) days.push(day);
  return days;
}

const offAll = (days: string[]): DayMap => Object.fromEntries(days.map((day) => [day, { disableDay: true }]));

/** Marks the past, and the days too far ahead, as closed. */
export function markOutOfBoundsDisabledDates(
  maxDays: number,
  maxProlongationDate?: string | null,
  zone?: string,
  endZone = zone,
) {
  const today = stationMoment(null, zone);
  const last = today.add(maxDays, 'day');
  const limits = [last.format(DAY)];
  if (maxProlongationDate) limits.push(stationMoment(maxProlongationDate, endZone).add(1, 'day').format(DAY));
  return offAll([
    ...daysBetween(today.startOf('month').format(DAY), today.format(DAY)),
    ...daysBetween(limits.sort()[0] as string, last.endOf('month').add(1, 'day').format(DAY)),
  ]);
}

const DAY_MS = 24 * 60 * 60 * 1000;
const QUARTERS = [0, 90, 180, 270];

/** The zone in which riders can choose for all stations at once, if there is one. */
export function resolveUniformStationZone(branches?: readonly Branch[] | null) {
  const zones = (branches ?? [])
    .filter(
      ({ state, types = [] }) =>
        (state === BRANCH_STATES.OPERATIONAL || state === BRANCH_STATES.HIBERNATION) &&
        (types.includes(BRANCH_TYPES.BOOKING_TIMESLOT) || types.includes(BRANCH_TYPES.STATION_BASED)),
    )
    .map(({ timeZoneId }) => timeZoneId);
  const clocks = zones.map((zone) => {
    const offsets = QUARTERS.map((days) => offsetAt(now() + days * DAY_MS, zone));
    return offsets[0] === undefined ? undefined : offsets.join('|');
  });
  return clocks[0] !== undefined && new Set(clocks).size === 1 ? String(zones[0]) : undefined;
}

export const convertAvailabilityDatesListToMap = (entries: AvailableDay[]): DayMap =>
  Object.fromEntries(
    entries.map(({ date, availableState, availableSlots }) => [
      date,
      {
        disableDay: availableState === 'UNAVAILABLE',
        partiallyAvailableDay: availableState === 'PARTIALLY_AVAILABLE',
        availableSlots,
      },
    ]),
  );

/** The current time is written without leading zeros. */
export function clockOn(day: string, zone?: string) {
  const current = stationMoment(null, zone);
  const isToday = current.format(DAY) === day;
  return { isToday, from: isToday ? current.format('H:m') : DAY_START_TIME };
}

/** All that the month list draws, from what is free and what the rider has chosen. */
export function buildMarkedDates(state: ChosenDays, timeGap?: number): DayMap {
  const { startingDay, endingDay, prolongationData, maxPossibleEndDay, timeZoneId: zone } = state;
  const { availabilityDates, endTimeZoneId: endZone = zone } = state;
  // Once the rider knows when the trip begins, the days are those on which it can end.
  const isReturn = startingDay && !state.showsEditData;
  const free = isReturn ? toReturnClock(availabilityDates, zone, endZone) : availabilityDates;
  const marks: DayMap = { ...free, ...state.disabledDates };
  const mark = (days: string[], fields: DayRecord) => {
    for (const day of days) marks[day] = { ...marks[day], ...fields };
  };
  const today = stationMoment(null, zone).format(DAY);
  const firstOfMonth = `${today.slice(0, 7)}-01`;

  const isOver = () =>
    !generateTimeSlots(timeGap, clockOn(today, zone).from, marks[today]?.availableSlots, false, true, true)
      .length;
  mark([today], {
    currentDay: true,
    disableDay: Boolean(marks[today]?.disableDay || (!startingDay && timeGap && isOver())),
  });
  if (startingDay) mark([startingDay], { startingDay: true });
  if (endingDay) mark([endingDay], { endingDay: true });
  if (prolongationData) {
    const oldEnd = stationMoment(prolongationData.minProlongationDate, endZone).format(DAY);
    mark([oldEnd], { minEndDay: true });
    if (startingDay) {
      mark(daysBetween(startingDay, oldEnd), { disableDay: true });
      mark(daysBetween(addDaysToDayISO(startingDay, 1), oldEnd), { rangeDay: true });
    }
  }
  if (startingDay && endingDay) {
    mark(daysBetween(addDaysToDayISO(startingDay, 1), endingDay), { rangeDay: true });
  }
  if (maxPossibleEndDay?.date) mark([maxPossibleEndDay.date], maxPossibleEndDay);
  if (state.showsEditData) return marks;

  if (startingDay) mark(daysBetween(firstOfMonth, startingDay), { disableDay: true });
  if (endingDay && maxPossibleEndDay?.date) {
    const first = addDaysToDayISO(endingDay, 1);
    mark(daysBetween(first, addDaysToDayISO(maxPossibleEndDay.date, 1)), { disableDay: true });
  }
  return marks;
}

/** The latest day on which a vehicle picked up on the chosen day can come back. */
export function findMaxPossibleEndDay({ startingDay, markedDates }: ChosenDays): DayRecord | null {
  if (!startingDay) return null;
  const first = markedDates[startingDay];
  const lastWindow = first?.availableSlots?.at(-1);
  if (first?.partiallyAvailableDay && lastWindow && lastWindow.endTime < DAY_END_TIME) {
    return { startingDay: true, date: startingDay, availableSlots: first.availableSlots };
  }
  const days = Object.keys(markedDates).filter((day) => day > startingDay);
  for (const date of days.sort()) {
    const day = markedDates[date];
    const midnight = { date, availableSlots: [MIDNIGHT_ONLY] };
    if (day?.disableDay) return { disableDay: false, ...midnight };
    if (!day?.partiallyAvailableDay) continue;
    // By the return station's clock, a late pick-up can lie on the next day. Before it, nothing is free there.
    const hasPickUp = first?.disableDay && date === days[0];
    return hasPickUp || day.availableSlots?.[0]?.startTime === DAY_START_TIME
      ? { ...day, date }
      : { partiallyAvailableDay: false, ...midnight };
  }
  return null;
}
