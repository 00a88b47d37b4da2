/*
 * Draws a small rounded label in one of six colours, filled or outlined, with optional elements on
 * either side. The theme gives a palette for each colour, `resolveChipStyle` reduces it to the
 * ground, border and ink of one variant, and the size adds measures, typography and icon size. The
 * same ink colours the label and the side elements. With `onPress` the chip is a button, otherwise
 * a plain view that is read as text.
 */
import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewProps, type ViewStyle } from 'react-native';
import { touchMargin } from './accessibility';
import { Icon } from './icon';
import type { IconName } from './icons/paths';
import { PressableWithScale, type PressableWithScaleProps } from './pressables';
import { StyleSheet, useStyles } from './style-sheet';
import { Text, useControlHeight } from './text';
import type { DesignTheme } from './theme';
import { useTheme } from './theme-provider';
import { resolveInk } from './token-paths';
import { inkOn } from './tokens/colors';

export const ChipVariant = { FILLED: 'filled', OUTLINED: 'outlined' } as const;
export type ChipVariant = (typeof ChipVariant)[keyof typeof ChipVariant];

export const ChipColor = {
  PRIMARY: 'primary',
  SECONDARY: 'secondary',
  ERROR: 'error',
  INFO: 'info',
  SUCCESS: 'success',
  WARNING: 'warning',
} as const;
export type ChipColor = (typeof ChipColor)[keyof typeof ChipColor];

export const ChipSize = { SMALL: 'small', MEDIUM: 'medium', LARGE: 'large', XLARGE: 'xlarge' } as const;
export type ChipSize = (typeof ChipSize)[keyof typeof ChipSize];

/**
 * Both variants' colours for one chip colour; a chip uses either the `fill` pair or the `outline`
 * pair.
 */
interface ChipColors {
  fillBackground: string;
  fillContent: string;
  outlineBorder: string;
  outlineContent: string;
}

/**
 * Primary and secondary take their colours from the theme's roles, the other four from a colour
 * scale through `tinted`.
 */
function buildChipColors(theme: DesignTheme): Record<ChipColor, ChipColors> {
  const { button, bg, text, stroke, red, sky, green, orange } = theme.colors;
  const buttonInk = resolveInk(theme, 'button.base');
  // Passes the scale's 700 step through `inkOn` together with the ground it stands on. An outlined
  // chip is transparent, so its ink is worked out against `bg.white`. For error, the ground is
  // `red[50]`, the border `red[500]`, and both inks start from `red[700]`.
  const tinted = (scale: typeof red, border: 500 | 600): ChipColors => ({
    fillBackground: scale[50],
    fillContent: inkOn(scale[50], scale[700]),
    outlineBorder: scale[border],
    outlineContent: inkOn(bg.white, scale[700]),
  });
  return {
    primary: {
      fillBackground: button.base,
      fillContent: button.onFill,
      outlineBorder: buttonInk,
      outlineContent: buttonInk,
    },
    secondary: {
      fillBackground: bg.soft,
      fillContent: text.strong,
      outlineBorder: stroke.soft,
      outlineContent: text.strong,
    },
    error: tinted(red, 500),
    info: tinted(sky, 600),
    success: tinted(green, 500),
    warning: tinted(orange, 600),
  };
}

/**
 * Apart from `text` and `iconSize`, each entry is put into the chip's style as it is, so a new key
 * must be a valid view style or be taken out in `Chip` first.
 */
const buildChipSizes = ({ spacing, typography: { subheading, paragraph } }: DesignTheme) => ({
  small: {
    paddingHorizontal: spacing['2'],
    height: 24,
    gap: spacing['1'],
    text: subheading.xSmall,
    iconSize: 12,
  },
  medium: {
    paddingHorizontal: spacing['3'],
    height: 40,
    gap: spacing['1'],
    text: subheading.small,
    iconSize: 14,
  },
  large: {
    paddingHorizontal: spacing['4'],
    height: 50,
    gap: spacing['1.5'],
    text: paragraph.small,
    iconSize: 16,
  },
  xlarge: {
    paddingHorizontal: spacing['4'],
    height: 60,
    gap: spacing['1.5'],
    text: paragraph.medium,
    iconSize: 16,
  },
});

