import type { ComponentType, ReactNode } from 'react';
import {
  type GestureResponderEvent,
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  type ViewStyle,
} from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { ariaState } from './accessibility';
import { useTheme } from './theme-provider';

export const AnimatedPressable = Animated.createAnimatedComponent(Pressable);

/** A form of a component whose `style` can be moved frame by frame. It must hand its `ref` to its outer view. @public */
export const withAnimatedStyle = <Props extends object>(component: ComponentType<Props>) =>
  Animated.createAnimatedComponent<ComponentType<Props>>(component);

const PRESS_DURATION = 100;

export interface PressableWithScaleProps extends Omit<PressableProps, 'style' | 'children'> {
  /** Share of its size that the view keeps while a finger is on it. */
  activeScale?: number;
  activeOpacity?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export function PressableWithScale({
  activeScale = 0.98,
  activeOpacity = 0.9,
  accessibilityState,
  onPressIn,
  onPressOut,
  style,
  ...props
}: PressableWithScaleProps) {
  const pressed = useSharedValue(0);
  const { opacity = 1 } = StyleSheet.flatten(style) ?? {};
  const feedback = useAnimatedStyle(() => ({
    opacity: Number(opacity) * (1 - pressed.value * (1 - activeOpacity)),
    transform: [{ scale: 1 - pressed.value * (1 - activeScale) }],
  }));
  const press = (to: number, tell?: PressableProps['onPressIn']) => (event: GestureResponderEvent) => {
    pressed.value = withTiming(to, { duration: PRESS_DURATION });
    tell?.(event);
  };
  return (
    <AnimatedPressable
      // A keyboard doesn't reach what isn't read out.
      tabIndex={props.accessible === false ? -1 : undefined}
      {...ariaState(accessibilityState, props.role ?? props.accessibilityRole)}
      {...props}
      onPressIn={press(1, onPressIn)}
      onPressOut={press(0, onPressOut)}
      style={[style, feedback]}
    />
  );
}

/** A pressable for rows of menus and lists. */
export function PressableWithRipple({ style, ...props }: Omit<PressableWithScaleProps, 'activeScale'>) {
  const { colors } = useTheme();
  return (
    <Pressable
      {...props}
      android_ripple={{ color: colors.alpha.neutral[24] }}
      style={({ pressed }) => [style, pressed && { backgroundColor: colors.alpha.neutral[10] }]}
    />
  );
}
