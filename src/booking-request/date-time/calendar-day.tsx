import { useMemo } from 'react';
import { Text, TouchableOpacity, View } from 'react-native';
import { useTheme, useThemedStyles } from '#/components/themed';
import { grays } from '#/components/themed/colors';
import { ariaState } from '#/design/accessibility';
import type { ThemeMode } from '#/design/theming/state';
import { createWithTheme } from '#/design/theming/themed-styles';
import { dayjs } from '#/foundation/dates';
import { strings } from '#/foundation/texts/translations';
import { bookingRequestDayTestID } from '../test-ids';
import type { BadgeVariant, DayMark } from './day-marks';

interface DayDate {
  dateString: string;
  day: number;
}

interface Props<Date extends DayDate> {
  date?: Date;
  /** "disabled" outside the days that the calendar offers. */
  state?: string;
  marking?: DayMark;
  onPress?(date?: Date): void;
}

export function CalendarDay<Date extends DayDate>({ date, state, marking = {}, onPress }: Props<Date>) {
  const styles = useDayStyles();
  const { startingDay, endingDay, badge } = marking;
  const isDisabled = state === 'disabled' || marking.disabled === true;
  const isCap = Boolean(startingDay || endingDay);
  const isInside = startingDay === false && endingDay === false;
  const isSelected = isCap || isInside;
  const isTaken = marking.isTaken && !isDisabled;
  const label = [
    date && dayjs(date.dateString).format('dddd D MMMM'),
    isTaken && strings('BookingRequest.tripParameters.fullyBooked'),
  ]
    .filter(Boolean)
    .join(', ');
  return (
    <View style={styles.place}>
      {isInside ? <View style={styles.band} /> : null}
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={label}
        {...ariaState({ disabled: isDisabled, selected: isSelected || undefined }, 'button')}
        activeOpacity={0.7}
        disabled={isDisabled}
        onPress={() => onPress?.(date)}
        style={[
          styles.cell,
          marking.isToday && !isSelected && styles.today,
          isCap && styles.cap,
          isCap && isDisabled && styles.disabledCap,
        ]}
        testID={bookingRequestDayTestID(date?.dateString)}
      >
        {startingDay ? <View style={[styles.notch, styles.firstNotch]} /> : null}
        {endingDay ? <View style={[styles.notch, styles.lastNotch]} /> : null}
        <Text
          maxFontSizeMultiplier={1.5}
          style={[
            styles.number,
            isInside && styles.insideNumber,
            isCap ? styles.capNumber : isDisabled ? styles.disabledNumber : isTaken && styles.takenNumber,
          ]}
        >
          {date?.day}
        </Text>
        {badge ? <CalendarBadge variant={badge.variant} /> : null}
      </TouchableOpacity>
    </View>
  );
}

/** The mark of a day that is only partly free. It also stands beside its meaning under the calendar. */
export function CalendarBadge({
  padded = true,
  variant = 'partial',
}: {
  padded?: boolean;
  variant?: BadgeVariant;
}) {
  const styles = useDayStyles();
  return (
    <View style={[styles.badge, padded && styles.badgeInDay, variant === 'request' && styles.requestBadge]} />
  );
}

function useDayStyles() {
  const { mode } = useTheme();
  const params = useMemo(() => ({ mode }), [mode]);
  return useThemedStyles(stylesFn, params);
}

const SIZE = 40;
const NOTCH = 8;

const stylesFn = createWithTheme(({ colors }, { mode }: { mode: ThemeMode }) => {
  const gray = grays(colors, mode);
  const { text, background } = colors.contextual;
  return {
    // A day is as wide as its column, so that the days of a period join.
    place: { alignSelf: 'stretch', alignItems: 'center' },
    band: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0, backgroundColor: gray[50] },
    cell: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
    cap: { borderRadius: 4, backgroundColor: gray[950] },
    disabledCap: { backgroundColor: gray[400] },
    today: { borderWidth: 1, borderRadius: 4, borderColor: gray[300] },
    notch: {
      position: 'absolute',
      top: (SIZE - NOTCH) / 2,
      width: NOTCH,
      height: NOTCH,
      backgroundColor: background[0],
      transform: [{ rotate: '45deg' }],
    },
    firstNotch: { start: -NOTCH / 2 },
    lastNotch: { end: -NOTCH / 2 },
    number: { fontSize: 15, textAlign: 'center', color: gray[950] },
    insideNumber: { fontWeight: '500' },
    capNumber: { fontWeight: '600', color: text[0] },
    disabledNumber: { color: gray[400], textDecorationLine: 'line-through' },
    takenNumber: { color: gray[600], textDecorationLine: 'line-through' },
    badge: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.base.yellow[600] },
    badgeInDay: { position: 'absolute', bottom: 2, alignSelf: 'center' },
    requestBadge: { backgroundColor: colors.base.blue[800] },
  };
});
