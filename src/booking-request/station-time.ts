import { DateTime, IANAZone } from 'luxon';
import { stationMoment } from '#/bookings/booking-station';
import { WALL_TIME } from '#/bookings/wall-time';
import { formatDateString } from '#/foundation/dates';
import { firstOf } from '#/foundation/dates/zones';

/**
 * The time zone of a station. Bookings are stored with instants, while riders choose days and times by the
 * station's wall clock; this file converts between the two. Where the zone is missing or unknown, the phone's own
 * stands in.
 */

export type Zone = string | null | undefined;
/** A date, milliseconds, or a text with its offset. */
export type Instant = Date | number | string;

export interface StationTime {
  /** "yyyy-MM-dd", in the station's calendar. */
  dayISO: string;
  /** Minutes since the station's midnight, by the clock on its wall. */
  minutes: number;
}

export const MINUTES_PER_DAY = 1440;

/** Zones are looked up once for each name: calendars ask for every day and slot. */
const usableZone = (zone: Zone) => (zone && IANAZone.create(zone).isValid ? zone : 'system');

const toMillis = (instant: Instant) =>
  typeof instant === 'string' ? DateTime.fromISO(instant).toMillis() : Number(instant);

const at = (instant: Instant, zone: Zone) =>
  DateTime.fromMillis(toMillis(instant), { zone: usableZone(zone) });

/** The instant of a station's day and minute. More minutes than a day has lead into the days that follow. */
export function stationTimeToInstant(dayISO: string, minutes: number, zone?: Zone): Date {
  const days = Math.floor(minutes / MINUTES_PER_DAY);
  const [year, month, day] = (days ? addDaysToDayISO(dayISO, days) : dayISO).split('-').map(Number);
  const rest = minutes - days * MINUTES_PER_DAY;
  return firstOf(
    DateTime.fromObject(
      { year, month, day, hour: Math.floor(rest / 60), minute: rest % 60 },
      { zone: usableZone(zone) },
    ),
  ).toJSDate();
}

export function instantToStationTime(instant: Instant, zone?: Zone): StationTime {
  const there = at(instant, zone);
  return { dayISO: there.toFormat('yyyy-MM-dd'), minutes: there.hour * 60 + there.minute };
}

/** Writes an instant by the station's clock, with Unicode's letters, such as "dd MMM - HH:mm". */
export const formatInStationTz = (instant: Instant, pattern: string, zone?: Zone) =>
  formatDateString(stationMoment(new Date(toMillis(instant)), zone ?? undefined), pattern) as string;

/** The time as the availability service expects it: the station's wall clock, without an offset. */
export const formatWallTimeForApi = (instant: Instant, zone?: Zone) =>
  formatInStationTz(instant, WALL_TIME, zone);

/** The first and the last instant of a month such as "2025-12". */
export function monthWindowInZone(month: string, zone?: Zone) {
  const next = DateTime.fromISO(`${month}-01`, { zone: 'utc' }).plus({ months: 1 }).toFormat('yyyy-MM-dd');
  return {
    startTime: stationTimeToInstant(`${month}-01`, 0, zone),
    endTime: lastInstantBefore(next, zone),
  };
}

/**
 * The last instant before a day begins. Some days have 23 or 25 hours, so a day's end is only found from the
 * midnight that follows it.
 */
export const lastInstantBefore = (dayISO: string, zone?: Zone) =>
  new Date(stationTimeToInstant(dayISO, 0, zone).getTime() - 1);

export const addDaysToDayISO = (dayISO: string, days: number) =>
  DateTime.fromISO(dayISO, { zone: 'utc' }).plus({ days }).toFormat('yyyy-MM-dd');
