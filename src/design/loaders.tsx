import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { Circle, Svg } from 'react-native-svg';
import { Icon } from './icon';
import { useTranslations } from './kit-texts';
import { useTheme } from './theme-provider';
import { type Color, resolveInk } from './token-paths';

interface LoaderProps {
  /** Width and height in points. */
  size?: number;
  strokeWidth?: number;
  color?: Color;
  /** Puts the loader in the middle of the space that it is given. */
  center?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function Loader({
  size = 24,
  strokeWidth = size / 10,
  color = 'brand.base',
  center,
  style,
}: LoaderProps) {
  const theme = useTheme();
  const radius = (size - strokeWidth) / 2;
  const quarter = (radius * Math.PI) / 2;
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={useTranslations().loading}
      style={[center && styles.center, style]}
    >
      <Animated.View style={[turning, { width: size, height: size }]}>
        <Svg width={size} height={size}>
          <Circle
            cx={size / 2}
            cy={size / 2}
            r={radius}
            fill="none"
            stroke={resolveInk(theme, color)}
            strokeWidth={strokeWidth}
            strokeLinecap="round"
            strokeDasharray={[3 * quarter, quarter]}
          />
        </Svg>
      </Animated.View>
    </View>
  );
}

export const Spinner = (props: Pick<LoaderProps, 'size' | 'color'>) => <Loader {...props} />;

/** A loader with a bike, for waits that are worth a picture. */
export const BikeLoader = ({ size = 64, color }: Pick<LoaderProps, 'size' | 'color'>) => (
  <View style={[styles.middle, { width: size, height: size }]}>
    <Loader size={size} strokeWidth={size / 20} color={color} style={styles.behind} />
    <Icon name="Bike" size={size / 2} color={color ?? 'brand.base'} />
  </View>
);

const styles = StyleSheet.create({
  center: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  middle: { alignItems: 'center', justifyContent: 'center' },
  behind: { position: 'absolute' },
});

const turning = {
  animationName: { to: { transform: [{ rotate: '360deg' }] } },
  animationDuration: '900ms',
  animationIterationCount: 'infinite',
  animationTimingFunction: 'linear',
} as const;
