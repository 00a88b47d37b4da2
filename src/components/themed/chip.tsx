import { type ReactNode, useMemo } from 'react';
import { Pressable, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';
import { touchMargin } from '#/design/accessibility';
import type { AppTheme } from '#/design/theming/state';
import { createWithTheme } from '#/design/theming/themed-styles';
import { inkOn, standsOut } from '#/design/tokens/colors';
import { type ColorToken, contentColor, resolveColor } from './colors';
import { Icon } from './icon';
import { Text } from './text';
import { useThemedStyles } from './theme';

interface Look {
  variant: 'contained' | 'outlined' | 'text';
  color: ColorToken;
  size: 'sm' | 'md' | 'lg';
  /** The colour that the chip lies on, where that isn't the theme's own ground. */
  ground?: string;
}

export interface ChipProps extends Partial<Look> {
  label: ReactNode;
  /** Glyphs of the icon font. */
  startIcon?: string;
  endIcon?: string;
  onPress?(): void;
  /** Adds a cross that removes the chip. */
  onClose?(): void;
  disabled?: boolean;
  /** Whether the chip reacts to touches although it has no action, such as in a row that has one. */
  pressable?: boolean;
  testID?: string;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

export function Chip({
  label,
  variant = 'contained',
  color = 'default',
  size = 'md',
  ground,
  startIcon,
  endIcon,
  onPress,
  onClose,
  disabled = false,
  pressable = false,
  style,
  textStyle,
  testID,
}: ChipProps) {
  const look = useMemo(() => ({ variant, color, size, ground }), [variant, color, size, ground]);
  const styles = useThemedStyles(stylesFn, look);
  const content = styles.content.color;
  const margin = touchMargin(styles.label.lineHeight);
  const icon = (name?: string) => name && <Icon name={name} size={size} color={content} />;
  const frame = {
    testID,
    accessibilityRole: onPress ? ('button' as const) : ('text' as const),
    'aria-disabled': disabled,
    style: [styles.frame, disabled && styles.disabled, style],
  };
  const parts = (
    <>
      {icon(startIcon)}
      {typeof label === 'string' ? (
        <Text numberOfLines={1} color={content} style={[styles.label, textStyle]}>
          {label}
        </Text>
      ) : (
        label
      )}
      {icon(endIcon)}
      {onClose ? (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Remove"
          hitSlop={8}
          onPress={onClose}
          style={styles.remove}
        >
          <Text style={styles.cross}>×</Text>
        </Pressable>
      ) : null}
    </>
  );
  if (!onPress && !pressable) return <View {...frame}>{parts}</View>;
  return (
    <Pressable
      hitSlop={{ top: margin, bottom: margin }}
      {...frame}
      // A chip with a cross isn't a single element: it would hide its cross from riders who hear the screen.
      accessible={!onClose}
      disabled={disabled}
      onPress={onPress}
    >
      {parts}
    </Pressable>
  );
}

const measures = ({ spacing }: AppTheme['metrics']) => ({
  sm: { paddingHorizontal: spacing.xxs, gap: spacing.xs, text: { fontSize: 12, lineHeight: 16 } },
  md: { paddingHorizontal: spacing.xs, gap: spacing.xs, text: { fontSize: 13, lineHeight: 19 } },
  lg: { paddingHorizontal: spacing.xs, gap: spacing.sm, text: { fontSize: 14, lineHeight: 20 } },
});

const stylesFn = createWithTheme(({ colors, metrics }, look: Look) => {
  const { variant, color, size, ground = colors.contextual.background[0] } = look;
  const { text, ...frame } = measures(metrics)[size];
  const isContained = variant === 'contained';
  const wish = color === 'default' ? colors.contextual.text[950] : resolveColor(colors, color);
  const fill = standsOut(ground, wish) ? wish : colors.contextual.text[950];
  const chipColor = isContained ? fill : inkOn(ground, wish);
  const content = isContained ? contentColor(colors, variant, color, fill) : chipColor;
  return {
    frame: {
      flexDirection: 'row',
      alignItems: 'center',
      alignSelf: 'flex-start',
      borderWidth: 1,
      borderRadius: 999,
      borderColor: isContained || variant === 'outlined' ? chipColor : 'transparent',
      backgroundColor: isContained ? chipColor : 'transparent',
      ...frame,
    },
    content: { color: content },
    disabled: { opacity: 0.5 },
    label: { ...text, fontWeight: '600', flexShrink: 1 },
    remove: { marginStart: metrics.spacing.xs },
    cross: {
      fontSize: text.fontSize + 1,
      lineHeight: text.lineHeight,
      fontWeight: '700',
      color: isContained ? content : colors.contextual.text[950],
    },
  };
});
