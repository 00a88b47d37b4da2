import { now } from './clock';
import { toMillis } from './zones';

/** A time as ISO text or in milliseconds since 1970. */
export type Time = string | number | null | undefined;

export function toEpochMs(time: Time): number | undefined {
  const ms = typeof time === 'string' ? toMillis(time) : time;
  return Number.isFinite(ms) ? (ms as number) : undefined;
}

const wholeSeconds = (from: number, to: number) => Math.max(0, Math.trunc((to - from) / 1000));

/** Writes a duration as "05:09", from one hour on as "01:05:09". */
export function formatDuration(seconds: number) {
  const left = Number.isFinite(seconds) ? Math.max(0, Math.floor(seconds)) : 0;
  const fields = [Math.floor((left % 3600) / 60), left % 60];
  if (left >= 3600) fields.unshift(Math.floor(left / 3600));
  return fields.map((field) => String(field).padStart(2, '0')).join(':');
}

/**
 * Seconds until the end, but never more than the whole span: a phone whose clock is behind must not promise
 * extra time.
 */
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

/** Whether the time has passed; an unreadable one counts as passed. */
export const hasTimePassed = (time: Time) => (toEpochMs(time) ?? 0) <= now();
