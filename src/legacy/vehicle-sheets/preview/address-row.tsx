import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '#/components/legacy';
import { DirectionButton } from '#/components/legacy/direction-button';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { showNavigationPicker } from '#/foundation/places/navigation-picker';
import type { GeoPoint } from '#/foundation/records';
import { parseAddress } from '#/vehicle/preview/address';

/** The street in which the vehicle stands, with the way there. */
export const AddressRow = memo(({ address, position }: { address?: string; position?: GeoPoint | null }) => {
  if (!address) return null;
  const { street, city } = parseAddress(address);
  const { coordinates } = position ?? {};
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={[styles.street, { color: ink() }]}>
          {street}
        </Text>
        {city ? (
          <Text numberOfLines={1} style={[styles.city, { color: ink(Colors.colors.GRAY_1000) }]}>
            {city}
          </Text>
        ) : null}
      </View>
      {coordinates?.length === 2 && (
        <DirectionButton
          onPress={() => {
            const [longitude, latitude] = coordinates;
            showNavigationPicker(latitude, longitude).catch(console.warn);
          }}
        />
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1 },
  street: { fontSize: 14, lineHeight: 19, fontWeight: '500' },
  city: { fontSize: 12, lineHeight: 16 },
});
