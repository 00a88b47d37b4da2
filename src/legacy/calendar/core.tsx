import { useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectBooking } from '#/backend/auth/selectors';
import { stationMoment } from '#/bookings/booking-station';
import { firstMoment } from '#/bookings/filters/period';
import { Spinner } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { type BookingDraft, closeBookingDialog, setBookingData } from '#/foundation/actions/map';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { selectPickUpZone, selectReturnZone } from '../booking-dialog/ends';
import { useAvailabilityDates } from './availability';
import { Calendar } from './calendar';
import { type DayMap, getMaxMonthRangeFromDays } from './days';
import type { MonthListHandle } from './month-list';
import { type CalendarAction, type CalendarCallbacks, createReducer } from './reducer';
import { createInitialState } from './state';
import { TimeSelectModal } from './time-select';
import { createDate, DAY_END_TIME } from './time-slots';

export const DEFAULT_MAX_DATE_RANGE = 60;

interface Props {
  callbacks?: CalendarCallbacks;
  /** The calendar only looks for a period, at any station. */
  filterComponent?: boolean;
  /** The station whose free days are shown; without it every day is open. */
  branchId?: number;
  onAvailabilityError?(failure: unknown): void;
  onAvailabilityLoaded?(days: DayMap): void;
}

const hasSamePeriod = (one: BookingDraft, other: BookingDraft) =>
  one.startTime === other.startTime && one.endTime === other.endTime;

function useCalendarState(isFilter: boolean, maxDays: number, callbacks?: CalendarCallbacks) {
  const dispatch = useAppDispatch();
  const [reduce] = useState(() => createReducer(callbacks, dispatch, setBookingData, closeBookingDialog));
  const [state, setState] = useState(() => {
    const { properties } = selectBooking(getState());
    const zone = selectPickUpZone(getState());
    const returnZone = isFilter ? zone : selectReturnZone(getState());
    return createInitialState({}, maxDays, properties ?? {}, getState().map.bookingData, zone, returnZone);
  });
  const latest = useRef(state);
  const send = useCallback(
    (action: CalendarAction) => {
      latest.current = reduce(latest.current, action);
      setState(latest.current);
    },
    [reduce],
  );
  const timeZoneId = useAppSelector(selectPickUpZone);
  const endTimeZoneId = useAppSelector(selectReturnZone);
  useEffect(() => {
    if (timeZoneId && !isFilter) send({ type: 'SET_ZONES', payload: { timeZoneId, endTimeZoneId } });
  }, [timeZoneId, endTimeZoneId]);
  return [state, send] as const;
}

/** The days and times of a booking: first the days, then the times in a sheet. */
export function CalendarCore({
  callbacks,
  filterComponent = false,
  branchId,
  onAvailabilityError,
  onAvailabilityLoaded,
}: Props) {
  const bookingData = useAppSelector(({ map }) => map.bookingData, hasSamePeriod);
  const maxDays = useAppSelector(
    (state) => selectBooking(state).properties?.maxDateRange || DEFAULT_MAX_DATE_RANGE,
  );
  const [state, send] = useCalendarState(filterComponent, maxDays, callbacks);
  const zone = state.timeZoneId;
  const { editedBooking } = bookingData;

  const today = stationMoment(null, zone);
  const { isLoading } = useAvailabilityDates({
    branchId,
    // The start keeps the same text for an hour, or each drawing would ask the operator anew.
    startDate: firstMoment(zone).toFormat("yyyy-MM-dd'T'HH:mm:ssZZ"),
    endDate: createDate(today.add(maxDays, 'day').format('YYYY-MM-DD'), DAY_END_TIME, zone),
    excludeBookingId: editedBooking?.id,
    onError: onAvailabilityError,
    onLoaded(availabilityDates) {
      const calendarFilters = getState().map.bookingFilters.calendar;
      send({
        type: 'SET_AVAILABILITY_DATES',
        payload: { availabilityDates, calendarFilters, filterComponent, bookingData },
      });
      onAvailabilityLoaded?.(availabilityDates);
    },
  });

  const months = useRef<MonthListHandle>(null);
  const editedDay = editedBooking?.startingDay;
  useEffect(() => {
    if (!isLoading && editedDay) months.current?.scrollToMonth(editedDay);
  }, [isLoading, editedDay]);

  const selectDay = useCallback((payload: string) => send({ type: 'SELECT_DATE', payload }), [send]);
  return (
    <View style={styles.place}>
      {isLoading ? (
        <Spinner size={36} color={Colors.colors.GRAY} />
      ) : (
        <Calendar
          firstDay={today.format('YYYY-MM-DD')}
          markedDates={state.markedDates}
          startingDay={state.startingDay}
          endingDay={state.endingDay}
          maxMonthRange={getMaxMonthRangeFromDays(maxDays, zone)}
          onSelectDate={selectDay}
          calendarRef={months}
        />
      )}
      <TimeSelectModal calendarState={state} calendarDispatch={send} filterComponent={filterComponent} />
    </View>
  );
}

const styles = StyleSheet.create({ place: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
