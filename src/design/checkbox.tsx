/*
 * Draws a checkbox with three states, alone or beside a label and a description. It keeps no state
 * of its own: a press reports the wished value, and the box changes only when the parent passes a
 * new `checked`. The drawing and the accessibility props are prepared once and then put into
 * either a pressable or, without a handler, a plain view.
 */
import { type StyleProp, useWindowDimensions, View, type ViewProps, type ViewStyle } from 'react-native';
import { ariaState } from './accessibility';
import { Icon } from './icon';
import { PressableWithScale, type PressableWithScaleProps } from './pressables';
import { StyleSheet, useStyles } from './style-sheet';
import { Text } from './text';
import type { DesignTheme } from './theme';
import { useTheme } from './theme-provider';
import { type Color, resolveColor, resolveInk } from './token-paths';
import { getContrastingTextColor, isHexColor } from './tokens/colors';

interface Props extends Omit<ViewProps, 'children'> {
  checked?: boolean | 'indeterminate';
  /** Called with the rider's wish; without it the box only shows. */
  onCheckedChange?(checked: boolean): void;
  disabled?: boolean;
  label?: string;
  description?: string;
  size?: number;
  color?: Color;
  iconColor?: Color;
  hitSlop?: PressableWithScaleProps['hitSlop'];
  style?: StyleProp<ViewStyle>;
}

/**
 * The order decides: disabled beats a caller's `iconColor`, which beats the computed contrast.
 * `iconColor` is returned unresolved, as `Icon` receives it. A fill that `isHexColor` rejects
 * can't be measured here and gets static white.
 */
function glyphColor(theme: DesignTheme, { disabled, color, iconColor }: Props & { color: Color }) {
  if (disabled) return theme.colors.bg.white;
  if (iconColor) return iconColor;
  const fill = resolveColor(theme, color);
  return isHexColor(fill) ? getContrastingTextColor(fill) : theme.colors.static.white;
}

export function Checkbox({
  checked = false,
  onCheckedChange,
  disabled = false,
  label,
  description,
  size = 20,
  color = 'brand.base',
  iconColor,
  hitSlop = 12,
  style,
  accessibilityState,
  ...props
}: Props) {
  const theme = useTheme();
  const styles = useStyles(sheet);
  const isMixed = checked === 'indeterminate';
  // `'indeterminate'` is a non-empty string and so counts as checked here: a mixed box gets the
  // same fill as a ticked one and differs in its glyph.
  const ring = disabled
    ? theme.colors.bg.soft
    : checked
      ? resolveColor(theme, color)
      : resolveInk(theme, 'icon.soft');
  // Read from a hook, so the box is measured anew when the font scale changes. With a line height
  // of 20 and a scale of 1.5, `firstLine` is 30: a box of size 20 becomes 30 high, with its square
  // centred in it.
  const { fontScale } = useWindowDimensions();
  // Beside large text, the box stays in the middle of the first line.
  const firstLine = label ? theme.typography.label.small.lineHeight * fontScale : 0;
  // All parts scale with `size`. At 20 the coloured square is 16 wide with a radius of 4, the
  // white tile on it 13, and the glyph 12. The tile leaves a rim of 1.5 on each side, which makes
  // the empty box look outlined. A disabled empty box has no tile and shows as a solid soft
  // square.
  const box = (
    <View style={[styles.square(size), { height: Math.max(size, firstLine) }]}>
      <View
        style={[
          styles.square(0.8 * size),
          {
            borderRadius: 0.2 * size,
            backgroundColor: ring,
          },
        ]}
      >
        {!checked && !disabled && (
          <View style={[styles.square(0.65 * size), styles.tile, { borderRadius: 0.13 * size }]} />
        )}
      </View>
      {checked && (
        <View style={styles.glyph}>
          <Icon
            name={isMixed ? 'SubtractLine' : 'CheckLine'}
            size={0.6 * size}
            color={glyphColor(theme, { disabled, color, iconColor })}
          />
        </View>
      )}
    </View>
  );
  const content = label ? (
    <>
      {box}
      <View style={styles.texts}>
        <Text
          variant={description ? 'label.small' : 'paragraph.small'}
          color={disabled ? 'text.disabled' : 'text.strong'}
        >
          {label}
        </Text>
        {description ? (
          <Text variant="paragraph.xSmall" color={disabled ? 'text.disabled' : 'text.sub'}>
            {description}
          </Text>
        ) : null}
      </View>
    </>
  ) : (
    box
  );
  // The caller's props may replace the label but not the role, the state or the style, which
  // follow the spread. Label "Rules" and description "All" are read as "Rules, All"; with neither,
  // the label is undefined rather than an empty string. `checked` and `disabled` also override the
  // same keys in the caller's `accessibilityState`.
  const shared = {
    accessible: true,
    accessibilityLabel: [label, description].filter(Boolean).join(', ') || undefined,
    ...props,
    role: 'checkbox' as const,
    ...ariaState({ ...accessibilityState, checked: isMixed ? 'mixed' : checked, disabled }),
    style: [label ? styles.row : styles.square(size), style],
  };
  // A plain view takes no press, so `hitSlop` has no use in this branch.
  if (!onCheckedChange) return <View {...shared}>{content}</View>;
  return (
    <PressableWithScale
      {...(shared as PressableWithScaleProps)}
      onPress={() => onCheckedChange(checked !== true)}
      disabled={disabled}
      hitSlop={hitSlop}
      activeScale={0.98}
    >
      {content}
    </PressableWithScale>
  );
}

const sheet = StyleSheet.create(({ colors, shadows, spacing }) => ({
  // A function because its measures depend on the `size` prop; it is called during render.
  square: (size: number) => ({ width: size, height: size, alignItems: 'center', justifyContent: 'center' }),
  tile: { backgroundColor: colors.bg.white, ...shadows.subtle },
  glyph: { ...StyleSheet.absoluteFillObject, alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row', alignSelf: 'flex-start', alignItems: 'flex-start', gap: spacing['2'] },
  texts: { flexShrink: 1, gap: spacing['1'] },
}));
