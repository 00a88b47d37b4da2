/*
 * Shows a vehicle's name and code in a card over the map's lower edge, with its battery and range
 * beside them if the charge is known. It keeps no state and takes its colours from the caller's
 * choice of dark or light and from the given charge colour.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Vehicle, VehicleCategory } from '#/foundation/records';

interface VehicleCardProps {
  vehicle: Vehicle;
  /**
   * Used only for a name when the vehicle has none; an empty name counts as none too.
   */
  category?: VehicleCategory;
  /** The battery's colour. */
  charge: string;
  dark: boolean;
}

export function VehicleCard({ vehicle, category, charge, dark }: VehicleCardProps) {
  // A charge of 0 still shows a battery, since only undefined hides it. The range sits inside that
  // block, so it never appears without a charge. At 56.6 the text says 57% while the bar keeps the
  // exact width, about 41 of its 72 points.
  const { name, code, stateOfCharge, remainingKilometers } = vehicle;
  const text = { color: dark ? '#EEF3F7' : '#14202C' };
  const quiet = { color: dark ? '#9FB0BE' : '#5C6B78' };
  return (
    <View
      style={[styles.card, { backgroundColor: dark ? '#1B2733' : '#FFFFFF' }]}
      testID="vehicle-card"
      accessibilityLiveRegion="polite"
    >
      <View style={styles.names}>
        <Text style={[styles.name, text]} numberOfLines={1}>
          {name || category?.appProperties?.name || category?.name}
        </Text>
        <Text style={[styles.code, quiet]}>{code}</Text>
      </View>
      {stateOfCharge !== undefined && (
        <View style={styles.battery}>
          <Text style={[styles.percent, text]}>{Math.round(stateOfCharge)}%</Text>
          <View style={[styles.bar, { backgroundColor: dark ? '#33434F' : '#E3E9ED' }]}>
            <View style={[styles.level, { width: `${stateOfCharge}%`, backgroundColor: charge }]} />
          </View>
          {remainingKilometers !== undefined && (
            <Text style={[styles.code, quiet]}>{Math.round(remainingKilometers)} km</Text>
          )}
        </View>
      )}
    </View>
  );
}

/**
 * The track clips what lies over its edge, so the level can't stick out of the rounded ends.
 */
const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    left: 16,
    right: 16,
    bottom: 32,
    padding: 18,
    borderRadius: 18,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    boxShadow: '0 6px 24px rgba(11, 27, 42, 0.22)',
  },
  names: { flex: 1, gap: 2 },
  name: { fontSize: 18, fontWeight: '700' },
  code: { fontSize: 14 },
  battery: { alignItems: 'flex-end', gap: 5 },
  percent: { fontSize: 16, fontWeight: '600' },
  bar: { width: 72, height: 6, borderRadius: 3, overflow: 'hidden' },
  level: { height: 6, borderRadius: 3 },
});
