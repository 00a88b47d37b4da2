import type { ComponentProps } from 'react';
import { View } from 'react-native';
import MonthCalendar from 'react-native-calendars/src/calendar';
import { weekdayNames } from '#/components/calendar-header';
import { Icon, useTheme } from '#/components/themed';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { BookingRequestTestID } from '../test-ids';
import { CalendarDay } from './calendar-day';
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
  const { text, background } = colors.contextual;
  const [left, right] = isRtlSet() ? ['right-arrow', 'left-arrow'] : ['left-arrow', 'right-arrow'];
  return (
    <MonthCalendar
      // The calendar reads its colours only once, so another mode needs a new one.
      key={mode}
      {...props}
      current={initialDay}
      firstDay={1}
      monthFormat="MMMM yyyy"
      hideExtraDays
      markingType="period"
      dayComponent={CalendarDay as ComponentProps<typeof MonthCalendar>['dayComponent']}
      renderArrow={(direction) => (
        <View role="img" aria-label={strings(direction === 'left' ? 'Map.back' : 'Login.next')}>
          <Icon name={(direction === 'left' ? left : right) ?? ''} />
        </View>
      )}
      theme={{
        calendarBackground: background[0],
        monthTextColor: text[950],
        textMonthFontWeight: '700',
        ...weekdayNames(text[600]),
        weekVerticalMargin: isCompact ? 2 : 7,
      }}
      testID={BookingRequestTestID.calendar}
    />
  );
}
