/*
 * Draws the rider's rentals as a sideways scrolling radio group, one item for each. It keeps no
 * choice of its own: the parent passes the selected id, gets the whole rental back on a tap, and
 * the mark moves once a new id comes down.
 */
import { ScrollView, StyleSheet, TouchableOpacity } from 'react-native';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { VEHICLE_CODE } from '#/foundation/constants';
import type { Rental } from '#/foundation/records';
import { getVehicleIndicator } from '#/foundation/texts/vehicle-names';

interface Props {
  rentals: readonly Rental[];
  /**
   * Without an id, or with one that is not in the list, no item is marked.
   */
  selectedRentalId?: number;
  setSelectedRental(rental: Rental): void;
}

/** Which of the rider's rides the sheet is about. */
export const GroupRentalSelection = ({ rentals, selectedRentalId, setSelectedRental }: Props) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    accessibilityRole="radiogroup"
    contentContainerStyle={styles.row}
  >
    {rentals.map((rental) => (
      <GroupRentalItem
        key={rental.id}
        rental={rental}
        selected={rental.id === selectedRentalId}
        onPress={setSelectedRental}
      />
    ))}
  </ScrollView>
);

interface ItemProps {
  rental: Rental;
  selected: boolean;
  onPress(rental: Rental): void;
}

/**
 * The same flag sets the border colour and aria-checked, so what is seen and what a screen reader
 * says agree.
 */
function GroupRentalItem({ rental, selected, onPress }: ItemProps) {
  const { SUCCESS_100, BLACK_500 } = Colors.colors;
  return (
    <TouchableOpacity
      accessibilityRole="radio"
      aria-checked={selected}
      hitSlop={4}
      onPress={() => onPress(rental)}
      style={[styles.item, { borderColor: selected ? SUCCESS_100 : BLACK_500 }]}
    >
      <Text style={[styles.label, { color: ink() }]}>
        {getVehicleIndicator(VEHICLE_CODE, rental.vehicle)}
      </Text>
    </TouchableOpacity>
  );
}

/**
 * The gap leaves room for the items' hitSlop: 4 on either side makes 8 of the 14, so neighbouring
 * touch areas don't overlap.
 */
const styles = StyleSheet.create({
  row: { gap: 14 },
  item: { maxHeight: 38, justifyContent: 'center', padding: 10, borderWidth: 1, borderRadius: 6 },
  label: { fontSize: 15, lineHeight: 18, fontWeight: '600' },
});
