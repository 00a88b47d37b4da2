/*
 * Draws a pressable row that switches a PIN between dots and readable text, with an eye icon
 * beside it. The visibility flag is the one piece of state: a press flips it and reports the new
 * value to the parent. Both animated views carry that flag in their keys, so React swaps them for
 * new ones on each press, and this is what sets off the entering and exiting animations.
 */
import { useState } from 'react';
import { View } from 'react-native';
import Animated, { FadeIn, FadeOut, LinearTransition, ZoomIn } from 'react-native-reanimated';
import { Icon, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';

interface Props {
  pin: string;
  onToggle?(visible: boolean): void;
}

/**
 * Milliseconds, shared by all the animations here so that text and icon change together.
 */
const QUICK = 100;

/** A PIN behind dots, so that nobody reads along. */
export function RevealablePin({ pin, onToggle }: Props) {
  const styles = useStyles(sheet);
  const [visible, setVisible] = useState(false);
  // Both calls read `visible` from the same render, so the state and the parent get the same
  // value: from hidden, both get `true`.
  const toggle = () => {
    setVisible(!visible);
    onToggle?.(!visible);
  };
  // While hidden, the text holds a zero for each character instead of the PIN itself. The `u` flag
  // makes the pattern go by code points, as spreading the string does, so zeros and dots agree in
  // number: '4711' becomes '0000' under four dots.
  return (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityLabel={strings(`VehicleSheets.vehicleCards.${visible ? 'hidePin' : 'showPin'}`)}
      hitSlop={8}
      onPress={toggle}
      style={styles.row}
    >
      <Animated.View
        key={`pin-${visible}`}
        entering={ZoomIn.duration(QUICK)}
        exiting={FadeOut.duration(QUICK)}
      >
        {/* The PIN keeps its width while it is hidden. */}
        <Text
          variant="paragraph.medium"
          aria-hidden={!visible}
          selectable={visible}
          style={[styles.pin, !visible && styles.hidden]}
        >
          {visible ? pin : pin.replace(/./gsu, '0')}
        </Text>
        {!visible && (
          <View style={styles.dots}>
            {[...pin].map((_, place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: dots are all alike
              <View key={place} style={styles.dot} />
            ))}
          </View>
        )}
      </Animated.View>
      <Animated.View
        key={`eye-${visible}`}
        entering={FadeIn.duration(QUICK)}
        exiting={FadeOut.duration(QUICK)}
        layout={LinearTransition.duration(QUICK)}
      >
        <Icon name={visible ? 'Eye' : 'EyeOff'} size="5" color="text.strong" />
      </Animated.View>
    </PressableWithScale>
  );
}

/**
 * The monospaced font makes the zeros as wide as the real characters. The dots lie over them and
 * take no touches.
 */
const sheet = StyleSheet.create(({ colors, spacing }) => ({
  row: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: spacing['2'] },
  pin: { fontFamily: 'monospace' },
  hidden: { opacity: 0 },
  dots: {
    ...StyleSheet.absoluteFillObject,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing['1'],
    pointerEvents: 'none',
  },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.text.strong },
}));
