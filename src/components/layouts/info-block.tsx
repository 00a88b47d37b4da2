/*
 * Stacks an icon, a heading and an optional description in the middle, with the theme's spacing
 * between them; `containerStyle` lies over that and decides how the block fills its place.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { createWithTheme } from '#/design/theming/themed-styles';
import { Icon, Text, useThemedStyles } from '../themed';

export interface InfoBlockProps {
  /** A glyph of the icon font. */
  icon: string;
  title: string;
  /**
   * An empty text counts as none, so no blank line and no extra gap appear.
   */
  description?: string;
  variant?: 'error';
  containerStyle?: StyleProp<ViewStyle>;
}

export function InfoBlock({ icon, title, description, variant, containerStyle }: InfoBlockProps) {
  const styles = useThemedStyles(stylesFn);
  return (
    <View style={[styles.block, containerStyle]}>
      <Icon name={icon} size="xxxl" color={variant === 'error' ? 'error' : undefined} />
      <Text accessibilityRole="header" type="heading" size={5} textAlign="center">
        {title}
      </Text>
      {description ? <Text textAlign="center">{description}</Text> : null}
    </View>
  );
}

const stylesFn = createWithTheme(({ metrics }) => ({
  block: { alignItems: 'center', gap: metrics.spacing.md },
}));
