import { useEffect } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  interpolate,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useThemedStyles } from './theme';

interface DotProps extends ViewProps {
  pulsing?: boolean;
}

/** Marks the corner of an icon or button behind which something waits for the rider. */
export function Dot({ pulsing = false, style, ...props }: DotProps) {
  const styles = useThemedStyles(stylesFn);
  return (
    <View {...props} style={[styles.dot, style]}>
      {pulsing && <Pulse color={styles.dot.backgroundColor} />}
    </View>
  );
}

/** A ring that grows out of the dot and fades, over and over. */
function Pulse({ color }: { color: string }) {
  const progress = useSharedValue(0);
  useEffect(() => {
    progress.value = withRepeat(withTiming(1, { duration: 1400, easing: Easing.out(Easing.quad) }), -1);
    return () => cancelAnimation(progress);
  }, []);
  const wave = useAnimatedStyle(() => ({
    opacity: interpolate(progress.value, [0, 1], [0.6, 0]),
    transform: [{ scale: interpolate(progress.value, [0, 1], [1, 2.6]) }],
  }));
  return <Animated.View style={[StyleSheet.absoluteFill, { borderRadius, backgroundColor: color }, wave]} />;
}

const borderRadius = 10;

const stylesFn = createWithTheme(({ colors: { base } }) => ({
  dot: {
    position: 'absolute',
    top: 4,
    end: 4,
    zIndex: 100,
    width: 10,
    height: 10,
    borderRadius,
    backgroundColor: base.red[600],
    // Touches go to what the dot marks.
    pointerEvents: 'none',
    shadowColor: base.grayScale[950],
    shadowOffset: { width: 0, height: 1 },
    shadowOpacity: 0.15,
    shadowRadius: 4,
    elevation: 2,
  },
}));
