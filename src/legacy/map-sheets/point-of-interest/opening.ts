import {
  checkIsAlwaysOpen,
  type DaysInfo,
  getNextOpening,
  getTodayIndex,
  getTodaysWorkingHoursLines,
  type HoursLabels,
  mapTimeEntriesToDaysInfo,
  type OpeningTimeEntry,
} from '#/bookings/opening-hours';
import { DAYS } from '#/foundation/constants';
import { now } from '#/foundation/dates/clock';
import { strings } from '#/foundation/texts/translations';
import { nameDay } from '../opening-status';

export interface PoiOpeningStatus {
  status: string;
  /** What to tell: today's hours where it is open, else when it opens next, if it does. */
  lines: string[];
  isOpen: boolean;
  /** The closing time, unless it is open all day. */
  closesAt?: string;
}

export const getPoiHoursLabels = (): HoursLabels => ({
  alwaysOpen: strings('PointsOfInterest.alwaysOpen'),
  closed: strings('PointsOfInterest.closed'),
});

const DAY = 24 * 60;
const toMinutes = (time: string) => {
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  return hours * 60 + minutes;
};

/** The shift of that day that goes on at a minute, counted from its midnight. */
function findRunningShift(daysInfo: DaysInfo, day: number, minute: number) {
  const shifts = daysInfo[DAYS[(day + DAYS.length) % DAYS.length] as string]?.shifts ?? [];
  return shifts.find(({ openingTime, closingTime }) => {
    if (!openingTime || !closingTime) return false;
    const end = toMinutes(closingTime) + (closingTime <= openingTime ? DAY : 0);
    return toMinutes(openingTime) <= minute && minute < end;
  });
}

function describeNextOpening(daysInfo: DaysInfo) {
  const next = getNextOpening(daysInfo);
  if (!next) return [];
  const { day, time } = next;
  return [
    day
      ? strings('PointsOfInterest.opensOn', { day: nameDay(day), time })
      : strings('PointsOfInterest.opensAt', { time }),
  ];
}

/** Whether a place is open by the phone's clock. Nothing for places that never close or tell no hours. */
export function getPoiOpeningStatus(entries?: OpeningTimeEntry[] | null): PoiOpeningStatus | undefined {
  const daysInfo = mapTimeEntriesToDaysInfo(entries);
  if (!entries?.length || !daysInfo || checkIsAlwaysOpen(entries)) return;
  const labels = getPoiHoursLabels();
  const time = new Date(now());
  const minute = time.getHours() * 60 + time.getMinutes();
  const today = getTodayIndex();
  const current = findRunningShift(daysInfo, today, minute);
  const shift = current ?? findRunningShift(daysInfo, today - 1, minute + DAY);
  if (!shift) return { status: labels.closed, lines: describeNextOpening(daysInfo), isOpen: false };
  const { openingTime, closingTime } = shift;
  const isWholeDay = openingTime === '00:00' && closingTime === '00:00';
  return {
    status: strings('PointsOfInterest.openNow'),
    lines: current
      ? getTodaysWorkingHoursLines(daysInfo, undefined, labels)
      : [`${openingTime} - ${closingTime}`],
    isOpen: true,
    closesAt: isWholeDay ? undefined : (closingTime ?? undefined),
  };
}
