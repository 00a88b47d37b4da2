/*
 * Draws a themed button with a title, optional elements on both sides, and a loader in place of
 * them all while it is busy. Each render builds two tables from the current theme: the variant
 * picks the colours from one, the size picks the measures and typography from the other. The
 * height and the touch margin are then worked out from the size. The same variant, size, ink and
 * font size go to the caller's render functions, so custom elements can match the title.
 */
import type { ReactNode } from 'react';
import { type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';
import { touchMargin } from './accessibility';
import { Loader } from './loaders';
import { PressableWithScale, type PressableWithScaleProps } from './pressables';
import { raised } from './raised';
import { StyleSheet, useStyles } from './style-sheet';
import { Text, useControlHeight } from './text';
import type { DesignTheme } from './theme';
import { useTheme } from './theme-provider';
import { resolveInk } from './token-paths';

/**
 * The constant and the type share one name, so callers may write `ButtonVariant.PRIMARY` or plain
 * `'primary'`. A value added here must get an entry in `buildButtonVariants`, whose `Record` type
 * demands one for each variant.
 */
export const ButtonVariant = {
  PRIMARY: 'primary',
  OUTLINE: 'outline',
  SECONDARY: 'secondary',
  ELEVATED: 'elevated',
} as const;
export type ButtonVariant = (typeof ButtonVariant)[keyof typeof ButtonVariant];

export const ButtonSize = {
  XXSMALL: 'xxSmall',
  XSMALL: 'xSmall',
  SMALL: 'small',
  MEDIUM: 'medium',
  LARGE: 'large',
} as const;
export type ButtonSize = (typeof ButtonSize)[keyof typeof ButtonSize];

/**
 * The `disabled` styles are laid over `main`, not used instead of it, so they hold just what
 * changes. A disabled outline button, for example, changes `borderColor` and keeps its white
 * ground and its border width of 1 from `main`.
 */
interface VariantStyle {
  button: { main: ViewStyle; disabled: ViewStyle };
  text: { main: { color: string }; disabled: { color?: string; opacity?: number } };
}

/**
 * Laid over the result of `raised(theme)`, so a disabled elevated button lies flat. It sets both
 * keys because iOS draws shadows by `shadowOpacity` and Android by `elevation`.
 */
const noShadow = { shadowOpacity: 0, elevation: 0 };

function buildButtonVariants(theme: DesignTheme): Record<ButtonVariant, VariantStyle> {
  const { colors } = theme;
  // Border and title of the outline variant share this one ink, so they can't drift apart.
  const brand = resolveInk(theme, 'brand.base');
  return {
    primary: {
      button: {
        main: { backgroundColor: colors.button.base },
        disabled: { backgroundColor: colors.stroke.soft },
      },
      text: { main: { color: colors.button.onFill }, disabled: { color: colors.text.sub } },
    },
    secondary: {
      button: { main: { backgroundColor: colors.bg.soft }, disabled: { backgroundColor: colors.bg.weak } },
      text: { main: { color: colors.text.strong }, disabled: { opacity: 0.5 } },
    },
    outline: {
      button: {
        main: { backgroundColor: colors.bg.white, borderWidth: 1, borderColor: brand },
        disabled: { borderColor: colors.text.soft },
      },
      text: { main: { color: brand }, disabled: { color: colors.text.soft } },
    },
    elevated: {
      button: { main: raised(theme), disabled: noShadow },
      text: { main: { color: colors.text.strong }, disabled: { color: colors.text.soft } },
    },
  };
}

/**
 * `height` is a starting value that `Button` passes through `useControlHeight`; `loader` is spread
 * into `Loader` as props, and `text` supplies the title's typography. Medium and large share
 * `paragraph.medium`, so between them only the height and the loader differ.
 */
const buildButtonSizes = ({ spacing, typography: { label, subheading, paragraph } }: DesignTheme) => ({
  xxSmall: {
    height: spacing['7'],
    paddingHorizontal: spacing['2.5'],
    gap: spacing['1.5'],
    loader: { size: spacing['3.5'], strokeWidth: 2 },
    text: label.small,
  },
  xSmall: {
    height: spacing['8'],
    paddingHorizontal: spacing['4'],
    gap: spacing['2'],
    loader: { size: spacing['4'], strokeWidth: 2 },
    text: subheading.small,
  },
  small: {
    height: spacing['10'],
    paddingHorizontal: spacing['4'],
    gap: spacing['2'],
    loader: { size: spacing['5'], strokeWidth: 2.5 },
    text: subheading.medium,
  },
  medium: {
    height: spacing['12'],
    paddingHorizontal: spacing['4'],
    gap: spacing['2'],
    loader: { size: spacing['5'], strokeWidth: 2.5 },
    text: paragraph.medium,
  },
  large: {
    height: spacing['14'],
    paddingHorizontal: spacing['4'],
    gap: spacing['2'],
    loader: { size: spacing['6'], strokeWidth: 3 },
    text: paragraph.medium,
  },
});

/** What a screen's own elements need to look like the button's title. */
export interface ButtonElementArgs {
  variant: ButtonVariant;
  size: ButtonSize;
  textColor: string;
  fontSize: number;
}

/**
 * `children` is left out because the content comes from `title` and the render functions. Other
 * pressable props, `onPress` among them, pass through.
 */
export interface ButtonProps extends Omit<PressableWithScaleProps, 'children'> {
  title: string;
  variant?: ButtonVariant;
  size?: ButtonSize;
  /** False makes the button only as wide as its title. */
  fullWidth?: boolean;
  isLoading?: boolean;
  disabled?: boolean;
  renderLeftElement?(args: ButtonElementArgs): ReactNode;
  renderRightElement?(args: ButtonElementArgs): ReactNode;
  /**
   * Replaces the title's `Text` entirely. `textStyle` carries colour, typography and weight, but
   * the limit of two lines, the centring and the shrinking belong to the default `Text`, so a
   * custom title must set these itself.
   */
  renderTitle?(args: ButtonElementArgs & { title: string; textStyle: StyleProp<TextStyle> }): ReactNode;
}

export function Button({
  title,
  variant = 'primary',
  size = 'large',
  fullWidth = true,
  isLoading = false,
  disabled = false,
  renderLeftElement,
  renderRightElement,
  renderTitle,
  activeScale = 0.98,
  style,
  ...props
}: ButtonProps) {
  const theme = useTheme();
  const styles = useStyles(sheet);
  // Blocks presses in both cases, while the grey look below depends on `disabled` alone. With
  // `isLoading` true and `disabled` false, presses are refused but the main colours stay.
  const isDisabled = disabled || isLoading;
  const look = buildButtonVariants(theme)[variant];
  // After the named keys are taken out, `measures` holds just `height`.
  const { loader, text, gap, paddingHorizontal, ...measures } = buildButtonSizes(theme)[size];
  const height = useControlHeight(measures.height, text.lineHeight);
  // Derived from the final height, not from the table's, so the touch area follows a button that
  // has grown with its text. It extends the area above and below only.
  const margin = touchMargin(height);

  // A busy button keeps its colours: in grey it would look refused.
  const textColor = (disabled && look.text.disabled.color) || look.text.main.color;
  // For a disabled secondary button `textColor` is still the main ink, since that variant's
  // disabled text has an opacity and no colour. The opacity reaches the title through `textStyle`,
  // not the side elements through these arguments.
  const args = { variant, size, textColor, fontSize: text.fontSize };
  // Later entries win: the disabled colour must follow the main one, and weight 600 comes last so
  // that it overrides a weight in the size's typography.
  const textStyle = [
    look.text.main,
    disabled && look.text.disabled,
    text,
    { fontWeight: theme.fontWeight['600'] },
  ];
  // Props spread after the role, label, aria values and `hitSlop` let a caller replace these.
  // `style`, `disabled` and `activeScale` follow the spread, so the merged values hold. The height
  // is a minimum, which lets a title of two lines stretch the button.
  return (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityLabel={title}
      aria-disabled={isDisabled}
      aria-busy={isLoading}
      hitSlop={{ top: margin, bottom: margin }}
      {...props}
      style={[
        styles.container,
        !fullWidth && styles.hugging,
        look.button.main,
        disabled && look.button.disabled,
        { minHeight: height, paddingHorizontal },
        style,
      ]}
      disabled={isDisabled}
      activeScale={activeScale}
    >
      {isLoading ? (
        <Loader {...loader} color={textColor} />
      ) : (
        <View style={[styles.content, { gap }]}>
          {renderLeftElement?.(args)}
          {renderTitle ? (
            renderTitle({ ...args, title, textStyle })
          ) : (
            <Text
              variant="subheading.medium"
              numberOfLines={2}
              textAlign="center"
              style={[textStyle, styles.title]}
            >
              {title}
            </Text>
          )}
          {renderRightElement?.(args)}
        </View>
      )}
    </PressableWithScale>
  );
}

/**
 * `flexShrink` on both the content and the title lets a long title wrap within the button instead
 * of pushing past its edge. `maxWidth` does the same for a button that hugs its title.
 */
const sheet = StyleSheet.create(({ borderRadius }) => ({
  container: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: 4,
    borderRadius: borderRadius.xs,
  },
  hugging: { alignSelf: 'flex-start', maxWidth: '100%' },
  content: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
  title: { flexShrink: 1 },
}));
