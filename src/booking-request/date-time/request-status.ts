/*
 * Tells whether the choice so far needs the operator's decision, by the pick-up alone in the first
 * step and by the whole window in the second. An incomplete choice, or availability still being
 * fetched, answers false.
 */
import { windowRequiresBookingRequest } from '../category-option';
import { stationTimeToInstant } from '../station-time';
import { type Choice, findFreeUntil } from './minutes';
import type { Step } from './selection';

interface Question {
  choice: Choice;
  step: Step;
  returnTime?: number | null;
  /** The station takes requests, and the booking is a new one. */
  bookingRequestEnabled: boolean;
  hasVehicleCategory: boolean;
  isFetchingAvailability: boolean;
}

/** Whether the operator has to decide about what is chosen so far. */
export function useBookingRequestStatus({ choice, step, returnTime, ...question }: Question) {
  const { startDate, pickupTime, endDate, availableTimeSlots, timeZoneId, endTimeZoneId } = choice;
  const isOpen =
    question.bookingRequestEnabled && question.hasVehicleCategory && !question.isFetchingAvailability;
  // The test against null lets a pick-up at minute 0, midnight, through.
  if (!isOpen || !startDate || pickupTime == null) return { requiresBookingRequest: false };
  const pickup = stationTimeToInstant(startDate, pickupTime, timeZoneId);
  if (step === 'pickup') return { requiresBookingRequest: !findFreeUntil(availableTimeSlots, pickup) };
  if (!endDate || returnTime == null) return { requiresBookingRequest: false };
  // The return is read by its own station's clock, or by the pick-up station's where no second
  // zone is given.
  const back = stationTimeToInstant(endDate, returnTime, endTimeZoneId ?? timeZoneId);
  return { requiresBookingRequest: windowRequiresBookingRequest(availableTimeSlots, pickup, back) };
}
