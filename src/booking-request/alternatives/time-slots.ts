import { skipToken } from '@reduxjs/toolkit/query';
import { useMemo, useState } from 'react';
import { useSettings } from '#/components/settings';
import { now } from '#/foundation/dates/clock';
import { toMillis } from '#/foundation/dates/zones';
import { strings } from '#/foundation/texts/translations';
import {
  type CategoryAvailability,
  type StationAvailability,
  useRequestAvailableStationQuery,
} from '../service';
import { useBookingRequest } from '../state';
import { instantToStationTime, type Zone } from '../station-time';
import { roundDateUpToStep, stepOf } from '../time-slots';

export type AlternativeBadge = 'DIFFERENT_TIME' | 'DIFFERENT_DAY' | 'SHORTER_DURATION' | 'LONGER_DURATION';

/** Another time at the same station. */
export interface AlternativeTimeSlot {
  id: string;
  startTime: Date;
  endTime: Date;
  badges: AlternativeBadge[];
  /** The difference from the rider's wish, such as "30 min later, 1h longer". */
  diffLabel: string;
  stationName: string;
  vehicleCategoryId: number;
  vehicleCategoryName: string;
}

const HOUR = 3_600_000;
const minutesBetween = (from: number, to: number) => Math.trunc((to - from) / 60_000);

function writeDuration(count: number) {
  const hours = Math.floor(count / 60);
  const minutes = count % 60;
  if (hours && minutes) return strings('BookingRequest.alternatives.diff.hoursMinutes', { hours, minutes });
  if (hours) return strings('BookingRequest.alternatives.diff.hours', { hours });
  return strings('BookingRequest.alternatives.diff.minutes', { minutes });
}

/** The difference in words. Both numbers are minutes. */
function writeDifference(shift: number, change: number) {
  const [later, longer] = [shift, change].map((count) => ({ duration: writeDuration(Math.abs(count)) }));
  return strings('BookingRequest.alternatives.diff.separator', {
    time: !shift
      ? strings('BookingRequest.alternatives.diff.sameStart')
      : strings(`BookingRequest.alternatives.diff.${shift < 0 ? 'earlier' : 'later'}`, later),
    duration: !change
      ? strings('BookingRequest.alternatives.diff.sameDuration')
      : strings(`BookingRequest.alternatives.diff.${change < 0 ? 'shorter' : 'longer'}`, longer),
  });
}

interface Window {
  startTime: Date;
  endTime: Date;
}

interface Clock {
  stepMinutes?: number;
  /** The station's time zone: its clock tells the steps and the days. */
  timeZoneId?: Zone;
  now?: Date;
}

/** The free times around the one that the rider wanted, the nearest first. */
export function generateAlternatives(
  { startTime, endTime }: Window,
  categories: CategoryAvailability[],
  stationName: string,
  { stepMinutes = 15, timeZoneId, now: current = new Date(now()) }: Clock = {},
): AlternativeTimeSlot[] {
  const duration = minutesBetween(+startTime, +endTime);
  const earliest = +roundDateUpToStep(current, stepMinutes, timeZoneId);
  const dayOf = (instant: Date | number) => instantToStationTime(instant, timeZoneId).dayISO;
  const taken = new Set<string>();
  const found: { alternative: AlternativeTimeSlot; shift: number; change: number }[] = [];

  for (const { id, name, appProperties, availableTimeSlots = [] } of categories) {
    for (const slot of availableTimeSlots) {
      const end = toMillis(slot.endTime);
      const free = new Date(toMillis(slot.startTime));
      const start = Math.max(+roundDateUpToStep(free, stepMinutes, timeZoneId), earliest);
      // A slot whose times can't be read is skipped as well.
      if (!(start < end)) continue;
      const shift = minutesBetween(+startTime, start);
      const change = minutesBetween(start, end) - duration;
      const span = `${start}-${end}`;
      if ((!shift && !change) || taken.has(span)) continue;
      taken.add(span);
      const badges: AlternativeBadge[] = [
        dayOf(startTime) === dayOf(start) ? 'DIFFERENT_TIME' : 'DIFFERENT_DAY',
      ];
      if (change) badges.push(change < 0 ? 'SHORTER_DURATION' : 'LONGER_DURATION');
      found.push({
        shift: Math.abs(shift),
        change: Math.abs(change),
        alternative: {
          id: `${id}-${slot.startTime}`,
          startTime: new Date(start),
          endTime: new Date(end),
          badges,
          diffLabel: writeDifference(shift, change),
          stationName,
          vehicleCategoryId: id,
          vehicleCategoryName: appProperties?.name ?? name ?? '',
        },
      });
    }
  }
  return found.sort((a, b) => a.shift - b.shift || a.change - b.change).map(({ alternative }) => alternative);
}

const NONE: CategoryAvailability[] = [];
interface Kept extends Window {
  answer: StationAvailability | null;
}

/** The other times at the station. While another time is looked up, what was found for the last one stays. */
export function useAlternativeTimeSlots(isOn: boolean, stationName: string) {
  const { branchId, endBranchId, startTime, endTime, startStation } = useBookingRequest().state;
  const { properties } = useSettings().booking;
  const stepMinutes = stepOf(properties?.timeGap);
  const timeZoneId = startStation?.timeZoneId;
  const hours = properties?.alternativeTimeRangeHours;
  const margin = (typeof hours === 'number' && Number.isFinite(hours) && hours >= 0 ? hours : 3) * HOUR;

  const { currentData, isFetching, isError } = useRequestAvailableStationQuery(
    isOn && branchId && startTime && endTime
      ? {
          branchId,
          endStationId: endBranchId,
          startTime: new Date(+startTime - margin).toISOString(),
          endTime: new Date(+endTime + margin).toISOString(),
          dateFilterType: 'FLEXIBLE',
          forAlternatives: true,
          timeZoneId,
        }
      : skipToken,
  );
  const [kept, setKept] = useState<Kept>();
  if (currentData !== undefined && startTime && endTime && kept?.answer !== currentData) {
    setKept({ startTime, endTime, answer: currentData });
  }

  const categories = kept?.answer?.availableCategories ?? NONE;
  const [from, to] = [kept?.startTime.getTime(), kept?.endTime.getTime()];
  const alternatives = useMemo(() => {
    if (from === undefined || to === undefined) return [];
    const window = { startTime: new Date(from), endTime: new Date(to) };
    return generateAlternatives(window, categories, stationName, { stepMinutes, timeZoneId });
  }, [from, to, categories, stationName, stepMinutes, timeZoneId]);
  return { alternatives, isLoading: isFetching, isError, stepMinutes };
}
