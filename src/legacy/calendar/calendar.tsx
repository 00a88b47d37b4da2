import type { Ref } from 'react';
import { Day } from './day';
import type { DayMap } from './days';
import { calendarLook } from './look';
import { MonthList, type MonthListHandle } from './month-list';

interface Props {
  /** The station's today: another month may have begun there. */
  firstDay: string;
  markedDates: DayMap;
  onSelectDate(day: string): void;
  startingDay?: string;
  endingDay?: string;
  /** How many months follow the current one. */
  maxMonthRange: number;
  calendarRef?: Ref<MonthListHandle>;
}

/** What a station has free, and the period that the rider has chosen. */
export function Calendar({
  firstDay,
  markedDates,
  onSelectDate,
  startingDay,
  endingDay,
  maxMonthRange,
  calendarRef,
}: Props) {
  const { number, band } = calendarLook();
  const isLong = Boolean(startingDay && endingDay && startingDay !== endingDay);
  return (
    <MonthList
      ref={calendarRef}
      firstDay={firstDay}
      maxMonthRange={maxMonthRange}
      marks={markedDates}
      textStyle={{ color: number }}
      lineColor={band}
      renderDay={(day) => <Day day={day} mark={markedDates[day]} isLong={isLong} onSelect={onSelectDate} />}
    />
  );
}
