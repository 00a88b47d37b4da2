/*
 * Gathers the rider's days and pick-up time, the zones and the slots that count into one memoised
 * choice. The rules decide between an extension, a booking that may become a request and a plain
 * one, and with that which slots are used, whether drop-off times are fetched and which optional
 * fields the choice carries.
 */
import { useMemo } from 'react';
import { useBookingRequest } from '../state';
import { resolveExtendReturnFloor, type TimeSlot } from '../time-slots';
import { type Choice, pickupOf } from './minutes';
import { useAvailableDropoffTimeSlots } from './month-availability';
import type { Selection } from './selection';
import type { Rules } from './use-rules';

export interface AnyVehicle {
  aggregatedAvailableTimeSlots: TimeSlot[];
  fetchedMonths: string[];
  isLoading: boolean;
}

interface Asked {
  rules: Rules;
  selection: Selection;
  availability: AnyVehicle;
  visibleMonth: string;
}

/**
 * One shared array, because a new empty one on each render would change a dependency and rebuild
 * the choice every time.
 */
const NO_SLOTS: TimeSlot[] = [];

/** What the times on offer depend on: the rider's choice so far, and what is free. */
export function useChoice({ rules, selection, availability, visibleMonth }: Asked): Choice {
  const { vehicleCategory, originalPricingArgs, endTime, maxReturnTime, editMode } =
    useBookingRequest().state;
  const { isExtension, isAnyVehicle, timeInterval, timeZoneId, endTimeZoneId } = rules;
  const { startDate, endDate, pickupTime } = selection;
  // An extension counts as request mode here, which also keeps the drop-off times from being
  // fetched for it.
  const bookingRequestEnabled = isExtension || rules.isRequestMode;

  const { aggregatedAvailableTimeSlots, fetchedMonths } = availability;
  const ofVehicle = isAnyVehicle ? aggregatedAvailableTimeSlots : vehicleCategory?.availableTimeSlots;
  // An extension gets no slots, even if its vehicle has some.
  const availableTimeSlots = (!isExtension && ofVehicle) || NO_SLOTS;
  // True just for a new booking without requests, when any vehicle will do or the chosen one has
  // no slots. An edit never sets it.
  const isTakenTimeOpen = !bookingRequestEnabled && !editMode && (isAnyVehicle || !availableTimeSlots.length);

  const pickup = useMemo(
    () => pickupOf({ startDate, pickupTime, timeZoneId }),
    [startDate, pickupTime, timeZoneId],
  );
  const { dropoffTimeSlots, dropoffFetchedMonths } = useAvailableDropoffTimeSlots({
    visibleMonth,
    bookingStartTime: pickup,
    enabled: !bookingRequestEnabled && !isTakenTimeOpen,
  });
  const bookedEnd = originalPricingArgs?.endTime;
  // Spreading `false` adds no keys, so fields that don't belong to the mode are absent rather than
  // empty: an extension has bounds for its return but no drop-off slots. Whatever is read in here
  // must also be in the dependency list, or the choice goes stale.
  return useMemo(
    () => ({
      ...{ startDate, endDate, pickupTime, timeInterval, timeZoneId, endTimeZoneId },
      ...{ bookingRequestEnabled, isTakenTimeOpen, availableTimeSlots },
      ...(isAnyVehicle && { fetchedMonths }),
      ...(!bookingRequestEnabled && !isTakenTimeOpen && { dropoffTimeSlots, dropoffFetchedMonths }),
      ...(isExtension && {
        earliestReturn: resolveExtendReturnFloor(bookedEnd, endTime) ?? undefined,
        latestReturn: maxReturnTime,
      }),
    }),
    [
      startDate,
      endDate,
      pickupTime,
      timeInterval,
      timeZoneId,
      endTimeZoneId,
      bookingRequestEnabled,
      isTakenTimeOpen,
      availableTimeSlots,
      isAnyVehicle,
      fetchedMonths,
      dropoffTimeSlots,
      dropoffFetchedMonths,
      isExtension,
      bookedEnd,
      endTime,
      maxReturnTime,
    ],
  );
}
