import { weakMapMemoize } from '@reduxjs/toolkit';
import { instantToStationTime, stationTimeToInstant } from '#/booking-request/station-time';
import {
  formatMinutesAsLabel,
  MINUTES_PER_DAY,
  mergeContiguousTimeSlots,
} from '#/booking-request/time-slots';
import { type AvailabilityWindow, DAY_END_TIME, DAY_START_TIME, minutesOf } from './time-slots';

/** What a station has free on a day. */
export interface FreeDay {
  /** The day is crossed out, and can't be tapped. */
  disableDay?: boolean;
  partiallyAvailableDay?: boolean;
  /** The free stretches of the day; without any, the whole day is free. */
  availableSlots?: AvailabilityWindow[];
}

const ALL_DAY = { startTime: DAY_START_TIME, endTime: DAY_END_TIME };

const windowsOf = ({ disableDay, availableSlots }: FreeDay) => {
  if (disableDay) return [];
  return availableSlots?.length ? availableSlots : [ALL_DAY];
};

/**
 * What is free, by the clock of the return station. What London lends until midnight comes back to Vienna until one in
 * the morning.
 */
function turn(days: Record<string, FreeDay>, zone?: string, endZone?: string) {
  if (endZone === zone) return days;
  const at = (day: string, minutes: number, there?: string) =>
    stationTimeToInstant(day, minutes, there).toISOString();
  const free = mergeContiguousTimeSlots(
    Object.entries(days).flatMap(([day, record]) =>
      windowsOf(record).map(({ startTime, endTime }) => ({
        startTime: at(day, minutesOf(startTime), zone),
        endTime: at(day, endTime >= DAY_END_TIME ? MINUTES_PER_DAY : minutesOf(endTime), zone),
      })),
    ),
  );
  const clock = (instant: string) => formatMinutesAsLabel(instantToStationTime(instant, endZone).minutes);
  const turned = Object.keys(days).map((day): [string, FreeDay] => {
    const [begin, end] = [at(day, 0, endZone), at(day, MINUTES_PER_DAY, endZone)];
    const availableSlots = free
      .filter(({ startTime, endTime }) => startTime < end && endTime > begin)
      .map(({ startTime, endTime }) => ({
        startTime: startTime > begin ? clock(startTime) : DAY_START_TIME,
        endTime: endTime < end ? clock(endTime) : DAY_END_TIME,
      }));
    const isWhole = availableSlots.some(
      ({ startTime, endTime }) => startTime === DAY_START_TIME && endTime === DAY_END_TIME,
    );
    return [day, { disableDay: !availableSlots.length, partiallyAvailableDay: !isWhole, availableSlots }];
  });
  return Object.fromEntries(turned);
}

/** Each tap on a day asks for it several times. */
export const toReturnClock = weakMapMemoize(turn);
