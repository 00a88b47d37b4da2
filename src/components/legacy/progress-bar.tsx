import { useLayoutEffect, useState } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { checkIfValueIsHexColor } from '#/foundation/colors';
import { width } from '#/foundation/device/env';
import { ink } from './ink';

interface ProgressBarProps {
  title?: string;
  /** How many steps are done, or how much time is over. */
  state?: number;
  /** How many steps there are, or how much time in all. */
  length?: number;
  showProgress?: boolean;
  /** Colours of the bar, from the first steps to the last. */
  progressBarColors?: string[];
  customProgressBar?: StyleProp<ViewStyle>;
}

const hundredths = (value: number) => Math.round(value * 100) / 100;

/**
 * Colour of the bar for its present state. Each colour has an equal share of the way. Undefined past the end,
 * and for what is no colour.
 */
export function pickProgressColor(state: number, length: number, colors: string[] = []) {
  const done = length ? hundredths(state / length) : 0;
  return checkIfValueIsHexColor(colors.find((_, index) => hundredths((index + 1) / colors.length) >= done));
}

export function ProgressBar({
  title,
  state = 0,
  length = 0,
  showProgress = true,
  progressBarColors,
  customProgressBar,
}: ProgressBarProps) {
  const { ACTIVE, BLACK_200, BLACK_500 } = Colors.colors;
  const [color, setColor] = useState(ACTIVE);
  useLayoutEffect(() => {
    setColor((last) => pickProgressColor(state, length, progressBarColors) || last);
  }, [state]);

  const whole = length > 0 ? length : 1;
  // At the start a sliver shows that there is something to come.
  const done = state > 0 ? state : 0.02 * whole;
  const rest = length > 0 ? Math.max(0, length - state) : 1;
  // Without a title, the bar only draws what is written beside it.
  const heard = showProgress &&
    title && {
      accessible: true,
      role: 'progressbar' as const,
      'aria-label': title,
      'aria-valuemin': 0,
      'aria-valuenow': state,
      'aria-valuemax': length,
    };
  return (
    <View {...heard} style={[styles.place, customProgressBar]}>
      {showProgress && title ? (
        <View style={styles.heading}>
          <Text style={[styles.text, styles.title, { color: ink(BLACK_200) }]}>{title}</Text>
          <Text style={[styles.text, { color: ink('#5E7284') }]}>{`${state}/${length}`}</Text>
        </View>
      ) : null}
      {showProgress && (
        <View style={styles.bar}>
          <View style={[styles.done, { flex: done, backgroundColor: color }]} />
          <View style={[styles.rest, { flex: rest, backgroundColor: BLACK_500 }]} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { width: width - 60, paddingBottom: 45 },
  heading: { flexDirection: 'row', justifyContent: 'space-between', paddingBottom: 5 },
  text: { fontSize: 15, fontWeight: '500' },
  title: { flexShrink: 1 },
  bar: { flexDirection: 'row' },
  done: { height: 4, borderRadius: 50 },
  rest: { height: 4, borderTopEndRadius: 50, borderBottomEndRadius: 50 },
});