interface Look {
  variant: ChipVariant;
  color: ChipColor;
  chipColors: Record<ChipColor, ChipColors>;
}

/**
 * Takes the palette as an argument and calls no hook, so it can be used outside a component. A
 * filled error chip gives a ground of `red[50]` with no border; an outlined one gives a
 * transparent ground with a border of 1 in `red[500]`.
 */
export function resolveChipStyle({ variant, color, chipColors }: Look) {
  const { fillBackground, fillContent, outlineBorder, outlineContent } = chipColors[color];
  return variant === 'outlined'
    ? {
        container: { backgroundColor: 'transparent', borderWidth: 1, borderColor: outlineBorder },
        text: outlineContent,
        iconColor: outlineContent,
      }
    : { container: { backgroundColor: fillBackground }, text: fillContent, iconColor: fillContent };
}

/**
 * Receives the chip's ink and icon size, so a custom element can match the built-in icon.
 */
type RenderElement = (args: { color: string; size: number }) => ReactNode;

export interface ChipProps extends Omit<ViewProps, 'children'> {
  label: string;
  variant?: ChipVariant;
  color?: ChipColor;
  size?: ChipSize;
  /**
   * Used only when `renderLeftElement` is not given.
   */
  icon?: IconName;
  renderLeftElement?: RenderElement;
  renderRightElement?: RenderElement;
  /** Makes the chip a button. */
  onPress?: PressableWithScaleProps['onPress'];
  /**
   * Takes effect only together with `onPress`.
   */
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function Chip({
  label,
  variant = 'filled',
  color = 'primary',
  size = 'medium',
  icon,
  renderLeftElement,
  renderRightElement,
  onPress,
  disabled = false,
  style,
  ...props
}: ChipProps) {
  const theme = useTheme();
  const styles = useStyles(sheet);
  const look = resolveChipStyle({ variant, color, chipColors: buildChipColors(theme) });
  // `measures` keeps the horizontal padding, the gap and the table's height.
  const { text, iconSize, ...measures } = buildChipSizes(theme)[size];
  const height = useControlHeight(measures.height, text.lineHeight);
  // `{ height }` must follow `measures`, whose own `height` is the unadjusted one from the table.
  // The caller's `style` comes last and can override both.
  const chipStyle = [styles.chip, look.container, measures, { height }, style];
  const elementArgs = { color: look.iconColor, size: iconSize };
  // The presence of `renderLeftElement` decides, not its result: if it returns null, the icon
  // stays away too. In the label's style, the chip's weight of 500 follows the typography and so
  // wins over it.
  const content = (
    <>
      {renderLeftElement ? renderLeftElement(elementArgs) : icon && <Icon name={icon} {...elementArgs} />}
      <Text numberOfLines={1} style={[text, styles.label, { color: look.text }]}>
        {label}
      </Text>
      {renderRightElement?.(elementArgs)}
    </>
  );
  // The role stands after the spread, so a caller can't replace it.
  if (!onPress) {
    return (
      <View {...props} accessibilityRole="text" style={chipStyle}>
        {content}
      </View>
    );
  }
  // Uses the adjusted height, so the touch margin fits the chip as drawn.
  const margin = touchMargin(height);
  // `hitSlop` precedes the spread and can be replaced by the caller; the handler, the role, the
  // label and the disabled state follow it and can't.
  return (
    <PressableWithScale
      hitSlop={{ top: margin, bottom: margin }}
      {...(props as PressableWithScaleProps)}
      onPress={onPress}
      disabled={disabled}
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-disabled={disabled}
      style={chipStyle}
    >
      {content}
    </PressableWithScale>
  );
}

/**
 * The chip hugs its content up to the parent's full width. Beyond that the label shrinks and is
 * cut to one line, while the built-in icon keeps its size.
 */
const sheet = StyleSheet.create(({ borderRadius, fontWeight }) => ({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    borderRadius: borderRadius.round,
  },
  label: { flexShrink: 1, fontWeight: fontWeight['500'] },
}));
