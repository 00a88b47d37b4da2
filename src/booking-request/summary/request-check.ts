/*
 * Decides from the drafted trip and the vehicle's free time slots whether the booking can only be
 * requested. The draft becomes the arguments of the availability query, and the slots of the
 * chosen category are then judged against the wanted window.
 */
import { skipToken } from '@reduxjs/toolkit/query';
import { useMemo } from 'react';
import { useBookingRequestEnabled } from '../booking-request-switch';
import { windowRequiresBookingRequest } from '../category-option';
import { useRequestAvailableStationQuery } from '../service';
import { useBookingRequest } from '../state';
import { windowArgsOf } from './send';

/** Whether the operator has to agree first, because no vehicle is free for the whole time. */
export function useRequiresBookingRequest() {
  const { state } = useBookingRequest();
  const { branchId, startTime, endTime, vehicleCategory, editMode } = state;
  const requests = useBookingRequestEnabled(branchId as number);
  // A draft with an edit mode never counts, and without a vehicle, a branch and both times the
  // query is skipped.
  const isEligible =
    requests.enabled && !editMode && Boolean(vehicleCategory && branchId && startTime && endTime);
  const args = useMemo(() => windowArgsOf(state), [state]);
  // For new arguments currentData is empty until their answer arrives, so slots of an earlier
  // window are never judged.
  const { currentData, isFetching } = useRequestAvailableStationQuery(isEligible ? args : skipToken);
  const slots = currentData?.availableCategories?.find(
    ({ id }) => id === vehicleCategory?.id,
  )?.availableTimeSlots;
  // While loading the answer is false, which means "not known yet" as long as isLoading is true.
  return {
    requiresBookingRequest:
      isEligible &&
      !isFetching &&
      Boolean(startTime && endTime && windowRequiresBookingRequest(slots, startTime, endTime)),
    isLoading: requests.isLoading || isFetching,
  };
}
