import { now } from '#/foundation/dates/clock';
import { instantToStationTime, type Zone } from '../station-time';
import { monthOf } from './minutes';

/** Today at the station, wherever the phone is. */
export const todayAt = (zone: Zone) => instantToStationTime(now(), zone).dayISO;

/** The month in which a calendar opens. */
export const monthNow = (chosen: Date | null | undefined, zone: Zone) =>
  monthOf(instantToStationTime(chosen ?? now(), zone).dayISO);
