/*
 * Shows a short instruction in the top bar while the rider is choosing a custom location on the
 * map. It reads its state from the store and takes no props, so the bar can mount it at all times.
 */
import { View } from 'react-native';
import { Icon, StyleSheet, Text, useStyles } from '#/design';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';

/** Says how to choose the place to which a booked vehicle is brought. */
export function TopBanner() {
  const styles = useStyles(sheet);
  // Both parts are needed: the mode stays CUSTOM_LOCATION while the booking dialog is open, and
  // the banner makes way for the dialog.
  const isChoosing = useAppSelector(({ map }) => map.appMode === 'CUSTOM_LOCATION' && !map.openBookingDialog);
  if (!isChoosing) return null;
  return (
    <View style={styles.card}>
      <Icon name="Info" size={22} color="brand.base" />
      <Text variant="paragraph.small" numberOfLines={2} style={styles.text}>
        {strings('Map.bookingCustomVehicle')}
      </Text>
    </View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius, shadows }) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['2'],
    padding: spacing['3'],
    backgroundColor: colors.bg.white,
    borderRadius: borderRadius.sm,
    ...shadows.raised,
  },
  text: { flex: 1 },
}));
