/*
 * Lets a rider choose a low and a high value with two thumbs on one track. During a drag the
 * positions live in shared values, in pixels, and are changed on the UI thread without rendering;
 * React hears of them only through throttled label updates. When the finger lifts, both positions
 * are snapped to steps, the moved thumb settles there and onChange is called. The owner keeps the
 * values: once they come back as props, an effect turns them into pixels again. Screen reader
 * steps skip the pixels and work on the values directly.
 */
import { useEffect, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { StyleSheet, Text, useStyles } from '#/design';
import { withoutFingers } from '#/platform/accessibility';
import { LeftToRight } from '#/platform/locales';
import { createThrottle } from './throttle';

export const TRACK_HEIGHT = 4;
export const THUMB_SIZE = 24;
export const LABEL_HEIGHT = 24;
export const VERTICAL_PADDING = 24;
/**
 * Half a thumb. At either end of the track the thumb sticks out by 12, and this padding makes room
 * for it.
 */
export const HORIZONTAL_PADDING = 12;

const LABEL_WIDTH = 40;
/**
 * Milliseconds between two label updates in a drag, so at most about 20 renders a second.
 */
const LABEL_REST = 50;
const SETTLE = { duration: 80 };

/**
 * Turns a place on the track into a value on a step. With a track of 300, a range of 0 to 100 and
 * steps of 5, 130 px gives 43.3, which is 8.67 steps, rounds to 9 and becomes 45. Steps count from
 * 0, not from min, and the result is clamped last because rounding can pass an end.
 */
export function pxToSnappedValue(
  px: number,
  trackWidth: number,
  range: number,
  min: number,
  max: number,
  step: number,
) {
  'worklet';
  // Before the first layout the width is 0, and dividing by it would give NaN or Infinity.
  if (trackWidth <= 0 || range <= 0) return min;
  const raw = (px / trackWidth) * range + min;
  return Math.min(Math.max(Math.round(raw / step) * step, min), max);
}

type Values = [low: number, high: number];

interface Props {
  min?: number;
  max?: number;
  step?: number;
  /** The least distance between the thumbs. */
  minGap?: number;
  values: Values;
  /** Called once a thumb is let go. */
  onChange?(values: Values): void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  /** The unit behind each number. */
  suffix?: string;
  /** What is chosen, for riders who hear the thumbs. */
  accessibilityLabel?: string;
}

/** Chooses a range. The thumbs follow the finger by themselves; the app hears of it at the end. */
export function RangeSlider({
  min = 0,
  max = 100,
  step = 1,
  minGap = 1,
  values,
  onChange,
  disabled = false,
  style,
  suffix = '',
  accessibilityLabel,
}: Props) {
  const styles = useStyles(sheet);
  const [trackWidth, setTrackWidth] = useState(0);
  const [labels, setLabels] = useState(values);
  // Built in a state initializer so that one throttle, with its timer, lasts through all renders.
  const [updateLabels] = useState(() =>
    createThrottle((low: number, high: number) => setLabels([low, high]), LABEL_REST),
  );
  // Hands cancel to React as the cleanup, so no timer sets labels after unmounting.
  useEffect(() => updateLabels.cancel, [updateLabels]);
  const range = max - min;
  // The centres of the two thumbs, in pixels from the left end of the track.
  const places = [useSharedValue(0), useSharedValue(0)] as const;
  const start = useSharedValue(0);
  const isDragging = useSharedValue(false);
  const isReady = trackWidth > 0 && range > 0;
  // The least distance in pixels: a minGap of 10 in a range of 100 is 30 px on a track of 300.
  const gap = isReady ? (minGap / range) * trackWidth : 0;

  const [low, high] = values;
  // Places the thumbs after the first layout and whenever the values change: 20 and 80 land at 60
  // and 240 px on a track of 300. It holds still during a drag, or a render of the owner could
  // pull the thumb from under the finger.
  useEffect(() => {
    if (!isReady || isDragging.value) return;
    places[0].value = ((low - min) / range) * trackWidth;
    places[1].value = ((high - min) / range) * trackWidth;
    setLabels([low, high]);
  }, [low, high, trackWidth, range, min]);

  const finish = (chosen: Values) => {
    // Must come first: a pair still waiting in the throttle would otherwise replace the final
    // labels a moment later.
    updateLabels.cancel();
    setLabels(chosen);
    onChange?.(chosen);
  };
  const valueAt = (px: number) => {
    'worklet';
    return pxToSnappedValue(px, trackWidth, range, min, max, step);
  };
  const dragOf = (thumb: 0 | 1) => {
    const own = places[thumb];
    const other = places[1 - thumb] as SharedValue<number>;
    return (
      Gesture.Pan()
        .enabled(!disabled && trackWidth > 0)
        .hitSlop(12)
        // The slider takes the finger after one point, before the sheet around it can.
        .minDistance(1)
        .onBegin(() => {
          // translationX counts from where the gesture began, so the thumb's place at that time is
          // needed as the base.
          start.value = own.value;
          isDragging.value = true;
        })
        .onUpdate(({ translationX }) => {
          const wanted = start.value + translationX;
          // A thumb stops at its own end of the track and one gap short of the other; it never
          // pushes it. With the high thumb at 240 px and a gap of 30, the low one gets no further
          // than 210.
          own.value =
            thumb === 0
              ? Math.min(Math.max(wanted, 0), other.value - gap)
              : Math.min(Math.max(wanted, other.value + gap), trackWidth);
          // Gesture callbacks run on the UI thread, whereas React state has to be set on the
          // JavaScript thread.
          scheduleOnRN(updateLabels, valueAt(places[0].value), valueAt(places[1].value));
        })
        .onEnd(() => {
          const chosen: Values = [valueAt(places[0].value), valueAt(places[1].value)];
          // Slides from where the finger left it to the exact step: let go at 130 px, the thumb
          // settles at 135, the place of 45.
          own.value = withTiming(((chosen[thumb] - min) / range) * trackWidth, SETTLE);
          scheduleOnRN(finish, chosen);
        })
        .onFinalize(() => {
          // Runs for gestures that fail or are cancelled too. A mere tap gets through onBegin but
          // not onEnd, and would otherwise leave the flag set and block the effect above.
          isDragging.value = false;
        })
    );
  };
  const moveBy = (thumb: 0 | 1, steps: number) => () => {
    const next: Values = [low, high];
    next[thumb] += steps * step;
    // A step that breaks a rule is dropped whole, not shortened. From 60 to 70 with a minGap of
    // 10, raising the low thumb by 5 does nothing.
    const isAllowed = next[0] >= min && next[1] <= max && next[1] - next[0] >= minGap;
    if (isAllowed && !disabled) finish(next);
  };

  const activeTrack = useAnimatedStyle(() => ({
    left: places[0].value,
    width: Math.max(0, places[1].value - places[0].value),
  }));
  const thumbs = [useThumbStyle(places[0]), useThumbStyle(places[1])] as const;
  return (
    <LeftToRight style={[styles.slider, disabled && styles.disabled, style]}>
      <View style={styles.row} onLayout={({ nativeEvent }) => setTrackWidth(nativeEvent.layout.width)}>
        <View style={styles.track} />
        <Animated.View style={[styles.activeTrack, activeTrack]} />
        {places.map((place, index) => (
          <Label key={index === 0 ? 'low' : 'high'} place={place} text={`${labels[index]}${suffix}`} />
        ))}
        {([0, 1] as const).map((thumb) => (
          <GestureDetector key={thumb} gesture={dragOf(thumb)}>
            <Animated.View
              accessible
              accessibilityRole="adjustable"
              accessibilityLabel={accessibilityLabel}
              aria-valuemin={min}
              aria-valuemax={max}
              aria-valuenow={labels[thumb]}
              aria-valuetext={`${labels[thumb]}${suffix}`}
              {...withoutFingers({ increment: moveBy(thumb, 1), decrement: moveBy(thumb, -1) })}
              style={[styles.thumb, thumbs[thumb]]}
            />
          </GestureDetector>
        ))}
      </View>
    </LeftToRight>
  );
}

/**
 * Moves the thumb left by half its size, so that its centre marks the place.
 */
const useThumbStyle = (place: SharedValue<number>) =>
  useAnimatedStyle(() => ({ transform: [{ translateX: place.value - THUMB_SIZE / 2 }] }));

/**
 * Hidden from screen readers because the thumb already speaks the same value.
 */
function Label({ place, text }: { place: SharedValue<number>; text: string }) {
  const styles = useStyles(sheet);
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: place.value - LABEL_WIDTH / 2 }] }));
  return (
    <Animated.View aria-hidden style={[styles.label, moved]}>
      <Text variant="label.small" textAlign="center" style={styles.figures}>
        {text}
      </Text>
    </Animated.View>
  );
}

const sheet = StyleSheet.create(({ colors, shadows, borderRadius }) => ({
  slider: { paddingHorizontal: HORIZONTAL_PADDING, paddingTop: VERTICAL_PADDING, paddingBottom: 12 },
  disabled: { opacity: 0.5 },
  row: { height: THUMB_SIZE, justifyContent: 'center' },
  track: { height: TRACK_HEIGHT, borderRadius: 2, backgroundColor: colors.bg.soft },
  activeTrack: {
    position: 'absolute',
    height: TRACK_HEIGHT,
    borderRadius: 2,
    backgroundColor: colors.brand.base,
    pointerEvents: 'none',
  },
  label: {
    position: 'absolute',
    top: -LABEL_HEIGHT,
    left: 0,
    minWidth: LABEL_WIDTH,
    pointerEvents: 'none',
  },
  figures: { fontVariant: ['tabular-nums'] },
  thumb: {
    position: 'absolute',
    left: 0,
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    borderRadius: borderRadius.round,
    borderWidth: 2,
    borderColor: colors.brand.base,
    backgroundColor: colors.bg.white,
    ...shadows.subtle,
  },
}));
