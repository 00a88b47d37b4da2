import type { PropsWithChildren, ReactNode } from 'react';
import { Pressable, View } from 'react-native';
import { Card, Icon, Image, StyleSheet, Text, useStyles, useTheme } from '#/design';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { NumberBadge } from './number-badge';
import { groupVehicleIcon } from './rows';
import { GroupRideTestID } from './test-ids';

/**
 * The look of a card that can't be pressed. It isn't switched off: screen readers would take its buttons for
 * switched off, too.
 */
const still = { disabled: false, activeScale: 1, activeOpacity: 1 };

export function GroupVehicleCard({
  number,
  onPress,
  children,
}: PropsWithChildren<{ number: number; onPress?(): void }>) {
  const styles = useStyles(sheet);
  return (
    <Card
      variant="elevated"
      onPress={onPress}
      {...(!onPress && still)}
      // The card is no element of its own for screen readers, which read what is in it.
      accessible={false}
      accessibilityRole={undefined}
      testID={`${GroupRideTestID.vehicleRow}-${number}`}
    >
      <Card.Content padding="3">
        <View style={styles.row}>{children}</View>
      </Card.Content>
    </Card>
  );
}

const nothing = () => {};

/** The buttons in a vehicle's card. A finger that misses one by a little must not open the vehicle behind it. */
export function GroupVehicleButtons({ children }: PropsWithChildren) {
  const styles = useStyles(sheet);
  return (
    <Pressable accessible={false} focusable={false} onPress={nothing} style={styles.buttons}>
      {children}
    </Pressable>
  );
}

interface SummaryProps {
  categoryId?: number;
  number: number;
  code: string;
  codeAccessory?: ReactNode;
}

/** The facts by which the rider knows which vehicle it is. */
export function GroupVehicleSummary({
  categoryId,
  number,
  code,
  codeAccessory,
  children,
}: PropsWithChildren<SummaryProps>) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.summary}>
      <GroupVehicleTile categoryId={categoryId} number={number} />
      <View style={styles.texts}>
        <View style={styles.code}>
          <Text variant="label.medium" numberOfLines={1} style={styles.shrinking}>
            {code}
          </Text>
          {codeAccessory}
        </View>
        {children}
      </View>
    </View>
  );
}

function GroupVehicleTile({ categoryId, number }: Pick<SummaryProps, 'categoryId' | 'number'>) {
  const styles = useStyles(sheet);
  const { colors } = useTheme();
  const { type, image } = useSelectedVehicleCategory(categoryId)?.appProperties ?? {};
  const icon = <Icon name={groupVehicleIcon(type)} size="5" />;
  return (
    <View style={styles.tile}>
      {image ? (
        <Image
          source={{ uri: image }}
          resizeMode="contain"
          loaderSize={16}
          errorComponent={icon}
          style={styles.picture}
        />
      ) : (
        icon
      )}
      <View style={styles.badge}>
        <NumberBadge number={number} color={colors.text.strong} />
      </View>
    </View>
  );
}

const TILE = 40;

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'] },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'] },
  summary: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: spacing['3'] },
  texts: { flexShrink: 1 },
  // On small phones and in long languages, what stands beside the code goes below it.
  code: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing['1'] },
  shrinking: { flexShrink: 1 },
  tile: {
    width: TILE,
    height: TILE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.sm,
    backgroundColor: colors.bg.weak,
  },
  picture: { width: TILE, height: TILE },
  badge: { position: 'absolute', top: -4, end: -4 },
}));
