import { Pressable, View } from 'react-native';
import { formatDistance } from '#/bookings/places';
import { Icon, Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { getLocaleActiveCode, strings } from '#/foundation/texts/translations';
import { formatInStationTz, type Zone } from '../station-time';
import type { NearbyStationRow } from './nearby';
import type { AlternativeTimeSlot } from './time-slots';

/** What is different from the rider's wish. */
function Tag({ label, isWarm = false }: { label: string; isWarm?: boolean }) {
  const styles = useThemedStyles(stylesFn);
  return (
    <View style={[styles.tag, isWarm && styles.warmTag]}>
      <Text size={5} color={isWarm ? 'yellow.950' : 'blue.950'} style={styles.tagText}>
        {label}
      </Text>
    </View>
  );
}

interface SlotProps {
  item: AlternativeTimeSlot;
  onPress(item: AlternativeTimeSlot): void;
  timeZoneId?: Zone;
}

export function AlternativeTimeSlotItem({ item, onPress, timeZoneId }: SlotProps) {
  const styles = useThemedStyles(stylesFn);
  const range = [item.startTime, item.endTime]
    .map((time) => formatInStationTz(time, 'dd MMM, HH:mm', timeZoneId))
    .join(' — ');
  const difference = [item.diffLabel, item.stationName].filter(Boolean).join(' · ');
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${range}. ${difference}`}
      onPress={() => onPress(item)}
      style={({ pressed }) => [styles.card, styles.slot, pressed && styles.pressed]}
    >
      <View style={styles.clock}>
        <Icon name="clock" size="sm" />
      </View>
      <View style={styles.facts}>
        <View style={styles.chips}>
          {item.badges.map((badge) => (
            <Tag
              key={badge}
              isWarm={badge.endsWith('DURATION')}
              label={strings(`BookingRequest.alternatives.badges.${badge}`)}
            />
          ))}
        </View>
        <Text style={styles.bold}>{range}</Text>
        <Text size={4} color="text.600">
          {difference}
        </Text>
      </View>
    </Pressable>
  );
}

interface StationProps {
  item: NearbyStationRow;
  onPress(item: NearbyStationRow): void;
}

export function NearbyStationItem({ item, onPress }: StationProps) {
  const styles = useThemedStyles(stylesFn);
  const range = [item.availableFromStart, item.availableFromEnd]
    .map((time) => formatInStationTz(time, 'dd MMM HH:mm', item.station.timeZoneId))
    .join(' - ');
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => onPress(item)}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View style={styles.chips}>
        <Tag label={strings('BookingRequest.nearby.differentStartStation')} />
        <Text size={4} color="text.600">
          {'•  '}
          {strings('BookingRequest.tripParameters.straightLineDistance', {
            distance: formatDistance(item.distanceKm, 'kilometer', getLocaleActiveCode()),
          })}
        </Text>
      </View>
      <Text style={styles.bold}>{item.stationName}</Text>
      <Text size={4} color="text.600">
        {strings('BookingRequest.nearby.availableFrom', { range })}
      </Text>
    </Pressable>
  );
}

const stylesFn = createWithTheme(({ colors, metrics: { spacing, borderRadius } }) => {
  const { background } = colors.contextual;
  const { blue, yellow } = colors.base;
  return {
    tag: {
      paddingHorizontal: spacing.xs,
      paddingVertical: 2,
      borderRadius: borderRadius.round,
      backgroundColor: blue[50],
    },
    warmTag: { backgroundColor: yellow[50] },
    tagText: { fontWeight: '600' },
    card: {
      gap: spacing.xxs,
      marginBottom: spacing.sm,
      padding: spacing.sm,
      borderWidth: 1,
      borderColor: background[200],
      borderRadius: borderRadius.sm,
    },
    pressed: { opacity: 0.85 },
    slot: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    clock: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 36,
      height: 36,
      borderRadius: borderRadius.round,
      backgroundColor: background[50],
    },
    facts: { flex: 1, gap: spacing.xxs },
    chips: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.xs },
    bold: { flexShrink: 1, fontWeight: '700' },
  };
});
