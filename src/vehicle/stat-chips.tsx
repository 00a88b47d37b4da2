import { View } from 'react-native';
import { useSelectedVehicle } from '#/backend/queries';
import { Chip, IconName, StyleSheet, useStyles } from '#/design';
import type { Vehicle, VehicleCategory } from '#/foundation/records';
import { textOr } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { useWalkingDuration } from './walking-duration';

interface StatChip {
  key: string;
  icon: IconName;
  label: string;
}
type Known<Member extends keyof Vehicle> = Partial<Pick<Vehicle, Member>> | undefined;

export const getBatteryLabel = (vehicle: Known<'stateOfCharge'>) =>
  vehicle?.stateOfCharge == null ? undefined : `${vehicle.stateOfCharge}%`;
export const getRangeLabel = (vehicle: Known<'remainingKilometers'>) =>
  vehicle?.remainingKilometers == null
    ? undefined
    : strings('VehicleSheets.range', { km: vehicle.remainingKilometers });

const chip = (key: string, icon: IconName, label: string | undefined): StatChip[] =>
  label === undefined ? [] : [{ key, icon, label }];

/** The icon of a feature: "air-conditioning" is "AirConditioning" among the icons. */
export function getFeatureChipIcon(name?: string | null): IconName {
  const wanted = (name ?? '')
    .split(/[-_\s]+/)
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join('');
  return Object.hasOwn(IconName, wanted) ? (wanted as IconName) : 'Check';
}

/**
 * A feature in the rider's language. Operators may translate their own words: "heated seats" under
 * "Feature.HeatedSeats".
 */
function translateFeature(title: string) {
  const name = title.replace(/(^|\s)\S/g, (start) => start.toUpperCase()).replaceAll(' ', '');
  return textOr(`Feature.${name}`, title) || title;
}

export function buildFeatureChips(category: VehicleCategory | undefined): StatChip[] {
  const features = (category?.sharedProperties?.vehicleCategoryFeatures ?? []) as {
    title?: string;
    icon?: string;
  }[];
  return features
    .flatMap(({ title, icon }) => (title ? [{ title, icon }] : []))
    .map(({ title, icon }, index) => ({
      key: `feature-${index}`,
      icon: getFeatureChipIcon(icon),
      label: translateFeature(title),
    }));
}

export const getParkingNote = (vehicle: Vehicle | undefined) => (vehicle?.parkingReport?.note ?? '').trim();

/** Charge, range, the way to the vehicle and what is special about it. */
export function VehicleStatChips({ vehicleId, rentalId }: { vehicleId?: number; rentalId?: number }) {
  const styles = useStyles(sheet);
  const { currentData: vehicle } = useSelectedVehicle(vehicleId);
  const category = useSelectedVehicleCategory(vehicle?.categoryId);
  const { minutes } = useWalkingDuration();
  // A rider on the way needs no walking time, and a note says better where to look.
  const isWalk = minutes !== undefined && rentalId == null && !getParkingNote(vehicle);
  const chips = [
    ...chip('battery', 'DashboardLine2', getBatteryLabel(vehicle)),
    ...chip('range', 'Route', getRangeLabel(vehicle)),
    ...chip('walking', 'Walking', isWalk ? strings('VehicleSheets.minAway', { min: minutes }) : undefined),
    ...buildFeatureChips(category),
  ];
  if (!chips.length) return null;
  return (
    <View style={styles.row}>
      {chips.map(({ key, icon, label }) => (
        <Chip key={key} icon={icon} label={label} size="small" color="secondary" style={styles.chip} />
      ))}
    </View>
  );
}

const sheet = StyleSheet.create(({ spacing, borderRadius }) => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing['1'] },
  chip: { borderRadius: borderRadius.xs },
}));
