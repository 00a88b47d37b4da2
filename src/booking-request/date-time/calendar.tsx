import type { ComponentProps } from 'react';
import MonthCalendar from 'react-native-calendars/src/calendar';
import { useTheme } from '#/components/themed';
import { BookingRequestTestID } from '../test-ids';
import { CalendarDay } from './calendar-day';
import { CalendarHeader } from './calendar-header';
import type { DayMark } from './day-marks';

interface Props {
  markedDates: Record<string, DayMark>;
  minDate: string;
  maxDate: string;
  /** Any day of the month that is shown first. */
  initialDay: string;
  isCompact: boolean;
  onDayPress(day: { dateString: string }): void;
  onMonthChange(month: { dateString: string }): void;
}

/**
 * One month of the calendar. Turning on stays possible beyond the last day on offer: that is how the next month
 * gets loaded.
 */
export function Calendar({ isCompact, initialDay, ...props }: Props) {
  const { colors, mode } = useTheme();
  const { background } = colors.contextual;
  return (
    <MonthCalendar
      // The calendar reads its colours only once, so another mode needs a new one.
      key={mode}
      {...props}
      current={initialDay}
      firstDay={1}
      hideExtraDays
      markingType="period"
      dayComponent={CalendarDay as ComponentProps<typeof MonthCalendar>['dayComponent']}
      customHeader={CalendarHeader}
      theme={{
        calendarBackground: background[0],
        weekVerticalMargin: isCompact ? 2 : 7,
      }}
      testID={BookingRequestTestID.calendar}
    />
  );
}
