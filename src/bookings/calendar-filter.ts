import { now } from '#/foundation/dates/clock';
import { toEpochMs } from '#/foundation/dates/time-spans';

/** Whether the period has begun: nobody can book it any more. */
export function isCalendarFilterExpired({ startTime }: { startTime?: string } = {}, at = now()) {
  const start = toEpochMs(startTime);
  return start !== undefined && start <= at;
}
