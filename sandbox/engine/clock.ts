/** The operator's "now". It runs on by itself unless it is frozen. */
export interface Clock {
  now(): number;
  /** Sets the time, which runs on from there. */
  set(time: number): void;
  advance(milliseconds: number): void;
  freeze(time?: number): void;
  reset(): void;
}

export function createClock(): Clock {
  let shift = 0;
  let frozen: number | null = null;
  const now = () => frozen ?? Date.now() + shift;
  return {
    now,
    set(time) {
      frozen = null;
      shift = time - Date.now();
    },
    advance(milliseconds) {
      if (frozen === null) shift += milliseconds;
      else frozen += milliseconds;
    },
    freeze(time) {
      frozen = time ?? now();
    },
    reset() {
      frozen = null;
      shift = 0;
    },
  };
}

export const SECOND = 1000;
export const MINUTE = 60 * SECOND;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

export const iso = (time: number) => new Date(time).toISOString();
