/*
 * Draws a switch whose knob can be tapped, dragged or flung, or worked without touch. `progress`
 * runs from 0 for off to 1 for on and sets both the knob's place and the colours. The gestures
 * move it on the UI thread, then pass the wish to the owner on the RN thread. Once the owner has
 * answered, the knob goes to wherever `value` says, so `value` has the last word over the gesture.
 */
import { useEffect, useState } from 'react';
import { type StyleProp, View, type ViewProps, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  interpolateColor,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { withoutFingers } from '#/platform/accessibility';
import { ariaState, touchMargin } from './accessibility';
import { StyleSheet, useStyles } from './style-sheet';
import { useTheme } from './theme-provider';
import { type Color, resolveInk } from './token-paths';

const PRESS_DURATION = 150;
/** Milliseconds after which a touch stretches the knob. */
const HOLD_DELAY = 180;
/**
 * A finger held still for up to this many milliseconds still switches when it lifts.
 */
const LONGEST_TAP = 10_000;
/** How much a quick release carries the knob on. */
const FLING = 0.05;
const BORDER = 1;

export function getToggleDimensions(height: number, disabled: boolean) {
  // A height of 16 gives a track of 28, a knob of 12, a padding of 1, a travel of 12 and a stretch
  // of 4.2. Disabled, the knob is 10 and the padding 2, but the travel stays 12. The border comes
  // off the padding because the knob is placed from the border's inner side.
  const trackWidth = 1.75 * height;
  const knobSize = (disabled ? 0.625 : 0.75) * height;
  const inset = (height - knobSize) / 2;
  return {
    trackWidth,
    trackHeight: height,
    knobSize,
    dotSize: 0.25 * height,
    padding: inset - BORDER,
    travel: trackWidth - knobSize - 2 * inset,
    stretch: 0.35 * knobSize,
  };
}

interface Props extends Omit<ViewProps, 'children'> {
  value?: boolean;
  /** Called with the rider's wish. An owner that knows only later whether it holds returns a promise. */
  onValueChange?(value: boolean): unknown;
  disabled?: boolean;
  /** The height of the track. */
  size?: number;
  color?: Color;
  /**
   * Milliseconds that the knob takes from one side to the other.
   */
  duration?: number;
  hitSlop?: number;
  style?: StyleProp<ViewStyle>;
}

export function Toggle({
  value = false,
  onValueChange,
  disabled = false,
  size = 16,
  color = 'brand.base',
  duration = 200,
  hitSlop = Math.max(10, touchMargin(size)),
  style,
  ...props
}: Props) {
  const theme = useTheme();
  const styles = useStyles(sheet);
  const measures = getToggleDimensions(size, disabled);
  const { trackWidth, trackHeight, knobSize, dotSize, padding, travel, stretch } = measures;
  // Touches and shifts count to the right, while `progress` counts towards the end of the line,
  // which is on the left in a right-to-left layout.
  const toEnd = isRtlSet() ? -1 : 1;

  const progress = useSharedValue(value ? 1 : 0);
  const dragStart = useSharedValue(0);
  const pressed = useSharedValue(0);

  // The knob moves before the owner has answered. Then it stands where the value is, so that an insurance
  // that could not be booked never looks booked.
  const [answers, setAnswers] = useState(0);
  // A refused wish leaves `value` as it was, so `answers` is what makes this run again and bring
  // the knob back.
  useEffect(() => {
    progress.value = withTiming(value ? 1 : 0, { duration });
  }, [value, duration, answers]);

  const commit = async (wished: boolean) => {
    // A drag that ends on the side where it began asks the owner for nothing.
    if (wished === value) return;
    try {
      await onValueChange?.(wished);
    } catch (error) {
      // The owner tells the rider of the failure; here only the knob goes back.
      console.warn('The switch stayed as it was', error);
    } finally {
      // Counts after success and failure alike. The await before it keeps the knob on the wished
      // side while a promise is pending.
      setAnswers((count) => count + 1);
    }
  };

  const settle = (isOn: boolean) => {
    'worklet';
    // Moves the knob right away, without waiting for the RN thread.
    progress.value = withTiming(isOn ? 1 : 0, { duration });
    scheduleOnRN(commit, isOn);
  };
  // Goes by where the knob stands, not by `value`: below the middle a tap switches on, otherwise
  // off.
  const tap = Gesture.Tap()
    .enabled(!disabled)
    .hitSlop(hitSlop)
    .maxDuration(LONGEST_TAP)
    .onEnd(() => settle(progress.value < 0.5));
  // On release, the speed is added to the place. With a travel of 12, a knob at 0.2 let go at 100
  // points a second counts as 0.2 + 100 / 12 × 0.05, about 0.62, and goes on.
  const pan = Gesture.Pan()
    .enabled(!disabled)
    .hitSlop(hitSlop)
    .onBegin(() => {
      // The knob may still be on its way, so the drag is measured from where it is, not from
      // either end.
      dragStart.value = progress.value;
      // Begins as the finger lands, before it is known to be a drag; the delay keeps a short tap
      // from stretching the knob.
      pressed.value = withDelay(HOLD_DELAY, withTiming(1, { duration: PRESS_DURATION }));
    })
    .onStart(() => {
      pressed.value = withTiming(1, { duration: PRESS_DURATION });
    })
    .onUpdate(({ translationX }) => {
      // With a travel of 12, a drag of 6 towards the end adds 0.5. The next line holds the knob
      // within the track.
      const moved = dragStart.value + (toEnd * translationX) / travel;
      progress.value = Math.min(1, Math.max(0, moved));
    })
    .onEnd(({ velocityX }) => settle(progress.value + ((toEnd * velocityX) / travel) * FLING >= 0.5))
    .onFinalize(() => {
      // Runs however the touch ends, also when the tap wins, so the knob doesn't stay stretched.
      pressed.value = withTiming(0, { duration: PRESS_DURATION });
    });

  const off = theme.colors.bg.sub;
  const on = resolveInk(theme, color);
  const blend = useAnimatedStyle(() => ({
    backgroundColor: interpolateColor(progress.value, [0, 1], [off, on]),
  }));
  const moved = useAnimatedStyle(() => {
    // A stretched knob grows inward from the side it is on. When on, at a height of 16, it is 4.2
    // wider and shifted 4.2 less, so its outer edge stays in place.
    const shift = padding + progress.value * travel - pressed.value * stretch * progress.value;
    return { width: knobSize + pressed.value * stretch, transform: [{ translateX: toEnd * shift }] };
  });
  // The way in without touch. It has to check `disabled` itself, as the gestures' `enabled`
  // doesn't reach here, and the knob waits for `value` to change.
  const ask = () => {
    if (!disabled) commit(!value);
  };
  return (
    <GestureDetector gesture={Gesture.Race(pan, tap)}>
      <View
        {...props}
        accessible
        role="switch"
        {...ariaState({ checked: value, disabled })}
        {...withoutFingers({ activate: ask })}
        onStartShouldSetResponder={() => true}
        hitSlop={hitSlop}
        style={[styles.centered, { width: trackWidth, height: trackHeight }, style]}
      >
        <Animated.View
          style={[
            styles.track,
            { width: trackWidth, height: trackHeight },
            disabled ? styles.trackDisabled : blend,
          ]}
        >
          <Animated.View
            style={[
              styles.knob,
              { top: padding, height: knobSize },
              disabled ? styles.knobDisabled : styles.knobRaised,
              moved,
            ]}
          >
            {!disabled && <Animated.View style={[styles.dot, { width: dotSize, height: dotSize }, blend]} />}
          </Animated.View>
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

/**
 * The enabled track has a transparent border as wide as the disabled one's visible border, so the
 * knob's padding holds for both. The knob sits at `start`, which swaps sides with the layout
 * direction, as `toEnd` does.
 */
const sheet = StyleSheet.create(({ colors, borderRadius }) => ({
  centered: { alignItems: 'center', justifyContent: 'center' },
  track: { borderRadius: borderRadius.round, borderWidth: BORDER, borderColor: 'transparent' },
  trackDisabled: { backgroundColor: colors.bg.white, borderColor: colors.stroke.soft },
  knob: {
    position: 'absolute',
    start: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.round,
  },
  knobRaised: {
    backgroundColor: colors.bg.white,
    shadowColor: '#0E121B',
    shadowOpacity: 0.09,
    shadowOffset: { width: 0, height: 3 },
    shadowRadius: 4,
    elevation: 2,
  },
  knobDisabled: { backgroundColor: colors.bg.soft },
  dot: { borderRadius: borderRadius.round },
}));
