import { View } from 'react-native';
import Animated, {
  type CSSAnimationProperties,
  css,
  cubicBezier,
  type SharedValue,
  useReducedMotion,
} from 'react-native-reanimated';
import { useHasRisen } from '#/components/bottom-sheet';
import { StyleSheet, useStyles } from '#/design';

/** No sheet is lower than this. */
const HEIGHT = 160;

const rise: CSSAnimationProperties = {
  animationName: css.keyframes({ from: { transform: [{ translateY: 0.8 * HEIGHT }] } }),
  animationDuration: '250ms',
  animationTimingFunction: cubicBezier(0.2, 0.8, 0.2, 1),
};

/**
 * The upper edge of the sheet that a tap has asked for. A sheet has to measure what is in it before it moves, and
 * that takes several pictures: with this the finger sees its answer in the next one, and then the sheet slides over it.
 */
export function FirstGlimpse({ sheetIndex }: { sheetIndex: SharedValue<number> }) {
  const styles = useStyles(sheet);
  const isStill = useReducedMotion();
  if (useHasRisen(sheetIndex)) return null;
  return (
    <Animated.View aria-hidden testID={FIRST_GLIMPSE} style={[styles.shape, isStill ? undefined : rise]}>
      <View style={styles.bar} />
    </Animated.View>
  );
}

export const FIRST_GLIMPSE = 'first-glimpse';

const sheet = StyleSheet.create(({ spacing, borderRadius, colors }) => ({
  shape: {
    position: 'absolute',
    start: 0,
    end: 0,
    bottom: 0,
    height: HEIGHT,
    alignItems: 'center',
    paddingTop: spacing['3'],
    borderTopLeftRadius: borderRadius.xl,
    borderTopRightRadius: borderRadius.xl,
    backgroundColor: colors.bg.white,
    pointerEvents: 'none',
  },
  bar: {
    width: spacing['10'],
    height: spacing['1'],
    borderRadius: borderRadius.round,
    backgroundColor: colors.stroke.soft,
  },
}));
