import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { Defs, Line, LinearGradient, Path, Stop, Svg } from 'react-native-svg';
import { useTheme } from '#/design';

const SWEEP_SIZE = 30;
const WEDGE_DEGREES = 80;
const TURN = 3000;

const center = SWEEP_SIZE / 2;

/** The point on the sweep's circle at this angle: 0 degrees is up, and they grow clockwise. */
function pointAt(degrees: number) {
  const angle = ((degrees - 90) * Math.PI) / 180;
  return { x: center + center * Math.cos(angle), y: center + center * Math.sin(angle) };
}
const tail = pointAt(-WEDGE_DEGREES);
const tip = pointAt(0);
const wedge = `M ${center} ${center} L ${tail.x} ${tail.y} A ${center} ${center} 0 0 1 ${tip.x} ${tip.y} Z`;

/** The beam that turns over the radar's button while the app looks out for a vehicle. */
export function RadarSweep() {
  const { colors } = useTheme();
  const brand = colors.brand.base;
  const turn = useSharedValue(0);
  useEffect(() => {
    turn.value = withRepeat(withTiming(360, { duration: TURN, easing: Easing.linear }), -1);
    return () => cancelAnimation(turn);
  }, [turn]);
  const rotation = useAnimatedStyle(() => ({ transform: [{ rotate: `${turn.value}deg` }] }));

  return (
    <View style={styles.area}>
      <Animated.View style={rotation}>
        <Svg width={SWEEP_SIZE} height={SWEEP_SIZE}>
          <Defs>
            <LinearGradient
              id="sweep"
              gradientUnits="userSpaceOnUse"
              x1={tail.x}
              y1={tail.y}
              x2={tip.x}
              y2={tip.y}
            >
              <Stop offset="0" stopColor={brand} stopOpacity={0} />
              <Stop offset="1" stopColor={brand} stopOpacity={0.5} />
            </LinearGradient>
          </Defs>
          <Path d={wedge} fill="url(#sweep)" />
          <Line
            x1={center}
            y1={center}
            x2={tip.x}
            y2={tip.y}
            stroke={brand}
            strokeWidth={1.5}
            strokeLinecap="round"
          />
        </Svg>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  area: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});
