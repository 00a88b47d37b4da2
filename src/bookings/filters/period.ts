import { DateTime } from 'luxon';
import { clockAt } from '#/foundation/dates';
import { now } from '#/foundation/dates/clock';
import { firstOf } from '#/foundation/dates/zones';
import type { Branch } from '#/foundation/records';

/** A day, such as "2026-05-04". */
export type Day = string;
/** A time, such as "10:30". */
export type Clock = string;

export interface Period {
  start?: Day;
  end?: Day;
}

const isOpen = ({ state }: Branch) => state === 'OPERATIONAL' || state === 'HIBERNATION';

/** The time zone in which the rider chooses: that of most stations, wherever the phone is. */
export function zoneOfStations(stations: readonly Branch[]) {
  const counts = new Map<string, number>();
  for (const { timeZoneId } of stations.filter(isOpen)) {
    if (timeZoneId) counts.set(timeZoneId, (counts.get(timeZoneId) ?? 0) + 1);
  }
  return [...counts].sort(([, some], [, others]) => others - some)[0]?.[0];
}

const placeTime = (at: number, zone?: string) => {
  const there = DateTime.fromMillis(at, { zone });
  return there.isValid ? there : DateTime.fromMillis(at);
};

/** The first time that can be chosen: the next full hour. */
export const firstMoment = (zone?: string) => placeTime(now(), zone).plus({ hours: 1 }).startOf('hour');

/** The period after a tap on a day. The first tap begins it, the second ends it, and the third begins another. */
export function afterTap({ start, end }: Period, day: Day): Period {
  return !start || end || day < start ? { start: day } : { start, end: day };
}

export function clocksOf(day: Day | undefined, minutes: number, zone?: string): Clock[] {
  const first = firstMoment(zone);
  const earliest = day === first.toISODate() ? first.toFormat('HH:mm') : '00:00';
  const all: Clock[] = [];
  for (let minute = 0; minute < 24 * 60; minute += minutes) {
    all.push(`${`${Math.floor(minute / 60)}`.padStart(2, '0')}:${`${minute % 60}`.padStart(2, '0')}`);
  }
  return all.filter((clock) => clock >= earliest && (!day || isShown(day, clock, zone)));
}

/** Whether the place's clock shows this time on that day: in one night of spring it skips an hour. */
export const isShown = (day: Day, clock: Clock, zone?: string) =>
  writeMoment(day, clock, zone).startsWith(`${day}T${clock}`);

/** The moment with the offset of the place, as the backend and the map read it: "2025-03-07T10:00:00+01:00". */
export function writeMoment(day: Day, clock: Clock, zone?: string) {
  const there = DateTime.fromISO(`${day}T${clock}`, { zone });
  const time = there.isValid ? there : DateTime.fromISO(`${day}T${clock}`);
  return firstOf(time).toFormat("yyyy-MM-dd'T'HH:mm:ssZZ");
}

/** The moment by the clock of the place at which it was chosen. */
export function readMoment(moment: string, dateFormat: string) {
  const { offset } = DateTime.fromISO(moment, { setZone: true });
  return clockAt(moment, offset).format(`${dateFormat}, HH:mm`);
}
