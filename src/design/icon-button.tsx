import type { ViewStyle } from 'react-native';
import { touchMargin } from './accessibility';
import { Icon, type IconSize } from './icon';
import type { IconName } from './icons/paths';
import { PressableWithScale, type PressableWithScaleProps } from './pressables';
import { raised } from './raised';
import type { DesignTheme } from './theme';
import { useTheme } from './theme-provider';
import { type Color, resolveInk } from './token-paths';

export const IconButtonVariant = {
  PRIMARY: 'primary',
  OUTLINE: 'outline',
  SECONDARY: 'secondary',
  ELEVATED: 'elevated',
  GHOST: 'ghost',
} as const;
export type IconButtonVariant = (typeof IconButtonVariant)[keyof typeof IconButtonVariant];

export const IconButtonSize = {
  XXSMALL: 'xxSmall',
  XSMALL: 'xSmall',
  SMALL: 'small',
  MEDIUM: 'medium',
  LARGE: 'large',
  XLARGE: 'xLarge',
} as const;
export type IconButtonSize = (typeof IconButtonSize)[keyof typeof IconButtonSize];

interface VariantStyle {
  container: ViewStyle;
  disabledContainer: ViewStyle;
  iconColor: string;
  disabledIconColor: string;
}

export function buildIconButtonVariants(theme: DesignTheme): Record<IconButtonVariant, VariantStyle> {
  const { bg, button, icon, stroke } = theme.colors;
  const brand = resolveInk(theme, 'brand.base');
  const faded = { backgroundColor: stroke.soft };
  const disabledIconColor = icon.disabled;
  return {
    primary: {
      container: { backgroundColor: button.base },
      disabledContainer: faded,
      iconColor: button.onFill,
      disabledIconColor,
    },
    secondary: {
      container: { backgroundColor: bg.weak },
      disabledContainer: faded,
      iconColor: icon.strong,
      disabledIconColor,
    },
    outline: {
      container: { backgroundColor: bg.white, borderWidth: 1, borderColor: brand },
      disabledContainer: { borderColor: stroke.soft },
      iconColor: brand,
      disabledIconColor,
    },
    elevated: {
      container: raised(theme),
      disabledContainer: { shadowOpacity: 0, elevation: 0 },
      iconColor: icon.strong,
      disabledIconColor,
    },
    ghost: {
      container: { backgroundColor: 'transparent' },
      disabledContainer: {},
      iconColor: icon.strong,
      disabledIconColor,
    },
  };
}

export const buildIconButtonSizes = ({ spacing }: DesignTheme) => ({
  xxSmall: { box: spacing['7'], iconSize: spacing['3'] },
  xSmall: { box: spacing['8'], iconSize: spacing['4'] },
  small: { box: spacing['9'], iconSize: spacing['4'] },
  medium: { box: spacing['10'], iconSize: spacing['4'] },
  large: { box: spacing['11'], iconSize: spacing['5'] },
  xLarge: { box: spacing['12'], iconSize: spacing['6'] },
});

export interface IconButtonProps extends Omit<PressableWithScaleProps, 'children'> {
  icon: IconName;
  variant?: IconButtonVariant;
  size?: IconButtonSize;
  /** Size of the icon in points, in place of the button size's own. */
  iconSize?: IconSize;
  isActive?: boolean;
  activeColor?: Color;
  iconColor?: Color;
  borderRadius?: number;
  disabled?: boolean;
}

type IconState = Pick<IconButtonProps, 'disabled' | 'isActive' | 'activeColor' | 'iconColor'>;

/**
 * Colour of the icon: that of a disabled button wins over that of an active one, and this over the caller's.
 */
function resolveIconButtonIconColor(variant: IconButtonVariant, look: VariantStyle, state: IconState): Color {
  if (state.disabled) return look.disabledIconColor;
  if (!state.isActive) return state.iconColor ?? look.iconColor;
  // The brand's colour is often the button's own: on it, the icon would vanish.
  return state.activeColor ?? (variant === 'primary' ? look.iconColor : 'brand.base');
}

export function IconButton({
  icon,
  variant = 'elevated',
  size = 'small',
  iconSize,
  isActive,
  activeColor,
  iconColor,
  borderRadius,
  disabled = false,
  style,
  ...props
}: IconButtonProps) {
  const theme = useTheme();
  const measures = buildIconButtonSizes(theme)[size];
  const { box } = measures;
  const look = buildIconButtonVariants(theme)[variant];
  return (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityState={{ disabled, selected: isActive }}
      hitSlop={touchMargin(box)}
      {...props}
      disabled={disabled}
      style={[
        look.container,
        disabled && look.disabledContainer,
        {
          width: box,
          height: box,
          borderRadius: borderRadius ?? theme.borderRadius.xs,
          alignItems: 'center',
          justifyContent: 'center',
        },
        style,
      ]}
    >
      <Icon
        name={icon}
        size={iconSize ?? measures.iconSize}
        color={resolveIconButtonIconColor(variant, look, { disabled, isActive, activeColor, iconColor })}
      />
    </PressableWithScale>
  );
}
