/*
 * Draws a vehicle's picture and, below it, the number plate as a small badge. It only lays out
 * what it is given.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '#/components/legacy';
import { brandInk } from '#/components/legacy/ink';
import { Picture } from '#/design';
import { Colors } from '#/design/theming/legacy-palette';

/** The vehicle, with its number plate where it has one. */
export function VehicleImageWithPlate({
  imageUri,
  licensePlate,
}: {
  /**
   * An empty text means that there is no picture; the source is then null instead of an address
   * that leads nowhere.
   */
  imageUri: string;
  licensePlate?: string;
}) {
  const { BLACK, GRAY_200 } = Colors.colors;
  return (
    <View style={styles.column}>
      <Picture source={imageUri ? { uri: imageUri } : null} contentFit="contain" style={styles.picture} />
      {licensePlate ? (
        <View style={[styles.plate, { backgroundColor: GRAY_200 }]}>
          <Text style={[styles.text, { color: brandInk(BLACK) }]}>{licensePlate}</Text>
        </View>
      ) : null}
    </View>
  );
}

/**
 * The picture has the full width of the column and a fixed height, so the text beside it stays in
 * place whatever the shape of the image.
 */
const styles = StyleSheet.create({
  column: { width: 130, alignItems: 'center', gap: 6 },
  picture: { width: 130, height: 95 },
  plate: { paddingHorizontal: 8, paddingVertical: 2, borderRadius: 4 },
  text: { fontSize: 16, fontWeight: '600', textAlign: 'center' },
});
