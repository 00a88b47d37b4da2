import { getPickupMinutes, getReturnMinutes } from '#/booking-request/date-time/minutes';
import { addDaysToDayISO, instantToStationTime, type Zone } from '#/booking-request/station-time';
import { parseHHmmToMinutes, roundDownToStep, roundUpToStep } from '#/booking-request/time-slots';
import { now } from '#/foundation/dates/clock';

/** Days are texts such as "2024-06-05", times minutes since midnight, both by the stations' clocks. */
export interface ChosenDays {
  startDay?: string;
  endDay?: string;
}

/** The first tap sets the start, the second the end. A day too far from the start begins a new period. */
export function chooseDay({ startDay, endDay }: ChosenDays, day: string, maxDateRange: number): ChosenDays {
  const isEnd = startDay && !endDay && day >= startDay && day <= addDaysToDayISO(startDay, maxDateRange);
  return isEnd ? { startDay, endDay: day } : { startDay: day };
}

/** How a day lies in the chosen period; nothing outside of it. */
export function markDay(day: string, { startDay, endDay }: ChosenDays) {
  if (!startDay || day < startDay || day > (endDay ?? startDay)) return undefined;
  return { startingDay: day === startDay, endingDay: day === endDay };
}

const monthNumber = (day: string) => 12 * Number(day.slice(0, 4)) + Number(day.slice(5, 7));
export const monthsBetween = (first: string, last: string) => monthNumber(last) - monthNumber(first);

export const STEP = 15;
const USUAL_PICK_UP = 8 * 60;

export interface TimeRange {
  from: number;
  to: number;
}

interface Wishes {
  /** "HH:mm" */
  preselectedStartingTime?: string;
  preselectedEndingTime?: string;
}

/** The times that the wheels show first. */
export function firstTimes(startDay: string | undefined, zone: Zone, wishes: Wishes = {}): TimeRange {
  const pickUp = parseHHmmToMinutes(wishes.preselectedStartingTime) ?? USUAL_PICK_UP;
  const end = parseHHmmToMinutes(wishes.preselectedEndingTime) ?? pickUp + 60;
  const { dayISO, minutes } = instantToStationTime(now(), zone);
  const from = startDay === dayISO ? Math.max(pickUp, roundUpToStep(minutes, STEP)) : pickUp;
  return { from: roundDownToStep(from, STEP), to: roundUpToStep(Math.max(end, from + STEP), STEP) };
}

/** The times that a day offers: all that aren't over. The operator decides what becomes of them. */
export function timesOn({ startDay, endDay }: ChosenDays, timeZoneId: Zone, endTimeZoneId: Zone) {
  const choice = {
    ...{ startDate: startDay, endDate: endDay, timeZoneId, endTimeZoneId },
    timeInterval: STEP,
    bookingRequestEnabled: true,
    availableTimeSlots: [],
  };
  return { pickUps: getPickupMinutes(choice), returns: getReturnMinutes(choice) };
}

/** The wished time, or the next that is still offered. */
export const closestTime = (times: number[], wish: number) =>
  times.find((time) => time >= wish) ?? times.at(-1);
