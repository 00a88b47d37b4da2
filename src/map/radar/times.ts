import type { Dayjs } from 'dayjs';
import { dayjs } from '#/foundation/dates';
import type { LngLat, Radar } from '#/foundation/records';

/** The pattern in which the backend writes and reads times: the rider's own, with its distance from UTC. */
export const RADAR_TIME = 'YYYY-MM-DD[T]HH:mm:ssZ';
export const getDate = (text: string) => dayjs(text, RADAR_TIME);

/** A rider has one radar at most. */
export const getActiveRadar = (radars?: Radar[]): Partial<Radar> => radars?.[0] ?? {};

export function getRadarData(radars?: Radar[]): {
  radius: number;
  datetime: Dayjs | '';
  coordinates: LngLat | [null, null];
} {
  const { radius = -1, startTime, position } = getActiveRadar(radars);
  return {
    radius,
    datetime: startTime ? getDate(startTime) : '',
    coordinates: position?.coordinates ?? [null, null],
  };
}

export const mergeDateAndTime = (date: Dayjs, time: Dayjs) =>
  date.hour(time.hour()).minute(time.minute()).second(0).millisecond(0);

export function clampDate(value: Dayjs, min?: Dayjs, max?: Dayjs) {
  if (min && value.isBefore(min)) return min;
  return max && value.isAfter(max) ? max : value;
}
