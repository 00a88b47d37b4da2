import {
  checkIsAlwaysOpen,
  getDayHoursLines,
  mapTimeEntriesToDaysInfo,
  type OpeningTimeEntry,
} from '#/bookings/opening-hours';
import { BUSINESS_DAYS, DAYS } from '#/foundation/constants';

type Entries = OpeningTimeEntry[] | null | undefined;

export interface OpeningHoursRow {
  /** One weekday, or the first and the last of several. */
  days: string[];
  lines: string[];
}

export const isAlwaysOpen = (entries: Entries) => !entries?.length || checkIsAlwaysOpen(entries);

/** The days of the working week are one row where their hours are the same. */
export function buildOpeningHoursRows(entries: Entries): OpeningHoursRow[] {
  const info = entries?.length ? mapTimeEntriesToDaysInfo(entries) : null;
  if (!info) return [];
  const rows = DAYS.map((day) => ({ days: [day], lines: getDayHoursLines(info[day]) }));
  const week = rows.slice(0, BUSINESS_DAYS.length);
  const monday = week[0] as OpeningHoursRow;
  const isSame = week.every(({ lines }) => lines.join('\n') === monday.lines.join('\n'));
  if (!isSame) return rows;
  const days = [BUSINESS_DAYS[0], BUSINESS_DAYS.at(-1)] as string[];
  return [{ days, lines: monday.lines }, ...rows.slice(BUSINESS_DAYS.length)];
}
