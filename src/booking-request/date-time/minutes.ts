import { useEffect, useMemo } from 'react';
import { now } from '#/foundation/dates/clock';
import { toMillis } from '#/foundation/dates/zones';
import { stationTimeToInstant, type Zone } from '../station-time';
import { getDayAvailableMinutes, isFreeIn, type Moment, minuteOf, type TimeSlot } from '../time-slots';

/** What the times on offer depend on. Days are texts such as "2025-12-24", months such as "2025-12". */
export interface Choice {
  startDate?: string | null;
  endDate?: string | null;
  pickupTime?: number | null;
  timeInterval: number;
  /** The station takes requests, so that any time can be chosen. */
  bookingRequestEnabled: boolean;
  /** Taken time can be chosen, too: the rider is then shown what comes nearest to it. */
  isTakenTimeOpen?: boolean;
  availableTimeSlots: TimeSlot[];
  /** The months of which it is known what is free. */
  fetchedMonths?: string[];
  /** When the vehicle can be returned. Absent: not known yet. Empty: never. */
  dropoffTimeSlots?: TimeSlot[];
  dropoffFetchedMonths?: string[];
  /** An extended booking ends no sooner than before, and not after the next one begins. */
  earliestReturn?: Date;
  latestReturn?: Date;
  timeZoneId?: Zone;
  endTimeZoneId?: Zone;
}

export const monthOf = (day: string) => day.slice(0, 7);

/** Only free time can be chosen. While none is known, all of it can. */
export const isOnlyFreeOpen = ({ bookingRequestEnabled, isTakenTimeOpen, availableTimeSlots }: Choice) =>
  !bookingRequestEnabled && !isTakenTimeOpen && availableTimeSlots.length > 0;

export const pickupOf = ({
  startDate,
  pickupTime,
  timeZoneId,
}: Pick<Choice, 'startDate' | 'pickupTime' | 'timeZoneId'>) =>
  startDate && pickupTime != null ? stationTimeToInstant(startDate, pickupTime, timeZoneId) : undefined;

/** The end of the free time around this instant: until then a vehicle picked up now stays free. */
export function findFreeUntil(slots: TimeSlot[], instant: Date) {
  const ends = slots
    .filter((slot) => minuteOf(toMillis(slot.startTime)) <= +instant && toMillis(slot.endTime) > +instant)
    .map(({ endTime }) => toMillis(endTime));
  return ends.length ? new Date(Math.max(...ends)) : undefined;
}

/** The minute that has begun can still be chosen. */
export const isNotOver = ({ at }: Moment) => at >= minuteOf(now());

const toMinutes = (moments: Moment[]) => moments.map(({ minute }) => minute);

export function getPickupMinutes(choice: Choice) {
  const { startDate, timeInterval, timeZoneId, availableTimeSlots } = choice;
  const slots = isOnlyFreeOpen(choice) ? availableTimeSlots : null;
  return toMinutes(
    getDayAvailableMinutes(startDate, slots, timeInterval, false, timeZoneId).filter(isNotOver),
  );
}

/** The times on offer for the return. */
export function getReturnMinutes(choice: Choice) {
  const { endDate, timeInterval, availableTimeSlots, dropoffTimeSlots, dropoffFetchedMonths = [] } = choice;
  if (!endDate) return [];
  const pickup = pickupOf(choice);
  const isLimited = isOnlyFreeOpen(choice);
  const freeUntil = isLimited && pickup ? findFreeUntil(availableTimeSlots, pickup) : undefined;
  const isKnown = dropoffTimeSlots && dropoffFetchedMonths.includes(monthOf(endDate));
  const isTakenBack = isKnown ? isFreeIn(dropoffTimeSlots, true) : () => true;

  const earliest = minuteOf(Number(choice.earliestReturn ?? 0));
  const latest = Math.min(...[freeUntil, choice.latestReturn].map((end) => Number(end ?? Infinity)));
  const slots = isLimited ? availableTimeSlots : null;
  const zone = choice.endTimeZoneId ?? choice.timeZoneId;
  const moments = getDayAvailableMinutes(endDate, slots, timeInterval, true, zone);
  return toMinutes(
    moments
      .filter(isNotOver)
      .filter(({ at }) => at >= earliest && at <= latest && (!pickup || at > +pickup) && isTakenBack(at)),
  );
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
  const { endDate, dropoffFetchedMonths = [] } = choice;
  const isKnown =
    Boolean(endDate && dropoffFetchedMonths.includes(monthOf(endDate))) || isOnlyFreeOpen(choice);
  const isLost =
    !isExtendMode && step === 'return' && Boolean(endDate) && !returnAvailableMinutes.length && isKnown;
  useEffect(() => {
    if (isLost) onReset();
  }, [isLost, onReset]);
}
