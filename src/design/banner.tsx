/*
 * Lays out a notice as a row of parts that the caller puts together. Root resolves its two colours
 * against the theme and shares the content colour through context, where the icon, title, action
 * and dismiss button pick it up as their default. Description doesn't read the context and is
 * coloured by Text or its caller. Nothing here keeps state, so showing and removing the banner is
 * up to the caller.
 */
import { createContext, type PropsWithChildren } from 'react';
import { View, type ViewProps } from 'react-native';
import { useFamilyContext } from './family';
import { Icon, type IconProps } from './icon';
import type { IconName } from './icons/paths';
import { PressableWithScale, type PressableWithScaleProps } from './pressables';
import { StyleSheet, useStyles } from './style-sheet';
import { Text, type TextProps } from './text';
import { useTheme } from './theme-provider';
import { type Color, resolveColor } from './token-paths';

/**
 * Holds the colour already resolved for the current theme, not the token that Root was given.
 */
export const BannerContext = createContext<{ contentColor: string } | null>(null);
export const useBannerContext = () => useFamilyContext(BannerContext, 'Banner');

interface RootProps extends ViewProps {
  backgroundColor: Color;
  contentColor?: Color;
}

/**
 * Role and other view props can be replaced by the caller, as the spread follows the role. The
 * caller's style comes last and can override even the background.
 */
function Root({ backgroundColor, contentColor = 'text.strong', style, ...props }: RootProps) {
  const theme = useTheme();
  const styles = useStyles(sheet);
  return (
    <BannerContext value={{ contentColor: resolveColor(theme, contentColor) }}>
      <View
        accessibilityRole="alert"
        {...props}
        style={[styles.banner, { backgroundColor: resolveColor(theme, backgroundColor) }, style]}
      />
    </BannerContext>
  );
}

/**
 * The shared colour stands before the spread, so a color given to this icon wins over the
 * banner's.
 */
function BannerIcon({ size = '5', ...props }: IconProps) {
  const { contentColor } = useBannerContext();
  return <Icon color={contentColor} size={size} {...props} />;
}

/**
 * Takes the width that the icon and buttons leave over, which pushes an action or dismiss button
 * to the far end.
 */
function Content({ children }: PropsWithChildren) {
  return <View style={useStyles(sheet).content}>{children}</View>;
}

function Title(props: TextProps) {
  const { contentColor } = useBannerContext();
  return <Text variant="paragraph.xSmall" fontWeight="600" color={contentColor} {...props} />;
}

const Description = (props: TextProps) => <Text variant="paragraph.xSmall" {...props} />;

interface ActionProps extends Omit<PressableWithScaleProps, 'children'> {
  label: string;
  icon?: IconName;
  backgroundColor?: Color;
  color?: Color;
}

/**
 * The label is both the visible text and the spoken name, though an accessibilityLabel among the
 * props replaces the latter. The press handler also arrives through the props.
 */
function Action({ label, icon, backgroundColor = 'transparent', color, style, ...props }: ActionProps) {
  const theme = useTheme();
  const styles = useStyles(sheet);
  const { contentColor } = useBannerContext();
  // One colour for icon and text: the action's own if given, otherwise the banner's.
  const drawn = color ?? contentColor;
  return (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={8}
      style={[styles.action, { backgroundColor: resolveColor(theme, backgroundColor) }, style]}
      {...props}
    >
      {icon && <Icon name={icon} size="4" color={drawn} />}
      <Text variant="paragraph.xSmall" fontWeight="medium" color={drawn}>
        {label}
      </Text>
    </PressableWithScale>
  );
}

/**
 * Only reports the press. The banner stays until the caller stops rendering it in onPress.
 */
function Dismiss({
  onPress,
  accessibilityLabel = 'Dismiss',
}: Pick<PressableWithScaleProps, 'onPress' | 'accessibilityLabel'>) {
  const styles = useStyles(sheet);
  const { contentColor } = useBannerContext();
  return (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      hitSlop={12}
      onPress={onPress}
      style={styles.dismiss}
    >
      <Icon name="X" size="4" color={contentColor} style={styles.faded} />
    </PressableWithScale>
  );
}

/**
 * The banner clips what overflows its rounded corners. The faded style dims just the dismiss icon,
 * to 0.7 of the shared colour's strength.
 */
const sheet = StyleSheet.create(({ spacing, borderRadius }) => ({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['2'],
    paddingVertical: spacing['2.5'],
    paddingHorizontal: spacing['3'],
    borderRadius: borderRadius.xs,
    overflow: 'hidden',
  },
  content: { flex: 1, gap: spacing['0.5'] },
  action: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing['1'],
    paddingVertical: spacing['1.5'],
    paddingHorizontal: spacing['2.5'],
    borderRadius: borderRadius.round,
  },
  dismiss: { padding: spacing['0.5'] },
  faded: { opacity: 0.7 },
}));

/** An inline notice whose parts share one colour. */
export const Banner = Object.assign(Root, {
  Root,
  Icon: BannerIcon,
  Content,
  Title,
  Description,
  Action,
  Dismiss,
});
