import { DateTime } from 'luxon';
import { now } from './clock';

/** ISO text or milliseconds since 1970. */
export type Time = string | number | null | undefined;

export function toEpochMs(time: Time): number | undefined {
  const ms = typeof time === 'string' ? DateTime.fromISO(time).toMillis() : time;
  return Number.isFinite(ms) ? (ms as number) : undefined;
}

const wholeSeconds = (from: number, to: number) => Math.max(0, Math.trunc((to - from) / 1000));

/** "05:09", from one hour on "01:05:09". */
export function formatDuration(seconds: number) {
  const left = Number.isFinite(seconds) ? Math.max(0, Math.floor(seconds)) : 0;
  const fields = [Math.floor((left % 3600) / 60), left % 60];
  if (left >= 3600) fields.unshift(Math.floor(left / 3600));
  return fields.map((field) => String(field).padStart(2, '0')).join(':');
}

/** Never more than the whole span, so that a phone whose clock is behind doesn't promise extra time. */
export function secondsRemaining({ endTime, startTime }: { endTime: Time; startTime?: Time }) {
  const end = toEpochMs(endTime);
  if (end === undefined) return 0;
  const start = toEpochMs(startTime);
  const left = wholeSeconds(now(), end);
  return start === undefined ? left : Math.min(left, wholeSeconds(start, end));
}

export function secondsElapsed(start: Time, end: Time = now()) {
  const from = toEpochMs(start);
  const to = toEpochMs(end);
  return from === undefined || to === undefined ? 0 : wholeSeconds(from, to);
}

/** An unreadable time counts as passed. */
export const hasTimePassed = (time: Time) => (toEpochMs(time) ?? 0) <= now();
