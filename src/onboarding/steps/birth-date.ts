import type { Dayjs } from 'dayjs';
import { dayjs } from '#/foundation/dates';

export interface TypedDate {
  day: string;
  month: string;
  year: string;
}

type Check =
  /** The date is midnight in UTC, whatever the rider's zone: birth dates are stored so. */
  | { result: 'ok'; date: string }
  | { result: 'incomplete' | 'invalid' }
  | { result: 'too-young'; minYears: number };

/** A birthday is a day of the calendar, and so is today where the rider is: no hour counts. */
const DAY = 'YYYY-MM-DD';
const LAST_DAY_TOO_LONG_AGO = '1900-01-01';

/** `latest` is the last day on which the rider may have been born. */
export function checkBirthDate({ day, month, year }: TypedDate, latest: Dayjs, today: Dayjs): Check {
  if (!day || !month || year.length < 4) return { result: 'incomplete' };
  const date = dayjs.utc(`${day.padStart(2, '0')}/${month.padStart(2, '0')}/${year}`, 'DD/MM/YYYY', true);
  if (!date.isValid() || date.format(DAY) <= LAST_DAY_TOO_LONG_AGO) return { result: 'invalid' };
  return date.format(DAY) <= latest.format(DAY)
    ? { result: 'ok', date: date.toISOString() }
    : { result: 'too-young', minYears: today.diff(latest, 'year') };
}

type Part = keyof TypedDate;

/** The parts of a date in the operator's order. The year always comes last. */
export const partsInOrder = (dateFormat: string): [Part, Part, Part] =>
  dateFormat === 'YYYY-DD-MM' ? ['month', 'day', 'year'] : ['day', 'month', 'year'];
