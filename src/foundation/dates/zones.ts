import { DateTime } from 'luxon';

/** The instant of an ISO text in milliseconds; NaN when the text is no time. */
export const toMillis = (text: string) => DateTime.fromISO(text).toMillis();

/** The first of the two instants at which a clock shows this, in the night in which it is set back. */
export const firstOf = (time: DateTime) => time.getPossibleOffsets()[0] ?? time;

/** How many minutes a zone is ahead of UTC at an instant. Undefined in a zone that the phone doesn't know. */
export function offsetAt(instant: number, zone?: string) {
  const there = zone ? DateTime.fromMillis(instant, { zone }) : null;
  return there?.isValid ? there.offset : undefined;
}
