import { now } from '#/foundation/dates/clock';
import { toEpochMs } from '#/foundation/dates/time-spans';

/** Nobody can book for a time that has begun. */
export function isCalendarFilterExpired({ startTime }: { startTime?: string } = {}, at = now()) {
  const start = toEpochMs(startTime);
  return start !== undefined && start <= at;
}
