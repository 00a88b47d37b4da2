import { now } from '#/foundation/clock';
import { toEpochMs } from '#/foundation/time-spans';

/** Nobody can book for a time that has begun. */
export function isCalendarFilterExpired({ startTime }: { startTime?: string } = {}, at = now()) {
  const start = toEpochMs(startTime);
  return start !== undefined && start <= at;
}
