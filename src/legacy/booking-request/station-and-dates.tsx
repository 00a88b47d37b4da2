/*
 * Shows the pick-up and return stations above a list of months, and collects two days and two
 * times for a booking request. The stations come from the route params, give way to the map's
 * records where found, and are copied into the shared request by an effect. Tapped days stay in
 * local state until both are set, which opens the time sheet. Its confirmation stores both
 * instants in the request, clears the days and moves on to the booking type.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { CalendarDay } from '#/booking-request/date-time/calendar-day';
import { useMaxDateRange } from '#/booking-request/date-time/clock';
import { addDaysToDayISO, instantToStationTime } from '#/booking-request/station-time';
import { Screen } from '#/components/layouts';
import { useSettings } from '#/components/settings';
import { useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { now } from '#/foundation/dates/clock';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { Branch } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { StationSelectButton } from '../booking-dialog/widgets/station-select-button';
import { MonthList } from '../calendar/month-list';
import { type ChosenDays, chooseDay, firstTimes, markDay, monthsBetween, timesOn } from './choosing';
import { type StationSummary, useBookingRequest } from './draft';
import { TimeRangePickerSheet } from './time-range-sheet';

/** A station with at least its id and name. */
export type Station = Partial<Branch>;

/**
 * Declaration merging adds this screen to the app's route table, which is what types
 * `route.params` below.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    StationAndDateSelectionScreen: {
      startStation: Station;
      /** The return station that the rider chose; without one the vehicle comes back to where it was. */
      endStation?: Station;
    };
  }
}

/** The station's full record from the map, where it is known there. */
const useStation = (station: Station): Station =>
  useAppSelector(({ map }) => map.branch.find(({ id }) => id === Number(station.id))) ?? station;

/**
 * Cuts a station down to what later steps show, such as the address, position and time zone on the
 * summary. A null street becomes undefined.
 */
const summarize = ({ id, name, contactInfo, position, timeZoneId }: Station): StationSummary => ({
  id: Number(id),
  address: contactInfo?.address?.street ?? undefined,
  ...{ name, position, timeZoneId },
});

/** The first step: where from and to, and when. */
export function StationAndDateSelectionScreen({
  route,
}: {
  route: RouteOf<'StationAndDateSelectionScreen'>;
}) {
  const { track } = useAnalytics();
  const styles = useThemedStyles(stylesFn);
  const navigation = useAppNavigation();
  const { properties } = useSettings().booking;
  const { setStartBranchId, setEndBranchId, setStartTime, setEndTime, patchExtras } = useBookingRequest();
  const start = useStation(route.params.startStation);
  const end = useStation(route.params.endStation ?? route.params.startStation);
  const [days, setDays] = useState<ChosenDays>({});

  useEffect(() => {
    // `Number(undefined)` is NaN, so a station without an id must not reach the setters.
    if (start.id) setStartBranchId(Number(start.id));
    if (end.id) setEndBranchId(Number(end.id));
    patchExtras({ startStation: summarize(start), endStation: summarize(end) });
  }, [start, end, setStartBranchId, setEndBranchId, patchExtras]);

  const maxDateRange = useMaxDateRange();
  // Today by the pick-up station's clock, not the device's. At 23:00 UTC on 31 May, a station two
  // hours ahead of UTC is already on 1 June. Days are ISO strings, so comparing them as text below
  // follows date order.
  const today = instantToStationTime(now(), start.timeZoneId).dayISO;
  // The last day can still be chosen, since just the days after it are disabled. With today at
  // 2030-05-30 and a range of 3, that is 2030-06-02.
  const lastDay = addDaysToDayISO(today, maxDateRange);
  // Once today has no pick-up time left, its cell is disabled as well, although it lies within the
  // range.
  const isOver = !timesOn({ startDay: today }, start.timeZoneId, end.timeZoneId).pickUps.length;

  // The sheet has already checked that `back` is later than `pickUp`, so the order is not tested
  // again here.
  const goOn = (pickUp: Date, back: Date) => {
    setStartTime(pickUp);
    setEndTime(back);
    track(AnalyticsEvent.BookingDatesSelected, {
      startTime: pickUp.toISOString(),
      endTime: back.toISOString(),
      flow: 'legacy',
    });
    // The sheet is open whenever both days are set, and this screen may stay mounted below the
    // next one. Without clearing them, the sheet would still be open when the rider comes back.
    setDays({});
    navigation.navigate('BookingTypeSelectionScreen');
  };
  return (
    <Screen padded={false}>
      <View style={styles.stations}>
        <StationSelectButton
          label={strings('Booking.pickUpLocation')}
          value={start.name ?? ''}
          valueContainerStyle={styles.plain}
          valueStyle={styles.plainName}
        />
        <StationSelectButton
          label={strings('Booking.returnLocation')}
          value={end.name ?? ''}
          onPress={() =>
            navigation.navigate('EndStationSelectionScreen', { startStationId: Number(start.id) })
          }
        />
      </View>
      <MonthList
        firstDay={today}
        maxMonthRange={monthsBetween(today, lastDay)}
        marks={days}
        textStyle={styles.words}
        lineColor={styles.line.borderColor}
        renderDay={(day) => (
          <CalendarDay
            date={{ dateString: day, day: Number(day.slice(8)) }}
            state={day < today || day > lastDay || (isOver && day === today) ? 'disabled' : undefined}
            marking={markDay(day, days)}
            onPress={() => setDays(chooseDay(days, day, maxDateRange))}
          />
        )}
      />
      <TimeRangePickerSheet
        {...days}
        timeZoneId={start.timeZoneId}
        endTimeZoneId={end.timeZoneId}
        first={firstTimes(days.startDay, start.timeZoneId, properties)}
        onConfirm={goOn}
        onDismiss={() => setDays({})}
      />
    </Screen>
  );
}

/**
 * `line` just carries a theme colour: `MonthList` gets its `borderColor` as a prop, not the style
 * itself.
 */
const stylesFn = createWithTheme(({ colors: { contextual }, metrics: { spacing } }) => ({
  stations: { gap: spacing.xxs, padding: spacing.md },
  plain: { backgroundColor: 'transparent', borderColor: 'transparent', paddingHorizontal: 0 },
  plainName: { fontWeight: '400', color: contextual.text[950] },
  words: { color: contextual.text[950] },
  line: { borderColor: contextual.background[200] },
}));
