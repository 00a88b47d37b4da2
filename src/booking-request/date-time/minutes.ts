import { useEffect, useMemo } from 'react';
import { now } from '#/foundation/dates/clock';
import { toMillis } from '#/foundation/dates/zones';
import { instantToStationTime, stationTimeToInstant, type Zone } from '../station-time';
import { generateFullDayMinutes, getDayAvailableMinutes, type TimeSlot } from '../time-slots';

/** What the times on offer depend on. Days are texts such as "2025-12-24", months such as "2025-12". */
export interface Choice {
  startDate?: string | null;
  endDate?: string | null;
  pickupTime?: number | null;
  timeInterval: number;
  /** The station takes requests, so that any time can be chosen. */
  bookingRequestEnabled: boolean;
  availableTimeSlots: TimeSlot[];
  /** When the vehicle can be returned. Absent: not known yet. Empty: never. */
  dropoffTimeSlots?: TimeSlot[];
  dropoffFetchedMonths?: string[];
  timeZoneId?: Zone;
  endTimeZoneId?: Zone;
}

export const monthOf = (day: string) => day.slice(0, 7);

/** The end of the free time around this instant: until then a vehicle picked up now stays free. */
export function findFreeUntil(slots: TimeSlot[], instant: Date) {
  const ends = slots
    .filter(({ startTime, endTime }) => toMillis(startTime) <= +instant && toMillis(endTime) > +instant)
    .map(({ endTime }) => toMillis(endTime));
  return ends.length ? new Date(Math.max(...ends)) : undefined;
}

/** The minutes that aren't over yet. */
const fromNow = (minutes: number[], day: string | null | undefined, zone: Zone) => {
  const current = instantToStationTime(now(), zone);
  return day === current.dayISO ? minutes.filter((minute) => minute >= current.minutes) : minutes;
};

export function getPickupMinutes(choice: Choice) {
  const { startDate, timeInterval, timeZoneId, availableTimeSlots } = choice;
  const minutes = choice.bookingRequestEnabled
    ? generateFullDayMinutes(timeInterval)
    : getDayAvailableMinutes(startDate, availableTimeSlots, timeInterval, false, timeZoneId);
  return fromNow(minutes, startDate, timeZoneId);
}

/** The times on offer for the return. Each rule leaves less of what the rules before it allow. */
export function getReturnMinutes(choice: Choice) {
  const { startDate, endDate, pickupTime, timeInterval, bookingRequestEnabled, timeZoneId } = choice;
  const { availableTimeSlots, dropoffTimeSlots, dropoffFetchedMonths = [] } = choice;
  const endZone = choice.endTimeZoneId ?? timeZoneId;
  const minutesOf = (slots: TimeSlot[]) =>
    getDayAvailableMinutes(endDate, slots, timeInterval, true, endZone);

  let minutes = fromNow(
    bookingRequestEnabled ? generateFullDayMinutes(timeInterval) : minutesOf(availableTimeSlots),
    endDate,
    endZone,
  );
  if (startDate && endDate && pickupTime != null) {
    const pickup = stationTimeToInstant(startDate, pickupTime, timeZoneId);
    if (startDate === endDate) minutes = minutes.filter((minute) => minute > pickupTime);
    // Where the return station's clock is ahead, its wall can show a later time that is already over.
    if (endZone !== timeZoneId) {
      minutes = minutes.filter((minute) => stationTimeToInstant(endDate, minute, endZone) > pickup);
    }
    const freeUntil = bookingRequestEnabled ? undefined : findFreeUntil(availableTimeSlots, pickup);
    if (freeUntil) {
      const last = instantToStationTime(freeUntil, endZone);
      if (endDate === last.dayISO) minutes = minutes.filter((minute) => minute <= last.minutes);
      else if (endDate > last.dayISO) minutes = [];
    }
  }
  if (dropoffTimeSlots && endDate && dropoffFetchedMonths.includes(monthOf(endDate))) {
    const accepted = new Set(dropoffTimeSlots.length ? minutesOf(dropoffTimeSlots) : []);
    minutes = minutes.filter((minute) => accepted.has(minute));
  }
  return minutes;
}

/** The times on offer for a choice. Give it a record that stays the same while nothing in it changes. */
export const useAvailableMinutes = (choice: Choice) =>
  useMemo(
    () => ({
      pickupAvailableMinutes: getPickupMinutes(choice),
      returnAvailableMinutes: getReturnMinutes(choice),
    }),
    [choice],
  );

interface Reset {
  step: 'pickup' | 'return';
  isExtendMode: boolean;
  choice: Choice;
  returnAvailableMinutes: number[];
  onReset(): void;
}

/** Forgets the return day when another pick-up leaves it without any time: the rider chooses it again. */
export function useUnavailableEndDateReset(reset: Reset) {
  const { step, isExtendMode, choice, returnAvailableMinutes, onReset } = reset;
  const { endDate, bookingRequestEnabled, availableTimeSlots, dropoffFetchedMonths = [] } = choice;
  const isKnown =
    Boolean(endDate && dropoffFetchedMonths.includes(monthOf(endDate))) ||
    (!bookingRequestEnabled && availableTimeSlots.length > 0);
  const isLost =
    !isExtendMode && step === 'return' && Boolean(endDate) && !returnAvailableMinutes.length && isKnown;
  useEffect(() => {
    if (isLost) onReset();
  }, [isLost, onReset]);
}
