import { useMemo } from 'react';
import { type StyleProp, TouchableOpacity, type ViewStyle } from 'react-native';
import { touchMargin } from '#/design/accessibility';
import { createWithTheme } from '#/design/theming/themed-styles';
import { type ColorName, contentColor, resolveFrameColor } from './colors';
import { Icon, type IconSize, IconSizes } from './icon';
import { useThemedStyles } from './theme';

interface Look {
  variant: 'default' | 'contained' | 'outlined';
  shape: 'default' | 'circle' | 'square';
  color: ColorName;
  size: IconSize;
}

interface Props extends Partial<Look> {
  /** A glyph of the icon font. */
  icon: string;
  /** What the button does, for riders who hear it. Without it they hear the glyph's name. */
  accessibilityLabel?: string;
  disabled?: boolean;
  onPress?(): void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export function IconButton({
  icon,
  variant = 'default',
  shape = 'default',
  color = 'default',
  size = 'md',
  disabled = false,
  accessibilityLabel = icon,
  onPress,
  style,
  testID,
}: Props) {
  const look = useMemo(() => ({ variant, shape, color, size }), [variant, shape, color, size]);
  const styles = useThemedStyles(stylesFn, look);
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      activeOpacity={disabled ? DISABLED_OPACITY : undefined}
      disabled={disabled}
      hitSlop={touchMargin(IconSizes[size])}
      onPress={onPress}
      style={[styles.frame, disabled && styles.disabled, style]}
      testID={testID}
    >
      <Icon name={icon} size={size} color={styles.content.color} />
    </TouchableOpacity>
  );
}

const DISABLED_OPACITY = 0.5;

const stylesFn = createWithTheme(({ colors, metrics }, { variant, shape, color, size }: Look) => {
  const frame = resolveFrameColor(colors, color, variant === 'contained');
  const { xs, sm } = metrics.borderRadius;
  return {
    frame: {
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: variant === 'default' ? 0 : 1,
      borderColor: variant === 'default' ? 'transparent' : frame,
      backgroundColor: variant === 'contained' ? frame : 'transparent',
      borderRadius: { circle: 9999, square: 0, default: IconSizes[size] < IconSizes.xxl ? xs : sm }[shape],
    },
    content: { color: contentColor(colors, variant, color) },
    disabled: { opacity: DISABLED_OPACITY },
  };
});
