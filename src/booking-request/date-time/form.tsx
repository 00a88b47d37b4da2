import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import Animated, { ReduceMotion, SlideInRight, SlideOutLeft } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Screen } from '#/components/layouts';
import { useSettings } from '#/components/settings';
import { Button, Icon, IconButton, Text, useThemedStyles } from '#/components/themed';
import { fitVisibleItemCount, wheelPickerHeight } from '#/components/wheel-picker';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/translations';
import { useBookingRequestEnabled } from '../booking-request-switch';
import { refreshAvailability } from '../service';
import { useBookingRequest } from '../state';
import { instantToStationTime, stationTimeToInstant } from '../station-time';
import { BookingRequestTestID } from '../test-ids';
import { getLatestSlotEnd, resolveExtendReturnFloor, stepOf, type TimeSlot } from '../time-slots';
import { Calendar } from './calendar';
import { CalendarBadge } from './calendar-day';
import { todayAt } from './clock';
import { type BadgeVariant, useCalendarMarkedDates } from './day-marks';
import { type Choice, monthOf, useAvailableMinutes, useUnavailableEndDateReset } from './minutes';
import { useAvailableDropoffTimeSlots, useMonthAvailabilityFetch } from './month-availability';
import { useBookingRequestStatus } from './request-status';
import { type Step, useDateTimeSelection } from './selection';
import { TIME_WHEEL_ITEM_HEIGHT, TimeWheelPicker } from './time-wheels';

interface Props {
  /** Of all kinds of vehicles together. */
  availability: { aggregatedAvailableTimeSlots: TimeSlot[]; isLoading: boolean };
  visibleMonth: string;
  onMonthShown(month: string): void;
  onApply(): void;
  onClose(): void;
}

const NO_SLOTS: TimeSlot[] = [];
const SLIDE = 250;
/** Below this height the weeks move together. */
const ROOMY = 530;

export function DateTimeForm({ availability, visibleMonth, onMonthShown, onApply, onClose }: Props) {
  const styles = useThemedStyles(stylesFn);
  const { bottom } = useSafeAreaInsets();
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
      // The calendar of the next step begins where the rider starts.
      if (startDate && monthOf(startDate) !== visibleMonth) showMonth({ dateString: startDate });
      return;
    }
    if (!pickup || !endDate || returnTime == null) return;
    setStartTime(pickup);
    setEndTime(stationTimeToInstant(endDate, returnTime, endTimeZoneId));
    onApply();
  };

  const initialDay = (isExtension ? endOf(endTime)?.dayISO : startDate) ?? `${visibleMonth}-01`;
  return (
    <Screen
      padded={false}
      safeEdges={['left', 'right']}
      contentContainerStyle={styles.clip}
      testID={BookingRequestTestID.dateTimeSheet}
    >
      <StepSlide step={step}>
        <View style={styles.header}>
          <Text size={2} style={styles.title}>
            {strings(
              isPickup
                ? 'BookingRequest.tripParameters.addPickupDateAndTime'
                : 'BookingRequest.tripParameters.addReturnDateAndTime',
            )}
          </Text>
          <IconButton
            icon="x"
            accessibilityLabel={strings('PointsOfInterest.close')}
            onPress={onClose}
            testID={BookingRequestTestID.closeButton}
          />
        </View>
        <Body
          isDayChosen={Boolean(chosenDay)}
          renderCalendar={(isCompact) => (
            <>
              <Calendar
                key={String(isCompact)}
                {...{ isCompact, minDate, maxDate, initialDay }}
                markedDates={calendar.markedDates}
                onDayPress={selection.onDayPress}
                onMonthChange={showMonth}
              />
              {!bookingRequestEnabled && calendar.badgeDates.size ? (
                <Legend text={strings('BookingRequest.tripParameters.partialAvailability')} />
              ) : null}
              {isRequestMode && slots.length && calendar.requestDays.size ? (
                <Legend
                  variant="request"
                  text={strings('BookingRequest.tripParameters.availableOnRequest')}
                />
              ) : null}
              {isOnlyOnRequest ? (
                <View style={styles.note}>
                  <Icon name="info" size={16} color="text.600" />
                  <Text size={4} color="text.600" style={styles.noteText}>
                    {strings('BookingRequest.tripParameters.onlyAvailableViaBookingRequest')}
                  </Text>
                </View>
              ) : null}
            </>
          )}
          renderWheels={(visibleItemCount) => (
            <TimeWheelPicker
              key={visibleItemCount}
              availableMinutes={offered}
              value={time}
              onValueChange={isPickup ? selection.setPickupTime : selection.setReturnTime}
              visibleItemCount={visibleItemCount}
            />
          )}
        />
        <View style={[styles.footer, { paddingBottom: Math.max(bottom + 8, 20) }]}>
          <Button
            fullWidth
            disabled={!chosenDay || time == null || !offered.includes(time)}
            onPress={confirm}
            testID={BookingRequestTestID.confirmButton}
          >
            {strings(
              requiresBookingRequest || isOnlyOnRequest
                ? 'BookingRequest.tripParameters.confirmAvailableOnRequest'
                : 'BookingRequest.tripParameters.confirm',
            )}
          </Button>
        </View>
      </StepSlide>
    </Screen>
  );
}

