import {
  formatMinutesAsLabel,
  MINUTES_PER_DAY,
  generateTimeSlots as stepsBetween,
} from '#/booking-request/time-slots';
import { stationMoment } from '#/bookings/booking-station';
import { writeMoment } from '#/bookings/filters/period';

/** A stretch of a day, such as "08:00" to "18:00" by the station's clock. */
export interface AvailabilityWindow {
  startTime: string;
  endTime: string;
}

/** How far an extended booking may move its end. */
export interface ProlongationData {
  minProlongationDate: string;
  maxProlongationDate: string;
}

export const DAY_START_TIME = '00:00';
/** The day's last minute. A window that ends with it runs on to midnight. */
export const DAY_END_TIME = '23:59';
export const DEFAULT_TIME_GAP = 60;
export const SUPPORTED_TIME_GAPS = [5, 10, 15, 20, 30, 60];

/** The only slot of a day on which the vehicle has to be back at midnight. */
export const MIDNIGHT_ONLY: AvailabilityWindow = { startTime: DAY_START_TIME, endTime: DAY_START_TIME };
const isMidnightOnly = ([first, ...others]: AvailabilityWindow[] = []) =>
  !others.length && first?.startTime === DAY_START_TIME && first.endTime === DAY_START_TIME;

/** Minutes since midnight. Hours and minutes may have one digit, "9:5", as the current time is written. */
export const minutesOf = (time: string) => {
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  return hours * 60 + minutes;
};

/**
 * The times that a day offers, "HH:mm", at least one gap apart from pick-up to return. `startTime` is the current
 * time where the day is today.
 */
export function generateTimeSlots(
  timeGap: number | undefined,
  startTime: string,
  windows: AvailabilityWindow[] | undefined,
  isSameDay: boolean,
  isToday: boolean,
  isPickup: boolean,
): string[] {
  if (!isPickup && isMidnightOnly(windows)) return [DAY_START_TIME];
  const gap = timeGap && SUPPORTED_TIME_GAPS.includes(timeGap) ? timeGap : DEFAULT_TIME_GAP;
  const earliest = isToday ? minutesOf(startTime) : 0;
  const given = windows?.length ? windows : undefined;

  return (given ?? [{ startTime, endTime: DAY_END_TIME }]).flatMap((window) => {
    const isOpenEnd = window.endTime >= DAY_END_TIME;
    let first = Math.max(minutesOf(window.startTime), earliest);
    let last = isOpenEnd ? MINUTES_PER_DAY - 1 : minutesOf(window.endTime);
    if (given && isPickup && (isSameDay || !isOpenEnd)) last -= gap;
    else if (given && !isPickup && isSameDay) first = Math.ceil(first / gap) * gap + gap;
    return stepsBetween(first, last, gap).map(formatMinutesAsLabel);
  });
}

/** An extended booking ends neither before its old end nor after the next booking begins. */
export function filterTimeSlots(
  slots: string[],
  day: string,
  prolongation?: ProlongationData | null,
  zone?: string,
) {
  if (!prolongation) return slots;
  const boundOn = (instant: string) => {
    const moment = stationMoment(instant, zone);
    return moment.format('YYYY-MM-DD') === day.slice(0, 10) ? moment.format('HH:mm') : undefined;
  };
  const least = boundOn(prolongation.minProlongationDate) ?? DAY_START_TIME;
  const most = boundOn(prolongation.maxProlongationDate) ?? DAY_END_TIME;
  return slots.filter((slot) => slot >= least && slot <= most);
}

/** A day and time as a text with the station's offset, such as "2024-06-05T09:00:00+02:00". */
export const createDate = (day: string, time?: string | null, zone?: string) =>
  writeMoment(day, time?.includes(':') ? time : DAY_START_TIME, zone);

/** "Jun 5, 9:00 - Jun 6, 18:00", each by the clock of its station. */
export const buildHeaderTimeDateString = (start: string, end: string, zone?: string, endZone = zone) =>
  [stationMoment(start, zone), stationMoment(end, endZone)]
    .map((moment) => moment.format('MMM D, H:mm'))
    .join(' - ');
