/*
 * Shows where the selected vehicle stands, as a row with street, city and walking time, a button
 * that hands the position to the navigation picker, and a chip with the parking note. The
 * vehicle's id comes from the sheet's params, and the chip reads it by itself, so it needs no
 * props and can stand elsewhere too. The row appears only for car-like categories with an address,
 * while button and chip drop out one by one when the position or the note is missing.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { useSelectedVehicle } from '#/backend/queries';
import { ActionRow } from '#/components/action-row';
import { Chip, Icon, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';
import { showNavigationPicker } from '#/foundation/places/navigation-picker';
import type { Vehicle, VehicleCategory } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { useVehicleSheetParams } from '#/map/sheets';
import { showAlert } from '#/platform/alert';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { getParkingNote } from '../stat-chips';
import { useTrackVehicleSheetAction } from '../tracking';
import { useWalkingDuration } from '../walking-duration';
import { parseAddress } from './address';

/** Whether the vehicle stands by the road, where a street leads to it. */
export const isCarLike = (category?: VehicleCategory) =>
  ['CAR', 'SCOOTER'].includes(category?.appProperties?.type ?? '');

/** The street in which the vehicle stands, with the way there. */
export function VehicleAddressCard() {
  const { data: vehicle } = useSelectedVehicle(useVehicleSheetParams().vehicleId);
  const category = useSelectedVehicleCategory(vehicle?.categoryId);
  const address = vehicle?.address ?? '';
  // Runs before the early return below, as hooks must be called in the same order on each render.
  // Until the vehicle is there, it parses the empty address.
  const { street, city } = useMemo(() => parseAddress(address), [address]);
  const { minutes } = useWalkingDuration();
  const styles = useStyles(sheet);
  if (!vehicle || !isCarLike(category) || !address) return null;
  // Without a known duration this is false, and the filter below drops it together with its dot.
  // The comparison with undefined keeps a walk of 0 minutes, which a plain truth check would lose.
  const distance = minutes !== undefined && strings('VehicleSheets.minAway', { min: minutes });
  return (
    <ActionRow
      icon="MapPin"
      title={street}
      subtitle={
        <View style={styles.line}>
          <Text variant="paragraph.xSmall" color="text.soft" numberOfLines={1} style={styles.shrinking}>
            {[city, distance].filter(Boolean).join(' • ')}
          </Text>
          <VehicleParkingBadge />
        </View>
      }
      trailing={<DirectionsButton vehicle={vehicle} />}
    />
  );
}

function DirectionsButton({ vehicle: { id, position } }: { vehicle: Vehicle }) {
  const styles = useStyles(sheet);
  const trackAction = useTrackVehicleSheetAction();
  const { coordinates } = position ?? {};
  // A missing position gives undefined here, which differs from 2 as well, so one check covers
  // both no position and an incomplete pair.
  if (coordinates?.length !== 2) return null;
  // The pair holds longitude first, but the picker takes latitude first: [16.3, 48.2] is opened as
  // (48.2, 16.3).
  const [longitude, latitude] = coordinates;
  return (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityLabel={strings('NavigationPicker.subtitle')}
      hitSlop={4}
      onPress={() => {
        trackAction('directions', { vehicleId: id });
        void showNavigationPicker(latitude, longitude);
      }}
      style={styles.directions}
    >
      <Icon name="Direction" size="5" />
    </PressableWithScale>
  );
}

/** The last rider's note about the place. The chip has room for its beginning. */
export function VehicleParkingBadge() {
  const { vehicleId } = useVehicleSheetParams();
  const note = getParkingNote(useSelectedVehicle(vehicleId).data);
  const trackAction = useTrackVehicleSheetAction();
  if (!note) return null;
  return (
    <Chip
      size="small"
      color="secondary"
      icon="Parking"
      label={note}
      onPress={() => {
        trackAction('parking_note', { vehicleId });
        // The chip is at most 70 wide, so the tap is the way to read a longer note in full.
        showAlert({ title: strings('ParkingSpotBadge.dialogTitle'), message: note });
      }}
      style={{ maxWidth: 70 }}
    />
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'] },
  shrinking: { flexShrink: 1 },
  directions: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.xs,
  },
}));
