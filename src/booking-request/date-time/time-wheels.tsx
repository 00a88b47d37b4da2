/*
 * Shows a time of day on two wheels and keeps the parent's value among the offered times. `settle`
 * derives the shown hour and minute from the list and the value, a turn of a wheel goes out
 * through `onValueChange`, and the result comes back as `value`. The component holds no state of
 * its own, so the parent has to store what it is told.
 */
import { useEffect, useMemo } from 'react';
import { View } from 'react-native';
import { useTheme, useThemedStyles } from '#/components/themed';
import { grays } from '#/components/themed/colors';
import { WheelPicker } from '#/components/wheel-picker';
import type { ThemeMode } from '#/design/theming/state';
import { createWithTheme } from '#/design/theming/themed-styles';
import { strings } from '#/foundation/texts/translations';
import { BookingRequestTestID } from '../test-ids';
import { pad2 } from '../time-slots';
import { settle, turnHour } from './offered-time';

export const TIME_WHEEL_ITEM_HEIGHT = 40;

interface Props {
  /** Minutes of the day, ascending. */
  availableMinutes: number[];
  value?: number | null;
  /**
   * Gets a minute of the day, and is also called without a touch when `value` is missing or not
   * offered.
   */
  onValueChange(minute: number): void;
  visibleItemCount?: number;
}

const toItems = (numbers: number[]) => numbers.map((value) => ({ value, label: pad2(value) }));

/** The wheels for hours and minutes. They only rest on a time that is offered. */
export function TimeWheelPicker({ availableMinutes, value, onValueChange, visibleItemCount = 3 }: Props) {
  const { mode } = useTheme();
  const styles = useThemedStyles(
    stylesFn,
    useMemo(() => ({ mode }), [mode]),
  );
  const { hours, hour, minutes, minute } = useMemo(
    () => settle(availableMinutes, value),
    [availableMinutes, value],
  );
  const hourItems = useMemo(() => toItems(hours), [hours]);
  const minuteItems = useMemo(() => toItems(minutes), [minutes]);

  // Undefined only when nothing is offered. Hour 0 and minute 0 are real values, so a falsy test
  // would lose midnight.
  const shown = hour === undefined || minute === undefined ? undefined : hour * 60 + minute;
  // With 540, 570 and 600 offered and a value of 615, the wheels show 10:00 and 600 is reported.
  // Once the parent passes 600 back, both are equal and the effect rests.
  useEffect(() => {
    if (shown !== undefined && shown !== value) onValueChange(shown);
  }, [shown, value, onValueChange]);
  // This return has to stay below the hooks, which must run in the same order on each render.
  if (hour === undefined || minute === undefined) return null;

  const wheel = { itemHeight: TIME_WHEEL_ITEM_HEIGHT, visibleItemCount, style: styles.wheel };
  // A new hour goes through `turnHour`, as the minute may not exist there: with 570 and 600
  // offered, turning from 9:30 to hour 10 gives 600. A new minute needs no such check, since its
  // wheel holds just the minutes of the shown hour.
  return (
    <View style={styles.wheels}>
      <WheelPicker
        {...wheel}
        items={hourItems}
        selected={hour}
        onSelect={(chosen) => onValueChange(turnHour(availableMinutes, chosen, minute))}
        accessibilityLabel={strings('Map.hoursShort')}
        textStyle={styles.hour}
        barStyle={styles.hourBar}
        testID={BookingRequestTestID.timeHourWheel}
      />
      <WheelPicker
        {...wheel}
        items={minuteItems}
        selected={minute}
        onSelect={(chosen) => onValueChange(hour * 60 + chosen)}
        accessibilityLabel={strings('Map.minutesShort')}
        textStyle={styles.minute}
        barStyle={styles.minuteBar}
        testID={BookingRequestTestID.timeMinuteWheel}
      />
    </View>
  );
}

const stylesFn = createWithTheme(
  ({ colors, metrics: { spacing, borderRadius } }, { mode }: { mode: ThemeMode }) => {
    const label = { fontSize: 20, fontWeight: '700', color: colors.contextual.text[950] } as const;
    const bar = { backgroundColor: grays(colors, mode)[100] };
    const { xs } = borderRadius;
    return {
      // A clock reads from left to right in every language.
      wheels: { flexDirection: 'row', justifyContent: 'center', overflow: 'hidden', direction: 'ltr' },
      wheel: { width: '40%' },
      hour: { ...label, textAlign: 'right', marginRight: spacing.xxl },
      minute: { ...label, textAlign: 'left', marginLeft: spacing.xxl },
      hourBar: { ...bar, borderTopLeftRadius: xs, borderBottomLeftRadius: xs },
      minuteBar: { ...bar, borderTopRightRadius: xs, borderBottomRightRadius: xs },
    };
  },
);
