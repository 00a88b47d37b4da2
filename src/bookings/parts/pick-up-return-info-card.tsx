import { StyleSheet, View } from 'react-native';
import { Text } from '#/components/legacy';
import { DirectionButton } from '#/components/legacy/direction-button';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { getMapDirections } from '#/foundation/places/position';
import type { Branch } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { stationMoment } from '../booking-station';

interface PickUpReturnInfoCardProps {
  branch?: Partial<Branch> | null;
  date?: string | Date | null;
  type: 'pickUp' | 'return';
  enableGetDirection: boolean;
  customDateFormat?: string;
  /** The colour of the texts, for a ground that doesn't follow the operator's dark mode. */
  color?: string;
}

/** Where and when the rider gets the vehicle or brings it back, in the station's time. */
export function PickUpReturnInfoCard({
  branch,
  date,
  type,
  enableGetDirection,
  customDateFormat,
  color: text,
}: PickUpReturnInfoCardProps) {
  const { GRAY_700 } = Colors.colors;
  const pattern = customDateFormat || strings('Bookings.infoSectionTimeFormat') || 'DD.MM - HH:mm';
  const label = strings(type === 'return' ? 'Bookings.summary.return' : 'Bookings.summary.pickUp');
  const position = enableGetDirection ? branch?.position : null;
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Text style={[styles.label, { color: text ?? ink(GRAY_700) }]}>
          {date ? `${label} (${stationMoment(date, branch?.timeZoneId).format(pattern)})` : label}
        </Text>
        <Text style={[styles.address, { color: text ?? ink() }]}>
          {branch?.contactInfo?.address?.street || strings('Bookings.noAddress')}
        </Text>
      </View>
      <DirectionButton disabled={!position} color={text} onPress={() => getMapDirections(position)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: 4 },
  label: { fontSize: 10, fontWeight: '700' },
  address: { fontSize: 14, fontWeight: '500' },
});
