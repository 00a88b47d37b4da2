import { useSettings } from '#/components/settings';
import { useBookingRequestEnabled } from '../booking-request-switch';
import { useBookingRequest } from '../state';
import { stepOf } from '../time-slots';
import { todayAt, useMaxDateRange } from './clock';

/** What the operator and the station allow, and whose clocks count. */
export function useRules() {
  const { branchId, editMode, startTime, endTime, vehicleCategory, startStation, endStation } =
    useBookingRequest().state;
  const { properties } = useSettings().booking;
  const { enabled } = useBookingRequestEnabled(branchId as number);
  const timeZoneId = startStation?.timeZoneId;
  return {
    timeInterval: stepOf(properties?.timeGap),
    maxDateRange: useMaxDateRange(),
    preselectedStartingTime: properties?.preselectedStartingTime,
    preselectedEndingTime: properties?.preselectedEndingTime,
    isExtension: editMode === 'extend',
    /** The station takes requests, and the booking is a new one. */
    isRequestMode: enabled && !editMode,
    /** No vehicle is chosen, or other times are looked for: then any vehicle's times count. */
    isAnyVehicle: !vehicleCategory || Boolean(startTime && endTime),
    timeZoneId,
    endTimeZoneId: endStation?.timeZoneId ?? timeZoneId,
    today: todayAt(timeZoneId),
  };
}

export type Rules = ReturnType<typeof useRules>;
