import { DateTime } from 'luxon';
import type { Branch } from '../../src/foundation/records';
import { refuse } from '../engine/http';

export interface Stretch {
  start: number;
  end: number;
}

/**
 * Reads a time of the app: on the station's clock, unless the text has an offset of its own. Where that clock shows
 * a time twice, in an autumn night, the first one counts.
 */
export function timeAt(station: Branch, text: unknown): number {
  const time = DateTime.fromISO(String(text), { zone: station.timeZoneId ?? 'UTC' });
  return time.isValid
    ? Number(time.getPossibleOffsets()[0])
    : refuse(400, 'B400', 'Please choose when you want to ride.');
}

export const wallClock = (station: Branch, time: number) =>
  DateTime.fromMillis(time, { zone: station.timeZoneId ?? 'UTC' });

const covers = (one: Stretch, other: Stretch) => one.start <= other.start && one.end >= other.end;

/** The stretches in which at least one of `count` vehicles stands free, in order. */
export function freeStretches(taken: Stretch[], count: number, within: Stretch): Stretch[] {
  const moments = [within.start, within.end, ...taken.flatMap(({ start, end }) => [start, end])]
    .filter((moment) => moment >= within.start && moment <= within.end)
    .toSorted((one, other) => one - other);
  const free: Stretch[] = [];
  moments.forEach((end, index) => {
    const start = moments[index - 1];
    if (start === undefined || start === end) return;
    const piece = { start, end };
    if (taken.filter((one) => covers(one, piece)).length >= count) return;
    const last = free.at(-1);
    if (last?.end === start) last.end = end;
    else free.push(piece);
  });
  return free;
}

/** Joins stretches that touch or overlap. */
export function joined(stretches: Stretch[]): Stretch[] {
  const all: Stretch[] = [];
  for (const { start, end } of stretches.toSorted((one, other) => one.start - other.start)) {
    const last = all.at(-1);
    if (last && start <= last.end) last.end = Math.max(last.end, end);
    else all.push({ start, end });
  }
  return all;
}

export const isFree = (taken: Stretch[], count: number, wanted: Stretch) =>
  freeStretches(taken, count, wanted).some((free) => covers(free, wanted));
