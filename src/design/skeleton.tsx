/*
 * Shows pulsing or shimmering shapes while something loads, then the content in their place. The
 * root runs one looping progress value and shares it through context with the resolved colours, so
 * the shapes inside move in step. `Box` turns that progress into a fading opacity or a moving
 * band, and the text and circle shapes are built from boxes. The shapes are hidden from screen
 * readers; the root speaks for them as a busy progress bar.
 */
import { createContext, type ReactNode, useEffect, useId } from 'react';
import { type DimensionValue, View, type ViewProps } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';
import { ariaState } from './accessibility';
import { useFamilyContext } from './family';
import { useTranslations } from './kit-texts';
import { StyleSheet, useStyles } from './style-sheet';
import type { DesignTheme } from './theme';
import { useTheme } from './theme-provider';
import { type Color, resolveColor, resolveTextVariant, type TextVariant } from './token-paths';
import { deriveHighlightColor } from './tokens/highlight-color';

const PULSE_MIN_OPACITY = 0.4;
const HIGHLIGHT_BRIGHTENING = 0.9;

type SkeletonAnimation = 'pulse' | 'shimmer';

interface SkeletonValue {
  /** How far the present pulse or sweep is: 0 to 1, over and over. */
  progress: SharedValue<number>;
  /**
   * What a box uses unless it names an animation of its own.
   */
  animation: SkeletonAnimation;
  /**
   * Both colours are already resolved against the theme here, unlike the tokens that the props
   * take.
   */
  baseColor: string;
  highlightColor: string;
}

export const SkeletonContext = createContext<SkeletonValue | null>(null);
export const useSkeletonContext = () => useFamilyContext(SkeletonContext, 'Skeleton');

interface Look {
  animation?: SkeletonAnimation;
  baseColor?: Color;
  highlightColor?: Color;
}

interface RootProps extends ViewProps, Look {
  isLoading?: boolean;
  /** What the skeleton stands in for. */
  content?: ReactNode;
  /** Milliseconds of one pulse or sweep. */
  duration?: number;
}

function Root({
  isLoading = true,
  content,
  animation = 'pulse',
  duration = 1200,
  baseColor = 'bg.soft',
  highlightColor,
  accessibilityLabel,
  ...props
}: RootProps) {
  const theme = useTheme();
  const { loading } = useTranslations();
  const progress = useSharedValue(0);
  const isReducedMotion = useReducedMotion();
  // With reduced motion `progress` stays at 0: a pulsing box keeps its full opacity, and a
  // shimmer's band waits outside its box.
  const isMoving = isLoading && !isReducedMotion;
  useEffect(() => {
    // Each repeat starts again from the value at which the animation began, so a restart halfway
    // must go back to 0 first, or later cycles would be cut short.
    progress.value = 0;
    if (isMoving) progress.value = withRepeat(withTiming(1, { duration, easing: Easing.linear }), -1);
    // The loop has no end of its own, so it is stopped here on unmount and before a restart.
    return () => cancelAnimation(progress);
  }, [isMoving, duration]);

  // This return must stay below the hooks, which have to run in the same order whether loading or
  // not.
  if (!isLoading) return content;
  const base = resolveColor(theme, baseColor);
  const highlight = highlightColor
    ? resolveColor(theme, highlightColor)
    : deriveHighlightColor(base, HIGHLIGHT_BRIGHTENING);
  return (
    <SkeletonContext value={{ progress, animation, baseColor: base, highlightColor: highlight }}>
      <View
        accessible
        role="progressbar"
        accessibilityLabel={accessibilityLabel ?? loading ?? 'Loading'}
        {...ariaState({ busy: true })}
        {...props}
      />
    </SkeletonContext>
  );
}

interface BoxProps extends ViewProps, Look {
  width?: DimensionValue;
  height?: DimensionValue;
  borderRadius?: keyof DesignTheme['borderRadius'] | number;
}

