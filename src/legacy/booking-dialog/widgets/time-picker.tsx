/*
 * Lets the rider pick a time from the offered slots on a wheel. The choice belongs to the caller:
 * it comes in as selectedItem and goes out through onItemSelected, either when the rider turns the
 * wheel or when an effect replaces a time that is no longer offered.
 */
import { useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { WheelPicker } from '#/components/wheel-picker';
import { Colors } from '#/design/theming/legacy-palette';
import { labelOn } from '#/design/tokens/colors';
import { calendarLook } from '../../calendar/look';

interface Props {
  /** "HH:mm" */
  timeslots: string[];
  selectedItem?: string;
  onItemSelected(time: string): void;
  /** What riders hear who can't see the wheel. */
  label?: string;
  testID?: string;
  wheelTestID?: string;
}

export function TimePicker({ timeslots, selectedItem, onItemSelected, label, testID, wheelTestID }: Props) {
  // The items are rebuilt when the array itself changes, so callers should keep the same timeslots
  // array between renders.
  const items = useMemo(() => timeslots.map((time) => ({ value: time, label: time })), [timeslots]);
  const [first] = timeslots;
  // When the chosen time is no longer offered, the wheel rests on the first one, and what it shows is what gets
  // booked.
  const isLost = first !== undefined && !timeslots.includes(selectedItem ?? '');
  // With slots 09:00 and 09:15 and 08:45 selected, this reports 09:00. The caller must store it,
  // which ends the lost state. An empty list has no first slot, so nothing is reported.
  useEffect(() => {
    if (isLost) onItemSelected(first);
  }, [isLost, first, onItemSelected]);
  const { number, band } = calendarLook();
  const bar = Colors.colors.COLORMODE ? band : Colors.colors.GRAY_300;
  return (
    <View style={styles.box} testID={testID}>
      <WheelPicker
        items={items}
        selected={selectedItem}
        onSelect={onItemSelected}
        itemHeight={ITEM_HEIGHT}
        visibleItemCount={3}
        accessibilityLabel={label}
        style={styles.wheel}
        textStyle={[styles.time, { color: labelOn(bar, number) }]}
        barStyle={[styles.bar, { backgroundColor: bar }]}
        testID={wheelTestID}
      />
    </View>
  );
}

/**
 * The box is three items high, 120, which has to match the wheel's visibleItemCount.
 */
const ITEM_HEIGHT = 40;

const styles = StyleSheet.create({
  box: { width: 130, height: 3 * ITEM_HEIGHT, justifyContent: 'center', overflow: 'hidden' },
  wheel: { alignSelf: 'stretch' },
  time: { textAlign: 'center', fontSize: 26, fontVariant: ['tabular-nums'] },
  bar: { borderRadius: 6 },
});
