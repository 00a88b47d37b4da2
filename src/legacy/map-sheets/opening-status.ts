import {
  checkIsAlwaysOpen,
  checkIsOpenNow,
  type DaysInfo,
  getNextOpening,
  getTodaysWorkingHoursLines,
  mapTimeEntriesToDaysInfo,
  type OpeningTimeEntry,
} from '#/bookings/opening-hours';
import { strings, type TextKey } from '#/foundation/texts/translations';

/** "Tuesday" for "TUESDAY". */
export const nameDay = (day: string) => strings(`Days.${day.toLowerCase()}` as TextKey);

function nextOpeningLines(daysInfo: DaysInfo | null, timeZone?: string) {
  const next = getNextOpening(daysInfo, timeZone);
  if (!next) return [];
  const { day, time } = next;
  return [
    day ? strings('Bookings.opensOn', { day: nameDay(day), time }) : strings('Bookings.opensAt', { time }),
  ];
}

interface Hours {
  timeEntries?: OpeningTimeEntry[] | null;
  /** What the station says of itself: "OPEN", "TEMPORARILY_CLOSED" or any other word for closed. */
  state?: string;
  timeZoneId?: string;
}

/** Whether a place is open, and until or from when. What the station says of itself wins over its hours. */
export function describeOpening({ timeEntries, state, timeZoneId }: Hours) {
  const daysInfo = mapTimeEntriesToDaysInfo(timeEntries);
  if (state === 'TEMPORARILY_CLOSED')
    return { status: strings('Bookings.temporarilyClosed'), isGreen: false, lines: [], daysInfo: null };

  const isAlwaysOpen = !timeEntries?.length || checkIsAlwaysOpen(timeEntries);
  const isOpen = state ? state === 'OPEN' : isAlwaysOpen || checkIsOpenNow(daysInfo, timeZoneId);
  const closedLines = isAlwaysOpen ? [] : nextOpeningLines(daysInfo, timeZoneId);
  return {
    status: strings(isAlwaysOpen ? 'Bookings.alwaysOpen' : isOpen ? 'Bookings.openNow' : 'Bookings.closed'),
    isGreen: isOpen || isAlwaysOpen,
    lines: isOpen ? getTodaysWorkingHoursLines(daysInfo, timeZoneId) : closedLines,
    /** The whole week, where it says more than the status does. */
    daysInfo: isAlwaysOpen ? null : daysInfo,
  };
}
