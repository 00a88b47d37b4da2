/*
 * Draws a radio mark that keeps no state of its own: whoever renders it passes `selected` and
 * hears presses through `onPress`. The same attributes and the same mark go into a pressable when
 * there is an `onPress`, else into a plain view.
 */
import { type StyleProp, View, type ViewProps, type ViewStyle } from 'react-native';
import { ariaState, touchMargin } from './accessibility';
import { PressableWithScale, type PressableWithScaleProps } from './pressables';
import { StyleSheet, useStyles } from './style-sheet';
import { useTheme } from './theme-provider';
import { type Color, resolveInk } from './token-paths';

interface Props extends Omit<ViewProps, 'children'> {
  selected?: boolean;
  /** Called when the rider presses the radio. Where the row around takes the press, hide the radio in it. */
  onPress?: PressableWithScaleProps['onPress'];
  disabled?: boolean;
  size?: number;
  color?: Color;
  style?: StyleProp<ViewStyle>;
}

export function Radio({
  selected = false,
  onPress,
  disabled = false,
  size = 20,
  color = 'brand.base',
  style,
  ...props
}: Props) {
  const theme = useTheme();
  const styles = useStyles(sheet);
  // The role and state come after `props`, so they win over what the caller passes, unless the
  // radio is hidden.
  const shared = {
    ...props,
    // With a role, it would still take a keyboard's focus while hidden.
    ...(!props['aria-hidden'] && { role: 'radio' as const, ...ariaState({ selected, disabled }, 'radio') }),
    style: [styles.round(size), disabled && styles.faded, style],
  };
  // A white dot on a coloured disc: at size 20 the disc is 16 wide, and the dot 8 when selected,
  // 13 when not, which leaves a thin ring.
  const mark = (
    <View
      style={[
        styles.round(0.8 * size),
        { backgroundColor: selected ? resolveInk(theme, color) : resolveInk(theme, 'icon.soft') },
      ]}
    >
      <View
        style={[styles.round((selected ? 0.4 : 0.65) * size), styles.dot, !selected && theme.shadows.subtle]}
      />
    </View>
  );
  // Without `onPress` nothing here takes touches, so the row around can.
  if (!onPress) return <View {...shared}>{mark}</View>;
  return (
    <PressableWithScale
      hitSlop={touchMargin(size)}
      {...(shared as PressableWithScaleProps)}
      onPress={onPress}
      disabled={disabled}
    >
      {mark}
    </PressableWithScale>
  );
}

const sheet = StyleSheet.create(({ colors, borderRadius }) => ({
  round: (size: number) => ({
    width: size,
    height: size,
    borderRadius: borderRadius.round,
    alignItems: 'center',
    justifyContent: 'center',
  }),
  faded: { opacity: 0.5 },
  dot: { backgroundColor: colors.bg.white },
}));
