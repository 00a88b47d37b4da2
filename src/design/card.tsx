/*
 * Draws a card from two nested boxes, an outer surface and an inner box that clips, and offers the
 * parts usually placed inside it. The root picks both boxes' styles by variant, shares the variant
 * through a context, and becomes a pressable only when it gets `onPress`. The image, text and area
 * parts take their styles from the theme and don't read that context, so they also draw outside a
 * card.
 */
import { createContext, type Ref } from 'react';
import { type StyleProp, View, type ViewProps, type ViewStyle } from 'react-native';
import { useFamilyContext } from './family';
import { Image, type ImageProps, missingPhoto } from './image';
import { PressableWithScale, type PressableWithScaleProps } from './pressables';
import { raised } from './raised';
import { StyleSheet, useStyles } from './style-sheet';
import { Text, type TextProps } from './text';
import type { DesignTheme } from './theme';
import { useTheme } from './theme-provider';
import type { SpacingKey } from './tokens/metrics';

export const CardVariant = { DEFAULT: 'default', ELEVATED: 'elevated', OUTLINED: 'outlined' } as const;
export type CardVariant = (typeof CardVariant)[keyof typeof CardVariant];

/**
 * The default is null so that `useFamilyContext` can tell a missing root from a real value and
 * throw.
 */
export const CardContext = createContext<{ variant: CardVariant } | null>(null);
/** @public */
export const useCardContext = () => useFamilyContext(CardContext, 'Card');

/** The outer surface and the box in it that clips the content. */
const buildCardVariants = (theme: DesignTheme): Record<CardVariant, ViewStyle[]> => ({
  default: [
    { backgroundColor: theme.colors.bg.white },
    { borderWidth: 1, borderColor: theme.colors.stroke.soft },
  ],
  elevated: [raised(theme), {}],
  outlined: [{}, { backgroundColor: 'transparent', borderWidth: 2, borderColor: theme.colors.stroke.soft }],
});

interface RootProps extends PressableWithScaleProps {
  variant?: CardVariant;
  /**
   * Goes to the inner, clipped box, while `style` goes to the outer surface.
   */
  contentStyle?: StyleProp<ViewStyle>;
}

function Root({
  variant = 'default',
  onPress,
  disabled,
  activeScale = 0.98,
  style,
  contentStyle,
  children,
  ...props
}: RootProps) {
  const theme = useTheme();
  const styles = useStyles(sheet);
  // The order in the table matters: the surface comes first, the clipping box second.
  const [surface, box] = buildCardVariants(theme)[variant];
  // The surface is rounded but not clipped, because on iOS `overflow: 'hidden'` would also cut off
  // the view's own shadow. Clipping is therefore left to the inner box, which has the same radius
  // so that the corners match.
  const look = [surface, styles.rounded, style];
  const content = <View style={[box, styles.rounded, styles.clipped, contentStyle]}>{children}</View>;
  // In the pressable, `onPress`, `activeScale` and `disabled` follow the spread props, while the
  // role precedes them and can be replaced.
  return (
    <CardContext value={{ variant }}>
      {onPress ? (
        <PressableWithScale
          style={look}
          accessible
          accessibilityRole="button"
          {...props}
          onPress={onPress}
          activeScale={activeScale}
          disabled={disabled}
        >
          {content}
        </PressableWithScale>
      ) : (
        // Without `onPress` the card is a plain view: a disabled button would disable all that stands in it,
        // too.
        <View {...(props as ViewProps)} style={look}>
          {content}
        </View>
      )}
    </CardContext>
  );
}

interface CardImageProps extends ImageProps {
  aspectRatio?: number;
  containerStyle?: StyleProp<ViewStyle>;
}

/**
 * The frame sets the shape and the image fills it. The frame's soft ground shows wherever the
 * image doesn't cover it. `missingPhoto` stands before the spread, so a caller can pass another
 * `errorComponent`; `containerStyle` can override `aspectRatio`.
 */
function CardImage({ aspectRatio, containerStyle, style, ...props }: CardImageProps) {
  const styles = useStyles(sheet);
  return (
    <View style={[styles.picture, { aspectRatio }, containerStyle]}>
      <Image errorComponent={missingPhoto} {...props} style={[styles.whole, style]} />
    </View>
  );
}

interface AreaProps extends ViewProps {
  /**
   * A key of the theme's spacing scale, not a number of pixels.
   */
  padding?: SpacingKey;
  ref?: Ref<View>;
}

function Content({ padding = '4', style, ...props }: AreaProps) {
  const { spacing } = useTheme();
  return <View {...props} style={[{ padding: spacing[padding] }, style]} />;
}

function Footer({ padding = '4', style, ...props }: AreaProps) {
  const { spacing } = useTheme();
  // The gap applies along the view's main axis, which is vertical until `style` sets another
  // `flexDirection`.
  return <View {...props} style={[{ gap: spacing['2'], padding: spacing[padding] }, style]} />;
}

function Title({ style, ...props }: TextProps) {
  const styles = useStyles(sheet);
  // `variant` and `numberOfLines` stand before the spread and are mere defaults. `style` is merged
  // instead, so a caller's style keeps the bottom margin unless it sets its own.
  return <Text variant="label.medium" numberOfLines={2} {...props} style={[styles.title, style]} />;
}

function Description({ style, ...props }: TextProps) {
  const styles = useStyles(sheet);
  return (
    <Text
      variant="paragraph.small"
      color="text.soft"
      numberOfLines={3}
      {...props}
      style={[styles.description, style]}
    />
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  rounded: { borderRadius: borderRadius.md },
  clipped: { overflow: 'hidden' },
  picture: { width: '100%', backgroundColor: colors.bg.soft, overflow: 'hidden' },
  whole: { width: '100%', height: '100%' },
  title: { marginBottom: spacing['1'] },
  description: { marginBottom: spacing['2'] },
}));

/**
 * The parts are attached to the `Root` function itself, so `<Card>` and `<Card.Root>` are the same
 * component.
 */
export const Card = Object.assign(Root, { Root, Image: CardImage, Content, Title, Description, Footer });
