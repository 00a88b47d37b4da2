import { useEffect } from 'react';
import { View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  interpolate,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';
import { Icon } from '#/design';

const LINE_THICKNESS = 2;
const SWEEP = 2000;
const PAUSE = 6000;

/** A code over which a scanner's line passes now and then. */
export function ScanningIcon({ size = 16, color }: { size?: number; color: string }) {
  const overhang = 0.2 * size;
  const trail = 0.5 * size;
  const width = size + 2 * overhang;
  const progress = useSharedValue(0);

  useEffect(() => {
    progress.value = withRepeat(
      withSequence(
        withTiming(0, { duration: 0 }),
        withTiming(1, { duration: SWEEP, easing: Easing.inOut(Easing.quad) }),
        withDelay(PAUSE, withTiming(1, { duration: 0 })),
      ),
      -1,
    );
    return () => cancelAnimation(progress);
  }, [progress]);

  const scanner = useAnimatedStyle(() => ({
    opacity: interpolate(progress.value, [0, 0.15, 0.85, 1], [0, 1, 1, 0]),
    transform: [{ translateY: interpolate(progress.value, [0, 1], [-overhang, size + overhang]) }],
  }));
  return (
    <View style={{ width: size, height: size }}>
      <Icon name="QrScanLine" size={size} color={color} />
      <Animated.View
        style={[{ position: 'absolute', left: -overhang, top: -(trail + LINE_THICKNESS / 2) }, scanner]}
      >
        <Svg width={width} height={trail + LINE_THICKNESS}>
          <Defs>
            <LinearGradient id="trail" x1="0" y1="0" x2="0" y2="1">
              <Stop offset="0" stopColor={color} stopOpacity={0} />
              <Stop offset="1" stopColor={color} stopOpacity={0.3} />
            </LinearGradient>
          </Defs>
          <Rect width={width} height={trail} fill="url(#trail)" />
          <Rect y={trail} width={width} height={LINE_THICKNESS} rx={1} fill={color} />
        </Svg>
      </Animated.View>
    </View>
  );
}