function Box({
  width = '100%',
  height = 16,
  borderRadius = 'xs',
  animation,
  baseColor,
  highlightColor,
  children,
  style,
  ...props
}: BoxProps) {
  const theme = useTheme();
  const root = useSkeletonContext();
  const { progress } = root;
  // A box may differ from the root in its animation, but it still follows the root's `progress`.
  const isPulsing = (animation ?? root.animation) === 'pulse';
  const pulse = useAnimatedStyle(() => {
    // The cosine makes both ends of a cycle meet, so the jump of `progress` from 1 to 0 can't be
    // seen. At 0 and 1 `faded` is 0 and the opacity 1; at 0.25 they are 0.5 and 0.7; at 0.5 they
    // are 1 and 0.4.
    const faded = 0.5 - 0.5 * Math.cos(2 * Math.PI * progress.value);
    return { opacity: isPulsing ? interpolate(faded, [0, 1], [1, PULSE_MIN_OPACITY]) : 1 };
  });
  return (
    <Animated.View
      aria-hidden
      {...props}
      style={[
        {
          width,
          height,
          backgroundColor: resolveColor(theme, baseColor ?? root.baseColor),
          borderRadius: typeof borderRadius === 'number' ? borderRadius : theme.borderRadius[borderRadius],
          overflow: 'hidden',
        },
        pulse,
        style,
      ]}
    >
      {!isPulsing && (
        <Shimmer progress={progress} color={resolveColor(theme, highlightColor ?? root.highlightColor)} />
      )}
      {children}
    </Animated.View>
  );
}

/** A band of light that crosses the box once a cycle. */
function Shimmer({ progress, color }: { progress: SharedValue<number>; color: string }) {
  const styles = useStyles(sheet);
  // Each band needs a name of its own: two of the same name would share one colour.
  const gradient = `skeletonShimmer${useId().replace(/[^a-zA-Z0-9]/g, '')}`;
  // The band is as wide as the box: it goes from -100% through 0% at half the cycle to 100%. It is
  // out of sight at both ends, which hides the restart.
  const moved = useAnimatedStyle(() => ({
    transform: [{ translateX: `${200 * progress.value - 100}%` }],
  }));
  return (
    <Animated.View style={[styles.band, moved]}>
      <Svg width="100%" height="100%">
        <Defs>
          <LinearGradient id={gradient} x1="0" y1="0" x2="1" y2="0">
            <Stop offset="0" stopColor={color} stopOpacity="0" />
            <Stop offset="0.5" stopColor={color} stopOpacity="1" />
            <Stop offset="1" stopColor={color} stopOpacity="0" />
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${gradient})`} />
      </Svg>
    </Animated.View>
  );
}

interface TextLinesProps extends ViewProps, Look, Pick<BoxProps, 'width' | 'borderRadius'> {
  lines?: number;
  variant?: TextVariant;
  lastLineWidth?: DimensionValue;
}

function TextLines({
  lines = 1,
  variant = 'paragraph.medium',
  width = '100%',
  lastLineWidth = '60%',
  borderRadius = 'round',
  animation,
  baseColor,
  highlightColor,
  ...props
}: TextLinesProps) {
  const { fontSize, lineHeight } = resolveTextVariant(useTheme(), variant);
  // At least one line, and whole lines only: 2.7 gives 2, and 0 gives 1.
  const count = Math.max(1, Math.trunc(lines));
  const rows = Array.from({ length: count }, (_, row) => row);
  // Each row is as high as a line of the variant while its bar is only as high as the letters, so
  // the real text takes the same room. Of three rows the last gets `lastLineWidth`; a single row
  // keeps `width`.
  return (
    <View {...props}>
      {rows.map((row) => (
        <View key={row} style={{ height: lineHeight, justifyContent: 'center' }}>
          <Box
            width={row > 0 && row === count - 1 ? lastLineWidth : width}
            height={fontSize}
            {...{ borderRadius, animation, baseColor, highlightColor }}
          />
        </View>
      ))}
    </View>
  );
}

/**
 * The size comes after the props so that width and height stay equal, while a caller may still
 * change the radius.
 */
const Circle = ({ size = 40, ...props }: Omit<BoxProps, 'width' | 'height'> & { size?: number }) => (
  <Box borderRadius="round" {...props} width={size} height={size} />
);

const sheet = StyleSheet.create({
  band: { ...StyleSheet.absoluteFillObject, pointerEvents: 'none' },
});

/** Grey shapes in the layout of what is still on its way. */
export const Skeleton = Object.assign(Root, { Root, Box, Text: TextLines, Circle });
