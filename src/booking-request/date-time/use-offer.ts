import { useEffect } from 'react';
import { useAppDispatch } from '#/foundation/store';
import { refreshAvailability } from '../service';
import { useBookingRequest } from '../state';
import { instantToStationTime, stationTimeToInstant } from '../station-time';
import { useCalendarMarkedDates } from './day-marks';
import { monthOf, pickupOf, useAvailableMinutes, useUnavailableEndDateReset } from './minutes';
import { useMonthAvailabilityFetch } from './month-availability';
import { useBookingRequestStatus } from './request-status';
import { useDateTimeSelection } from './selection';
import { type AnyVehicle, useChoice } from './use-choice';
import { useRules } from './use-rules';

export interface Asked {
  /** When any kind of vehicle is free. */
  availability: AnyVehicle;
  visibleMonth: string;
  onMonthShown(month: string): void;
  onApply(): void;
}

/** What the rider has chosen so far, and what they can choose next. The draft gets it at the end. */
export function useOffer({ availability, visibleMonth, onMonthShown, onApply }: Asked) {
  const { state, setStartTime, setEndTime, clearVehicleCategory } = useBookingRequest();
  const { vehicleCategory, endTime } = state;
  const rules = useRules();
  const { isExtension, isRequestMode, endTimeZoneId } = rules;

  const selection = useDateTimeSelection({
    ...rules,
    stateStartTime: state.startTime,
    stateEndTime: endTime,
    lockStart: isExtension,
  });
  const { step, startDate, endDate, pickupTime, returnTime } = selection;
  const isPickup = step === 'pickup';

  const months = useVehicleMonths(startDate, visibleMonth, isExtension);
  const choice = useChoice({ rules, selection, availability, visibleMonth });
  const { pickupAvailableMinutes, returnAvailableMinutes } = useAvailableMinutes(choice);
  useUnavailableEndDateReset({
    ...{ step, choice, returnAvailableMinutes },
    isExtendMode: isExtension,
    onReset: selection.clearEndDate,
  });
  const { markedDates, badgeDates, requestDays, minDate, maxDate } = useCalendarMarkedDates({
    ...{ choice, step },
    today: rules.today,
    maxDateRange: rules.maxDateRange,
  });

  const isLoading = months.isFetchingAvailability || availability.isLoading;
  const slots = choice.availableTimeSlots;
  const isOnlyOnRequest = isRequestMode && Boolean(vehicleCategory) && !slots.length && !isLoading;
  const { requiresBookingRequest } = useBookingRequestStatus({
    ...{ choice, step, returnTime },
    isFetchingAvailability: months.isFetchingAvailability,
    bookingRequestEnabled: isRequestMode,
    hasVehicleCategory: Boolean(vehicleCategory),
  });

  const showMonth = (month: { dateString: string }) => {
    onMonthShown(monthOf(month.dateString));
    if (!isExtension) void months.onMonthChange(month);
  };
  const apply = (pickup: Date, back: Date) => {
    setStartTime(pickup);
    setEndTime(back);
    // Where the chosen vehicle is taken and nobody can be asked for it, the rider is shown what is free.
    if (choice.isTakenTimeOpen && !rules.isAnyVehicle) clearVehicleCategory();
    onApply();
  };
  const confirm = () => {
    if (isPickup) {
      selection.setStep('return');
      // The calendar of the next step opens with the month in which the rider starts.
      if (startDate && monthOf(startDate) !== visibleMonth) showMonth({ dateString: startDate });
      return;
    }
    const pickup = pickupOf(choice);
    if (!pickup || !endDate || returnTime == null) return;
    apply(pickup, stationTimeToInstant(endDate, returnTime, endTimeZoneId));
  };

  const time = isPickup ? pickupTime : returnTime;
  const minutes = isPickup ? pickupAvailableMinutes : returnAvailableMinutes;
  const isDayChosen = Boolean(isPickup ? startDate : endDate);
  const oldEnd = isExtension && endTime ? instantToStationTime(endTime, endTimeZoneId).dayISO : undefined;
  return {
    step,
    isDayChosen,
    time,
    minutes,
    onTimeChange: isPickup ? selection.setPickupTime : selection.setReturnTime,
    calendar: {
      ...{ markedDates, minDate, maxDate },
      initialDay: oldEnd ?? startDate ?? `${visibleMonth}-01`,
      onDayPress: selection.onDayPress,
      onMonthChange: showMonth,
    },
    /** Some days are marked as free for a part, or as possible on request. */
    hasPartialDays: badgeDates.size > 0,
    hasRequestDays: isRequestMode && requestDays.size > 0,
    isOnlyOnRequest,
    isOnRequest: requiresBookingRequest || isOnlyOnRequest,
    canConfirm: isDayChosen && time != null && minutes.includes(time),
    confirm,
  };
}

/** When the chosen vehicle is free. It is asked anew as the sheet opens, and for each month that is turned to. */
function useVehicleMonths(startDate: string | undefined, visibleMonth: string, isExtension: boolean) {
  const dispatch = useAppDispatch();
  const months = useMonthAvailabilityFetch(startDate);
  useEffect(() => {
    dispatch(refreshAvailability());
    if (!isExtension) void months.refreshVisibleMonth(visibleMonth);
  }, []);
  return months;
}
