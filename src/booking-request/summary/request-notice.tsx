/*
 * Shows a closable card when the vehicle can only be requested, and tells the parent how many
 * points of height it takes. The check hook supplies the condition, the card's own state remembers
 * the closing, and both must hold for the card to show. The parent gets the measured height on
 * layout and zero once the card is hidden.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Icon, IconButton, Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { strings } from '#/foundation/texts/translations';
import { useRequiresBookingRequest } from './request-check';

/**
 * Tells that the vehicle can only be asked for. The notice floats above the footer, and reports how much it
 * covers.
 */
export function RequestNoticeSection({ onCover }: { onCover?(height: number): void }) {
  const styles = useThemedStyles(stylesFn);
  // Closing lasts as long as this component stays mounted; a later change of the draft doesn't
  // bring the card back.
  const [isVisible, setIsVisible] = useState(true);
  const { requiresBookingRequest } = useRequiresBookingRequest();
  const isShown = isVisible && requiresBookingRequest;
  // A view that is gone reports no layout, so the zero has to be sent from here. Otherwise the
  // parent would keep the space of the last measured height.
  useEffect(() => {
    if (!isShown) onCover?.(0);
  }, [isShown, onCover]);
  if (!isShown) return null;
  const title = strings('BookingRequest.requestNotice.title');
  return (
    <View
      accessibilityRole="alert"
      accessibilityLabel={title}
      onLayout={({ nativeEvent }) => onCover?.(nativeEvent.layout.height)}
      style={styles.card}
    >
      <View style={styles.header}>
        <Icon name="info" />
        <Text style={styles.title}>{title}</Text>
        <IconButton
          icon="x"
          accessibilityLabel={strings('PointsOfInterest.close')}
          onPress={() => setIsVisible(false)}
        />
      </View>
      <Text size={4} color="text.600">
        {strings('BookingRequest.requestNotice.message')}
      </Text>
    </View>
  );
}

/**
 * With "bottom" at 100% the card sits on the upper edge of its parent and takes no room in the
 * layout, which is why its height is reported.
 */
const stylesFn = createWithTheme(({ colors, metrics: { spacing, borderRadius } }) => ({
  card: {
    position: 'absolute',
    bottom: '100%',
    start: spacing.sm,
    end: spacing.sm,
    marginBottom: spacing.md,
    gap: spacing.xs,
    padding: spacing.md,
    borderWidth: 1,
    borderColor: colors.contextual.background[200],
    borderRadius: borderRadius.sm,
    backgroundColor: colors.contextual.background[0],
    boxShadow: '0 4px 16px rgba(0, 0, 0, 0.16)',
  },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  title: { flex: 1, fontWeight: '700' },
}));
