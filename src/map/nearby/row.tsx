import { memo } from 'react';
import { View } from 'react-native';
import { Card, Icon, type IconName, Image, Skeleton, StyleSheet, Text, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { MapTestID } from '../test-ids';
import type { NearbyVehicleEntry } from './entries';

interface Props {
  vehicle: NearbyVehicleEntry;
  onPress(vehicle: NearbyVehicleEntry): void;
}

export const NearbyVehicleRow = memo(({ vehicle, onPress }: Props) => {
  const styles = useStyles(sheet);
  const { name, identifier, imageUrl, stateOfCharge, distanceFormatted } = vehicle;
  const charge = stateOfCharge === null ? strings('Map.nearbyAvailable') : `${stateOfCharge}%`;
  return (
    <Card
      onPress={() => onPress(vehicle)}
      accessibilityLabel={[name, identifier, charge, distanceFormatted].join(' ')}
      contentStyle={styles.row}
      testID={MapTestID.nearbyVehicleRow}
    >
      {imageUrl ? (
        <Image source={{ uri: imageUrl }} resizeMode="contain" showLoader={false} style={styles.picture} />
      ) : (
        <View style={[styles.picture, styles.noPicture]} />
      )}
      <View style={styles.texts}>
        <Text variant="label.medium" numberOfLines={1}>
          {name}
        </Text>
        <Text variant="paragraph.small" color="text.sub" numberOfLines={1}>
          {identifier}
        </Text>
      </View>
      <View style={styles.stats}>
        <Stat icon="DashboardLine2" text={charge} />
        <Stat icon="Walking" text={distanceFormatted} />
      </View>
    </Card>
  );
});

function Stat({ icon, text }: { icon: IconName; text: string }) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.stat}>
      <Icon name={icon} size={12} color="icon.sub" />
      <Text variant="label.small" style={styles.figure}>
        {text}
      </Text>
    </View>
  );
}

/** Grey rows in the list's shape while it loads. */
export function NearbyVehiclesSkeleton() {
  const styles = useStyles(sheet);
  return (
    <Skeleton
      animation="shimmer"
      accessibilityLabel={strings('Button.loading')}
      style={styles.skeleton}
      testID={MapTestID.nearbyVehiclesSkeleton}
    >
      <Skeleton.Text variant="paragraph.small" width={176} />
      {[0, 1, 2, 3].map((row) => (
        <View key={row} style={[styles.row, styles.outlined]}>
          <Skeleton.Box width={PICTURE.width} height={PICTURE.height} />
          <View style={styles.texts}>
            <Skeleton.Text variant="label.medium" width="70%" />
            <Skeleton.Text variant="paragraph.small" width="45%" />
          </View>
          <View style={styles.stats}>
            <Skeleton.Text variant="label.small" width={48} />
            <Skeleton.Text variant="label.small" width={48} />
          </View>
        </View>
      ))}
    </Skeleton>
  );
}

const PICTURE = { width: 72, height: 48 };

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['3'],
    paddingVertical: spacing['2'],
    paddingHorizontal: spacing['3'],
  },
  picture: PICTURE,
  noPicture: { backgroundColor: colors.bg.weak, borderRadius: borderRadius.xs },
  texts: { flex: 1 },
  stats: { alignItems: 'flex-start', gap: spacing['0.5'], minWidth: 60 },
  stat: { flexDirection: 'row', alignItems: 'center', gap: spacing['1'] },
  figure: { fontVariant: ['tabular-nums'] },
  skeleton: { gap: spacing['2'] },
  outlined: { borderWidth: 1, borderColor: colors.stroke.soft, borderRadius: borderRadius.md },
}));
