/*
 * Asks for a pick-up time and a return time on two chosen days, with a wheel for each. Every
 * render with both days set works out the times on offer and fits the rider's last turn, or else
 * the proposed time, to them, so state holds just what was turned. Confirming works out the offer
 * again, converts both times to instants in their stations' zones and passes them on if the return
 * is later.
 */
import { useReducer, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { stationTimeToInstant, type Zone } from '#/booking-request/station-time';
import { formatMinutesAsLabel } from '#/booking-request/time-slots';
import { ModalBox } from '#/components/legacy/modal-box';
import { Button, Text, useThemedStyles } from '#/components/themed';
import { WheelPicker } from '#/components/wheel-picker';
import { Colors } from '#/design/theming/legacy-palette';
import { createWithTheme } from '#/design/theming/themed-styles';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { type ChosenDays, closestTime, type TimeRange, timesOn } from './choosing';

interface Props extends ChosenDays {
  /** The time zones of the pick-up and of the return station. */
  timeZoneId: Zone;
  endTimeZoneId: Zone;
  /** What the wheels show until the rider turns them. */
  first: TimeRange;
  /**
   * Called just when `back` is later than `pickUp`.
   */
  onConfirm(pickUp: Date, back: Date): void;
  onDismiss(): void;
}

/** When the vehicle is fetched and brought back. Open once both days are chosen. */
export function TimeRangePickerSheet(props: Props) {
  const { startDay, endDay, timeZoneId, endTimeZoneId, first, onConfirm, onDismiss } = props;
  const styles = useThemedStyles(stylesFn);
  const { bottom } = useSafeAreaInsets();
  // Kept apart for each wheel, so one that was not turned goes on following `first`. The parent
  // renders this component even while the sheet is closed, so earlier turns are still here when it
  // opens again.
  const [turned, setTurned] = useState<Partial<TimeRange>>({});
  // The count itself is not read. Raising it forces a render, which computes the offered times
  // afresh.
  const [, lookAgain] = useReducer((count: number) => count + 1, 0);
  // Has to stay below the hooks, because React needs the same hooks to run in each render, open or
  // closed.
  if (!startDay || !endDay) return null;

  const offered = () => timesOn({ startDay, endDay }, timeZoneId, endTimeZoneId);
  const { pickUps, returns } = offered();
  const from = closestTime(pickUps, turned.from ?? first.from);
  const to = closestTime(returns, turned.to ?? first.to);

  const confirm = () => {
    // Tested against undefined, as a falsy test would also reject 0, the first minute of the day.
    if (from === undefined || to === undefined) return;
    const left = offered();
    // The time went by while the rider was choosing: the wheels have moved on.
    if (!left.pickUps.includes(from) || !left.returns.includes(to)) return lookAgain();
    const pickUp = stationTimeToInstant(startDay, from, timeZoneId);
    const back = stationTimeToInstant(endDay, to, endTimeZoneId);
    // Compared as instants, since days and zones may differ. A pick-up at minute 600 in a zone at
    // UTC+2 is 08:00 UTC, and a return at minute 570 in one at UTC+1 is 08:30 UTC: later, despite
    // the smaller number.
    if (back > pickUp) return onConfirm(pickUp, back);
    showAlert({
      title: strings('Booking.timeSelectionError.title'),
      message: strings('Booking.timeSelectionError.description'),
    });
  };
  // Called as a plain function. Used as a component, it would be a new type on each render and the
  // wheels would remount.
  const wheel = (label: string, times: number[], time: number | undefined, end: keyof TimeRange) => (
    <View style={styles.column}>
      <Text size={4} color="text.400" textAlign="center" numberOfLines={2} style={styles.label}>
        {label}
      </Text>
      <WheelPicker
        items={times.map((value) => ({ value, label: formatMinutesAsLabel(value) }))}
        selected={time}
        onSelect={(value) => setTurned({ ...turned, [end]: value })}
        itemHeight={50}
        accessibilityLabel={label}
        style={styles.wheel}
        textStyle={styles.time}
        barStyle={styles.bar}
      />
    </View>
  );
  return (
    <ModalBox
      swipeToClose={false}
      backButtonClose
      onClosed={onDismiss}
      backdropColor={Colors.colors.MODAL_BACKDROP}
      backdropOpacity={0.4}
      style={[styles.sheet, { paddingBottom: bottom + styles.sheet.padding }]}
    >
      <View style={styles.wheels}>
        {wheel(strings('Booking.pickUpTime'), pickUps, from, 'from')}
        <Text style={styles.dash}>-</Text>
        {wheel(strings('Booking.returnTime'), returns, to, 'to')}
      </View>
      <Button fullWidth disabled={from === undefined || to === undefined} onPress={confirm}>
        {strings('Booking.nextStep')}
      </Button>
    </ModalBox>
  );
}

/**
 * `sheet.padding` must stay a number, because the bottom inset is added to it above.
 */
const stylesFn = createWithTheme(({ colors: { contextual }, metrics: { spacing, borderRadius } }) => ({
  sheet: {
    gap: spacing.sm,
    padding: spacing.md,
    backgroundColor: contextual.background[0],
    borderTopStartRadius: borderRadius.md,
    borderTopEndRadius: borderRadius.md,
  },
  wheels: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'flex-end' },
  column: { width: '42%', gap: spacing.xs },
  label: { textTransform: 'uppercase' },
  wheel: { alignSelf: 'stretch' },
  time: {
    textAlign: 'center',
    fontSize: 24,
    fontVariant: ['tabular-nums'],
    color: contextual.text[950],
  },
  bar: {
    marginHorizontal: '10%',
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: contextual.text[950],
  },
  // The dash stands beside the middle of the wheels.
  dash: { height: 120, lineHeight: 120 },
}));
