import { useCallback, useEffect, useMemo } from 'react';
import { useSettings } from '#/components/settings';
import { useAppDispatch } from '#/foundation/store';
import { useBookingRequestEnabled } from '../booking-request-switch';
import { refreshAvailability } from '../service';
import { useBookingRequest } from '../state';
import { instantToStationTime, stationTimeToInstant } from '../station-time';
import { getLatestSlotEnd, resolveExtendReturnFloor, stepOf, type TimeSlot } from '../time-slots';
import { todayAt } from './clock';
import { useCalendarMarkedDates } from './day-marks';
import { type Choice, monthOf, useAvailableMinutes, useUnavailableEndDateReset } from './minutes';
import { useAvailableDropoffTimeSlots, useMonthAvailabilityFetch } from './month-availability';
import { useBookingRequestStatus } from './request-status';
import { useDateTimeSelection } from './selection';

export interface Asked {
  /** When any kind of vehicle is free. */
  availability: { aggregatedAvailableTimeSlots: TimeSlot[]; isLoading: boolean };
  visibleMonth: string;
  onMonthShown(month: string): void;
  onApply(): void;
}

const NO_SLOTS: TimeSlot[] = [];

/** What the rider has chosen so far, and what they can choose next. The draft gets it at the end. */
export function useOffer({ availability, visibleMonth, onMonthShown, onApply }: Asked) {
  const dispatch = useAppDispatch();
  const { state, setStartTime, setEndTime, setVehicleCategory } = useBookingRequest();
  const { branchId, endBranchId, startTime, endTime, vehicleCategory, editMode, maxReturnTime } = state;
  const { properties } = useSettings().booking;
  const timeInterval = stepOf(properties?.timeGap);
  const maxDateRange = Number(properties?.maxDateRange) || 14;

  const isExtension = editMode === 'extend';
  const { enabled: takesRequests } = useBookingRequestEnabled(branchId as number);
  const isRequestMode = takesRequests && !editMode;
  const bookingRequestEnabled = isExtension || isRequestMode;
  const timeZoneId = state.startStation?.timeZoneId;
  const endTimeZoneId = state.endStation?.timeZoneId ?? timeZoneId;
  const today = todayAt(timeZoneId);

  const selection = useDateTimeSelection({
    stateStartTime: startTime,
    stateEndTime: endTime,
    preselectedStartingTime: properties?.preselectedStartingTime,
    preselectedEndingTime: properties?.preselectedEndingTime,
    maxDateRange,
    lockStart: isExtension,
    timeZoneId,
    endTimeZoneId,
  });
  const { step, startDate, endDate, pickupTime, returnTime, clearEndDate } = selection;

  const { onMonthChange, refreshVisibleMonth, isFetchingAvailability } = useMonthAvailabilityFetch({
    ...{ branchId, endBranchId, vehicleCategory, startDate, setVehicleCategory, timeZoneId },
  });
  useEffect(() => {
    dispatch(refreshAvailability());
    if (!isExtension) void refreshVisibleMonth(visibleMonth);
  }, []);

  const pickup = useMemo(
    () =>
      startDate && pickupTime != null ? stationTimeToInstant(startDate, pickupTime, timeZoneId) : undefined,
    [startDate, pickupTime, timeZoneId],
  );
  const dropoff = useAvailableDropoffTimeSlots({
    visibleMonth,
    bookingStartTime: pickup,
    enabled: !isExtension,
  });

  // While no vehicle is chosen, or other times are looked for, any vehicle's times count.
  const isAnyVehicle = !vehicleCategory || Boolean(startTime && endTime);
  const ofStation = isAnyVehicle ? availability.aggregatedAvailableTimeSlots : undefined;
  const slots = isExtension ? NO_SLOTS : (ofStation ?? vehicleCategory?.availableTimeSlots ?? NO_SLOTS);
  const choice = useMemo(
    (): Choice => ({
      startDate,
      endDate,
      pickupTime,
      timeInterval,
      bookingRequestEnabled,
      availableTimeSlots: slots,
      ...(!bookingRequestEnabled && {
        dropoffTimeSlots: dropoff.dropoffTimeSlots,
        dropoffFetchedMonths: dropoff.dropoffFetchedMonths,
      }),
      timeZoneId,
      endTimeZoneId,
    }),
    [
      startDate,
      endDate,
      pickupTime,
      timeInterval,
      bookingRequestEnabled,
      slots,
      dropoff.dropoffTimeSlots,
      dropoff.dropoffFetchedMonths,
      timeZoneId,
      endTimeZoneId,
    ],
  );

  const { pickupAvailableMinutes, returnAvailableMinutes } = useAvailableMinutes(choice);
  useUnavailableEndDateReset({
    ...{ step, choice, returnAvailableMinutes },
    isExtendMode: isExtension,
    onReset: clearEndDate,
  });

  // An extended booking ends no sooner than before, and not after the next one begins.
  const endOf = (instant?: Date | null) =>
    instant ? instantToStationTime(instant, endTimeZoneId) : undefined;
  const floor = endOf(
    isExtension ? resolveExtendReturnFloor(state.originalPricingArgs?.endTime, endTime) : undefined,
  );
  const limit = endOf(
    isExtension
      ? maxReturnTime
      : isRequestMode && step === 'return'
        ? getLatestSlotEnd(dropoff.dropoffTimeSlots)
        : undefined,
  );
  const returnMinutes = useMemo(
    () =>
      returnAvailableMinutes.filter(
        (minute) =>
          !(floor && endDate === floor.dayISO && minute < floor.minutes) &&
          !(limit && endDate === limit.dayISO && minute > limit.minutes),
      ),
    [returnAvailableMinutes, endDate, floor?.dayISO, floor?.minutes, limit?.dayISO, limit?.minutes],
  );

  const calendar = useCalendarMarkedDates({
    ...{ choice, step, today, maxDateRange },
    disabledBefore: floor?.dayISO,
  });
  const minDate = floor && floor.dayISO > calendar.minDate ? floor.dayISO : calendar.minDate;
  const maxDate = limit && limit.dayISO < calendar.maxDate ? limit.dayISO : calendar.maxDate;

  const isLoading = isFetchingAvailability || availability.isLoading;
  const { requiresBookingRequest } = useBookingRequestStatus({
    ...{ choice, step, returnTime, isFetchingAvailability },
    bookingRequestEnabled: isRequestMode,
    hasVehicleCategory: Boolean(vehicleCategory),
  });
  const isOnlyOnRequest = isRequestMode && Boolean(vehicleCategory) && !slots.length && !isLoading;

  const isPickup = step === 'pickup';
  const chosenDay = isPickup ? startDate : endDate;
  const time = isPickup ? pickupTime : returnTime;
  const offered = isPickup ? pickupAvailableMinutes : returnMinutes;
  const showMonth = useCallback(
    (month: { dateString: string }) => {
      onMonthShown(monthOf(month.dateString));
      if (!isExtension) void onMonthChange(month);
    },
    [onMonthShown, isExtension, onMonthChange],
  );
  const confirm = () => {
    if (isPickup) {
      selection.setStep('return');
      // The calendar of the next step opens with the month in which the rider starts.
      if (startDate && monthOf(startDate) !== visibleMonth) showMonth({ dateString: startDate });
      return;
    }
    if (!pickup || !endDate || returnTime == null) return;
    setStartTime(pickup);
    setEndTime(stationTimeToInstant(endDate, returnTime, endTimeZoneId));
    onApply();
  };

  const initialDay = (isExtension ? endOf(endTime)?.dayISO : startDate) ?? `${visibleMonth}-01`;
  return {
    step,
    isDayChosen: Boolean(chosenDay),
    time,
    minutes: offered,
    onTimeChange: isPickup ? selection.setPickupTime : selection.setReturnTime,
    calendar: {
      markedDates: calendar.markedDates,
      minDate,
      maxDate,
      initialDay,
      onDayPress: selection.onDayPress,
      onMonthChange: showMonth,
    },
    /** Some days are marked as free for a part, or as possible on request. */
    hasPartialDays: !bookingRequestEnabled && calendar.badgeDates.size > 0,
    hasRequestDays: isRequestMode && slots.length > 0 && calendar.requestDays.size > 0,
    isOnlyOnRequest,
    isOnRequest: requiresBookingRequest || isOnlyOnRequest,
    canConfirm: Boolean(chosenDay) && time != null && offered.includes(time),
    confirm,
  };
}
