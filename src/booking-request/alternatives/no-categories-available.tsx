import { View } from 'react-native';
import { Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { strings } from '#/foundation/texts/translations';
import { useBookingRequest } from '../state';

/** Tells that nothing can be booked as the rider wants it. */
export function NoCategoriesAvailable() {
  const styles = useThemedStyles(stylesFn);
  const { startStation } = useBookingRequest().state;
  return (
    <View accessibilityRole="alert" style={styles.banner}>
      <Text size={4} color={styles.text.color}>
        {strings('BookingRequest.alternatives.unavailableBanner', { station: startStation?.name ?? '' })}
      </Text>
    </View>
  );
}

const stylesFn = createWithTheme(({ colors: { base }, metrics: { spacing, borderRadius } }) => ({
  banner: {
    padding: spacing.sm,
    borderStartWidth: 4,
    borderStartColor: base.yellow[500],
    borderRadius: borderRadius.xs,
    backgroundColor: base.yellow[50],
  },
  text: { color: base.yellow[950] },
}));
