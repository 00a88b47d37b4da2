import dayjs, { type ConfigType, type PluginFunc } from 'dayjs';
import advancedFormat from 'dayjs/plugin/advancedFormat';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import duration, { type DurationUnitType } from 'dayjs/plugin/duration';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import relativeTime from 'dayjs/plugin/relativeTime';
import utc from 'dayjs/plugin/utc';
import { strings } from '../texts/translations';
import { now } from './clock';

/** Operators write the locale's time as "lt", beside "l", "ll" and "lll". */
const shortTime: PluginFunc = (_options, { prototype }) => {
  const { format } = prototype;
  prototype.format = function (template) {
    return format.call(
      this,
      template?.replace(/(\[[^\]]*\])|\blt\b/g, (_, quoted) => quoted ?? 'LT'),
    );
  };
};

dayjs.extend(duration);
dayjs.extend(relativeTime);
dayjs.extend(utc);
dayjs.extend(customParseFormat);
dayjs.extend(localizedFormat);
dayjs.extend(advancedFormat);
dayjs.extend(shortTime);

/** Import `dayjs` from here: the app's named formats are only known after this module. */
export { dayjs };

/**
 * What a clock shows that is so many minutes ahead of UTC. It is for writing and for counting days, and no instant
 * any more. It goes by UTC, since the phone's own clock may skip the very hour that is to be shown.
 */
export const clockAt = (instant: ConfigType, minutesAhead: number) =>
  dayjs.utc(dayjs(instant).valueOf()).add(minutesAhead, 'minute');

/** Time since the start, such as "59 min" or "1 h 15 min". */
export function getDuration(start: ConfigType) {
  const minutes = Math.trunc((now() - dayjs(start).valueOf()) / 60_000);
  const rest = (value: number) => `${value} ${strings('Map.minutesShort')}`;
  if (minutes < 60) return rest(minutes);
  return `${Math.trunc(minutes / 60)} ${strings('Map.hoursShort')} ${rest(minutes % 60)}`;
}

/** A duration in the rider's language: "an hour" for 60 "MINUTES". */
export const getDurationInWords = (count: number, unit = 'MINUTES') =>
  dayjs.duration(count, unit.toLowerCase() as DurationUnitType).humanize();

/** A time of the backend as a text. Some backends count milliseconds. */
export const timeText = (serverTime: string | number) =>
  typeof serverTime === 'number' ? (new Date(serverTime).toJSON() ?? '') : serverTime;

/** Formats a time of the backend. Those are in UTC, whatever stands between and behind their numbers. */
export function getFormattedDate(serverTime: string | number, format: string) {
  const [year, month = 1, day = 1, ...time] = (timeText(serverTime).match(/\d+/g) ?? []).map(Number);
  const [hours = 0, minutes = 0, seconds = 0] = time;
  return dayjs(Date.UTC(year, month - 1, day, hours, minutes, seconds)).format(format);
}

/** Formats a date by a pattern with Unicode's letters. What is no date comes back as it is. */
export function formatDateString<Value extends ConfigType>(value: Value, pattern = 'MMM dd, yyyy') {
  const date = dayjs(value ?? null);
  if (!date.isValid()) return value;
  const letters: Record<string, string> = { y: 'Y', d: 'D', E: 'd' };
  return date.format(
    pattern.replace(/'([^']*)'|[ydE]/g, (token, quoted) =>
      quoted === undefined ? letters[token] : `[${quoted}]`,
    ),
  );
}

/** Today and the next `days` days. @public */
export const getRange = (days: number) =>
  Array.from({ length: days + 1 }, (_, index) => dayjs(now()).add(index, 'day').format('ddd, DD MMM YY'));

export const checkIfDateIsToday = (date?: ConfigType) =>
  Boolean(date) && dayjs(date).isSame(dayjs(now()), 'day');

/** The format for a booking's times; one that begins and ends today needs no date. @public */
export const getBookingStartEndDateFormat = (start?: ConfigType, end?: ConfigType) =>
  checkIfDateIsToday(start) && checkIfDateIsToday(end)
    ? strings('Bookings.todayBookingsTimeFormat') || 'LT'
    : strings('Bookings.upcomingBookingsTimeFormat') || 'lll';
