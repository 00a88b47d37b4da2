import { memo } from 'react';
import { StyleSheet, Text, TouchableOpacity, View, type ViewStyle } from 'react-native';
import { ariaState } from '#/design/accessibility';
import { Colors } from '#/design/theming/legacy-palette';
import { dayjs } from '#/foundation/dates';
import { deepEqual } from '#/foundation/values';
import type { DayRecord } from './days';
import { calendarLook } from './look';
import { bookingCalendarDayTestID } from './test-ids';

interface Props {
  day: string;
  mark?: DayRecord;
  /** The period goes on after this first day. */
  isLong: boolean;
  onSelect(day: string): void;
}

/** The strongest mark that has an outline or a fill. */
function frameOf({ minEndDay, startingDay, endingDay, rangeDay, currentDay }: DayRecord): ViewStyle {
  const { GREEN_200, SECONDARY_20 } = Colors.colors;
  if (minEndDay) return { borderWidth: 1, borderColor: GREEN_200 };
  if (startingDay || endingDay) return { backgroundColor: calendarLook().cap };
  if (rangeDay) return {};
  return currentDay ? { borderWidth: 1, borderColor: SECONDARY_20 } : {};
}

export const Day = memo(({ day, mark = {}, isLong, onSelect }: Props) => {
  const { startingDay, endingDay, rangeDay, minEndDay, disableDay, partiallyAvailableDay } = mark;
  const { ground, number, capNumber, band, faint } = calendarLook();
  const isCap = Boolean(startingDay || endingDay);
  const isFilled = isCap && !minEndDay;
  const joins = [
    rangeDay && styles.wholeBand,
    isLong && startingDay && !endingDay && styles.bandAfter,
    isLong && endingDay && !startingDay && styles.bandBefore,
  ].find(Boolean);
  const color = disableDay ? faint : isFilled ? capNumber : number;
  return (
    <View style={styles.place}>
      {joins ? <View style={[styles.band, joins, { backgroundColor: band }]} /> : null}
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={dayjs(day).format('dddd, D MMMM')}
        {...ariaState({ disabled: disableDay, selected: isCap || Boolean(rangeDay) || undefined }, 'button')}
        disabled={disableDay}
        hitSlop={4}
        onPress={() => onSelect(day)}
        style={[styles.cell, frameOf(mark)]}
        testID={bookingCalendarDayTestID(day)}
      >
        {startingDay && isFilled ? (
          <View style={[styles.notch, styles.notchBefore, { backgroundColor: ground }]} />
        ) : null}
        {endingDay && isFilled ? (
          <View style={[styles.notch, styles.notchAfter, { backgroundColor: ground }]} />
        ) : null}
        <Text allowFontScaling={false} style={[styles.number, disableDay && styles.crossedOut, { color }]}>
          {Number(day.slice(8))}
        </Text>
        {partiallyAvailableDay && !disableDay && !isCap ? (
          <View style={[styles.dot, { backgroundColor: Colors.colors.ORANGE_100 }]} />
        ) : null}
      </TouchableOpacity>
    </View>
  );
}, deepEqual);

const SIZE = 40;

const styles = StyleSheet.create({
  // A day is as wide as its column, so that the days of a period join.
  place: { alignSelf: 'stretch', alignItems: 'center' },
  band: { position: 'absolute', top: 0, bottom: 0 },
  wholeBand: { start: 0, end: 0 },
  bandAfter: { start: '50%', end: 0 },
  bandBefore: { start: 0, end: '50%' },
  cell: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center', borderRadius: 4 },
  number: { fontSize: 14 },
  crossedOut: { textDecorationLine: 'line-through' },
  notch: { position: 'absolute', top: 15.5, width: 9, height: 9, transform: [{ rotate: '45deg' }] },
  notchBefore: { start: -4.5 },
  notchAfter: { end: -4.5 },
  dot: { position: 'absolute', top: 0, end: 0, width: 11, height: 11, borderRadius: 6 },
});
