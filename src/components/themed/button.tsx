import { type ReactNode, useMemo } from 'react';
import {
  type StyleProp,
  StyleSheet,
  type TextStyle,
  TouchableOpacity,
  type TouchableOpacityProps,
  View,
  type ViewStyle,
} from 'react-native';
import { touchMargin } from '#/design/accessibility';
import type { AppTheme } from '#/design/theming/state';
import { createWithTheme } from '#/design/theming/themed-styles';
import { ActivityIndicator } from './activity-indicator';
import { type ColorName, contentColor, resolveFrameColor } from './colors';
import { Icon } from './icon';
import { Text } from './text';
import { useThemedStyles } from './theme';

type Size = 'xs' | 'small' | 'medium' | 'large';

interface Look {
  variant: 'contained' | 'outlined' | 'text';
  color: ColorName;
  size: Size;
  fullWidth: boolean;
}

export interface ButtonProps extends Partial<Look>, Omit<TouchableOpacityProps, 'children' | 'style'> {
  loading?: boolean;
  /** Glyphs of the icon font. */
  startIcon?: string;
  endIcon?: string;
  /** Whether the icons stand beside the label or at the button's ends. */
  iconPosition?: 'center' | 'edge';
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

export function Button({
  variant = 'contained',
  color = 'primary',
  size = 'medium',
  fullWidth = false,
  loading = false,
  disabled = false,
  startIcon,
  endIcon,
  iconPosition = 'center',
  children,
  onPress,
  style,
  textStyle,
  ...props
}: ButtonProps) {
  const look = useMemo(() => ({ variant, color, size, fullWidth }), [variant, color, size, fullWidth]);
  const styles = useThemedStyles(stylesFn, look);
  const margin = touchMargin(LINE_HEIGHT + 2 * styles.frame.paddingVertical);
  const atEdge = iconPosition === 'edge';
  const slot = (icon?: string) => (
    <View style={[atEdge && styles.edgeSlot, loading && styles.hidden]}>
      {icon ? <Icon name={icon} color={styles.content.color} /> : null}
    </View>
  );
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={typeof children === 'string' ? children : 'Button'}
      aria-busy={loading}
      activeOpacity={disabled ? DISABLED_OPACITY : undefined}
      hitSlop={{ top: margin, bottom: margin }}
      {...props}
      disabled={disabled || loading}
      onPress={onPress}
      style={[styles.frame, disabled && styles.disabled, style]}
    >
      {slot(startIcon)}
      <View style={[atEdge ? styles.edgeLabel : styles.centerLabel, loading && styles.hidden]}>
        {typeof children === 'string' ? (
          <Text textAlign="center" style={[styles.label, textStyle]}>
            {children}
          </Text>
        ) : (
          children
        )}
      </View>
      {slot(endIcon)}
      {loading && <ActivityIndicator color={styles.label.color} style={StyleSheet.absoluteFill} />}
    </TouchableOpacity>
  );
}

const DISABLED_OPACITY = 0.4;
const LINE_HEIGHT = 24;

const measures = ({ spacing, borderRadius }: AppTheme['metrics']) => ({
  xs: { vertical: spacing.xxs, horizontal: spacing.xs, radius: borderRadius.xs - 2, fontSize: 12 },
  small: { vertical: spacing.xxs, horizontal: spacing.xs, radius: borderRadius.xs - 2, fontSize: 16 },
  medium: { vertical: spacing.sm, horizontal: spacing.md, radius: borderRadius.xs, fontSize: 18 },
  large: { vertical: spacing.md, horizontal: spacing.lg, radius: borderRadius.sm, fontSize: 22 },
});

const stylesFn = createWithTheme(({ colors, metrics }, { variant, color, size, fullWidth }: Look) => {
  const frame = resolveFrameColor(colors, color, variant === 'contained');
  const { vertical, horizontal, radius, fontSize } = measures(metrics)[size];
  const isContained = variant === 'contained';
  return {
    frame: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: metrics.spacing.xs,
      borderWidth: 1,
      borderColor: isContained || variant === 'outlined' ? frame : 'transparent',
      backgroundColor: isContained ? frame : 'transparent',
      paddingVertical: vertical,
      paddingHorizontal: horizontal,
      borderRadius: radius,
      ...(fullWidth ? { alignSelf: 'stretch', width: '100%' } : { alignSelf: 'flex-start' }),
    },
    disabled: { opacity: DISABLED_OPACITY },
    content: { color: contentColor(colors, variant, color) },
    label: {
      fontSize,
      fontWeight: 'bold',
      color: isContained ? contentColor(colors, variant, color) : colors.contextual.text[950],
    },
    /** The label is hidden and not removed while the spinner turns, so that the button keeps its size. */
    hidden: { opacity: 0 },
    centerLabel: { flexShrink: 1 },
    edgeSlot: { flex: 1, alignItems: 'center' },
    edgeLabel: { flex: 5 },
  };
});
