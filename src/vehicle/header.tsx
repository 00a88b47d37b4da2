/*
 * Shows which vehicle a sheet is about, with a shield on its picture where insurance applies. The
 * vehicle's record leads to its category, which supplies the picture and stands in for a missing
 * name. Whether the shield appears is decided from the ride's own additions or, apart from any
 * ride, from the insurance on offer for the vehicle and its rental requirements. The shield's
 * colour comes from the settings and the theme.
 */
import { View } from 'react-native';
import { selectAllSettings } from '#/backend/auth/selectors';
import { useSelectedVehicle } from '#/backend/queries';
import { BottomSheetTitle } from '#/components/bottom-sheet';
import { getContrastingTextColor, Icon, Image, StyleSheet, Text, useStyles, useTheme } from '#/design';
import { Colors } from '#/design/theming/legacy-palette';
import { getColorFromSettings } from '#/foundation/colors';
import { INSURANCE } from '#/foundation/constants';
import { useAppSelector } from '#/foundation/store';
import { useActiveRental } from '#/map/sheets';
import { selectInsurance } from '#/rental/insurance';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { useRentalAdditions } from '#/rental-start/additions';
import { useVehicleRentalRequirements } from './rental-requirements';
import { VehiclePreviewTestID } from './sheet-test-ids';

/**
 * The head of a vehicle's sheet, by which the rider finds the vehicle in the street: its picture, its plate or
 * code, its name.
 */
export function VehicleHeader({ vehicleId, rentalId }: { vehicleId?: number; rentalId?: number }) {
  const styles = useStyles(sheet);
  // Without a ride id the lookup is skipped. The loose comparison covers both null and undefined,
  // yet lets an id of 0 through.
  const { activeRental } = useActiveRental(rentalId, { skip: rentalId == null });
  // The ride knows its vehicle, too. Without it, the record of another vehicle in the group would stand here on a
  // bad line.
  const vehicle = useSelectedVehicle(vehicleId).currentData ?? activeRental?.vehicle;
  const category = useSelectedVehicleCategory(vehicle?.categoryId);
  const { insuranceAdditions } = useRentalAdditions(vehicleId);
  const { displayRequirements } = useVehicleRentalRequirements();
  const isAlwaysInsured = useAppSelector(selectInsurance);
  // Either case is enough. In the first, insurance comes with every rental, the vehicle has such
  // an addition, and no requirements are to be displayed. In the second, a ride was named and its
  // additions include insurance, so it gets the shield even if `isAlwaysInsured` is false.
  const isInsured =
    (isAlwaysInsured && insuranceAdditions.length > 0 && !displayRequirements) ||
    (rentalId != null && Boolean(activeRental?.additions?.includes(INSURANCE)));

  // Without a picture the shield isn't drawn either, since it sits on the picture.
  const picture = category?.appProperties?.image;
  // `||` also passes over empty texts, which `??` would keep: a vehicle named '' in a category
  // whose app name is 'City' is titled 'City'. The plate and the code below work alike.
  const title = vehicle?.name || category?.appProperties?.name || category?.name;
  return (
    <View style={styles.row}>
      {picture ? (
        <View>
          <Image source={{ uri: picture }} resizeMode="contain" showLoader={false} style={styles.picture} />
          {isInsured && <VehicleInsuranceBadge />}
        </View>
      ) : null}
      <View style={styles.texts}>
        <BottomSheetTitle variant="label.large" testID={VehiclePreviewTestID.vehicleIdentifier}>
          {vehicle?.licensePlate || vehicle?.code || ''}
        </BottomSheetTitle>
        {title ? (
          <Text variant="label.small" color="text.sub" numberOfLines={3}>
            {title}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

/**
 * Positioned absolutely, so it needs a parent that wraps the picture closely, as the header gives
 * it.
 */
export function VehicleInsuranceBadge() {
  const styles = useStyles(sheet);
  const { brand } = useTheme().colors;
  const settings = useAppSelector(selectAllSettings);
  // The icon's colour is derived from this one, so the shield stays legible whichever background
  // the settings bring.
  const color = getColorFromSettings(settings, Colors.colors, 'sharingModal', 'insuranceBadge', brand.base);
  return (
    <View style={[styles.badge, { backgroundColor: color }]}>
      <Icon name="Shield" size="3" color={getContrastingTextColor(color)} />
    </View>
  );
}

/**
 * `start` follows the reading direction: the badge sits at the top left, or at the top right in
 * right-to-left layouts. `flexShrink` lets a long name wrap beside the picture instead of running
 * out of the row.
 */
const sheet = StyleSheet.create(({ spacing, borderRadius }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['1'] },
  picture: { width: 120, height: 72 },
  texts: { flexShrink: 1, gap: spacing['0.5'] },
  badge: {
    position: 'absolute',
    top: 0,
    start: 0,
    width: spacing['6'],
    height: spacing['6'],
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.round,
  },
}));
