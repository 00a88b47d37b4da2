/*
 * Lays out a title and a description beside a small button that calls ctaOnPress. It has no state,
 * and its look comes from the theme through stylesFn, apart from what containerStyle adds.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Button, Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';

interface Props {
  title: string;
  description: string;
  ctaLabel: string;
  ctaOnPress(): void;
  containerStyle?: StyleProp<ViewStyle>;
}

/** The card that lets the rider ask the operator where no vehicle suits. */
export function RequestABookingCTACard({ title, description, ctaLabel, ctaOnPress, containerStyle }: Props) {
  const styles = useThemedStyles(stylesFn);
  // containerStyle comes last and so wins over the card's own styles.
  return (
    <View style={[styles.card, containerStyle]}>
      <View style={styles.texts}>
        <Text type="heading" size={6} style={styles.title}>
          {title}
        </Text>
        <Text size={4}>{description}</Text>
      </View>
      <Button size="xs" onPress={ctaOnPress}>
        {ctaLabel}
      </Button>
    </View>
  );
}

/**
 * The texts take the width that the button leaves, so a long description wraps instead of pushing
 * the button out of the row.
 */
const stylesFn = createWithTheme(({ colors: { contextual }, metrics: { spacing, borderRadius } }) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    padding: spacing.sm,
    borderRadius: borderRadius.sm,
    backgroundColor: contextual.background[50],
  },
  texts: { flex: 1, gap: spacing.xxs },
  title: { fontSize: 14, lineHeight: 20, fontWeight: '700' },
}));