/** The way on leads to the right. Whoever begins anew sees no movement. */
function StepSlide({ step, children }: { step: Step; children: ReactNode }) {
  const previous = useRef(step);
  const isForward = previous.current === 'pickup' && step === 'return';
  useEffect(() => {
    previous.current = step;
  });
  const move = { duration: SLIDE, reduceMotion: ReduceMotion.Never };
  return (
    <Animated.View
      key={step}
      entering={isForward ? SlideInRight.duration(move.duration).reduceMotion(move.reduceMotion) : undefined}
      exiting={
        step === 'pickup' ? SlideOutLeft.duration(move.duration).reduceMotion(move.reduceMotion) : undefined
      }
      style={fill}
    >
      {children}
    </Animated.View>
  );
}

const fill = { flex: 1 } as const;

interface BodyProps {
  isDayChosen: boolean;
  renderCalendar(isCompact: boolean): ReactNode;
  renderWheels(rows: number): ReactNode;
}

/** The wheels take what the calendar leaves. On a small phone the rider is led down to them. */
function Body({ isDayChosen, renderCalendar, renderWheels }: BodyProps) {
  const styles = useThemedStyles(stylesFn);
  const [height, setHeight] = useState<number>();
  const [room, setRoom] = useState(0);
  const scroll = useRef<ScrollView>(null);
  return (
    <ScrollView
      ref={scroll}
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      onContentSizeChange={() => {
        if (isDayChosen) scroll.current?.scrollToEnd({ animated: true });
      }}
      showsVerticalScrollIndicator={false}
      style={styles.body}
      contentContainerStyle={styles.bodyContent}
    >
      {height === undefined ? null : renderCalendar(height < ROOMY)}
      <View
        onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}
        style={[styles.wheels, isDayChosen && styles.chosenWheels]}
      >
        {isDayChosen ? (
          <View testID={BookingRequestTestID.timePicker}>
            {renderWheels(fitVisibleItemCount(room, TIME_WHEEL_ITEM_HEIGHT))}
          </View>
        ) : null}
      </View>
    </ScrollView>
  );
}

function Legend({ text, variant }: { text: string; variant?: BadgeVariant }) {
  const styles = useThemedStyles(stylesFn);
  return (
    <View style={styles.legend}>
      <CalendarBadge padded={false} variant={variant} />
      <Text size={4} color="text.600" style={styles.legendText}>
        - {text}
      </Text>
    </View>
  );
}

const stylesFn = createWithTheme(({ metrics: { spacing } }) => ({
  clip: { overflow: 'hidden' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingTop: spacing.sm,
  },
  title: { flex: 1, fontWeight: '700' },
  body: { flex: 1 },
  bodyContent: { flexGrow: 1, paddingHorizontal: spacing.xs },
  legend: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: spacing.xxs,
    paddingHorizontal: spacing.xs,
  },
  legendText: { fontStyle: 'italic' },
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    marginTop: spacing.sm,
    paddingHorizontal: spacing.xs,
  },
  noteText: { flexShrink: 1 },
  wheels: { flexGrow: 1, justifyContent: 'center', overflow: 'hidden' },
  chosenWheels: { minHeight: wheelPickerHeight(3, TIME_WHEEL_ITEM_HEIGHT) },
  footer: { paddingHorizontal: spacing.md, paddingTop: spacing.sm },
}));
