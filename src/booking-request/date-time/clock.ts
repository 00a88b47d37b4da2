import { useSettings } from '#/components/settings';
import { now } from '#/foundation/dates/clock';
import {
  addDaysToDayISO,
  instantToStationTime,
  lastInstantBefore,
  monthWindowInZone,
  type Zone,
} from '../station-time';
import { monthOf } from './minutes';

/** Today at the station, wherever the phone is. */
export const todayAt = (zone: Zone) => instantToStationTime(now(), zone).dayISO;

/** The month in which a calendar opens. */
export const monthNow = (chosen: Date | null | undefined, zone: Zone) =>
  monthOf(instantToStationTime(chosen ?? now(), zone).dayISO);

/** How many days ahead riders can book, and how many a trip can last. */
export const useMaxDateRange = () => Number(useSettings().booking.properties?.maxDateRange) || 14;

/**
 * Until when vehicles are looked for while the rider has chosen no time: to the end of the station's month, but no
 * less far than the calendar goes. On the last of a month tomorrow counts, too.
 */
export function endOfSearch(maxDateRange: number, zone: Zone) {
  const today = todayAt(zone);
  const { endTime } = monthWindowInZone(monthOf(today), zone);
  const end = lastInstantBefore(addDaysToDayISO(today, maxDateRange + 1), zone);
  return new Date(Math.max(+end, +endTime));
}
