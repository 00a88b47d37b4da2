import { View } from 'react-native';
import { Chip, StyleSheet, Text } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { useSheetNavigation } from '#/map/sheets';
import { GroupVehicleRowActions } from './row-actions';
import {
  type EndedRow,
  groupRowCode,
  groupRowSubtitle,
  isRunningRow,
  isWaitingRow,
  type RowSubtitle,
  type RunningRow,
} from './rows';
import { GroupRideTestID } from './test-ids';
import { useGroupRow } from './use-group-rows';
import { GroupVehicleCard, GroupVehicleSummary } from './vehicle-card';
import { WaitingVehicleRow } from './waiting-row';

/** A vehicle of the group, whatever has become of it. */
export function GroupVehicleRow({ rowKey, now }: { rowKey: string; now: number }) {
  const row = useGroupRow(rowKey);
  if (!row) return null;
  return isWaitingRow(row) ? <WaitingVehicleRow row={row} /> : <RentalVehicleRow row={row} now={now} />;
}

const chips = {
  riding: { color: 'success', testID: GroupRideTestID.ridingStatusChip },
  parked: { color: 'warning', testID: GroupRideTestID.parkedStatusChip },
  ended: { color: 'secondary', testID: GroupRideTestID.endedStatusChip },
} as const;

function subtitleText(subtitle: RowSubtitle) {
  if (subtitle.kind === 'dock') return subtitle.dock;
  if (subtitle.kind === 'none') return undefined;
  const { kind, ...values } = subtitle;
  return strings(`GroupRide.${kind}`, values);
}

function RentalVehicleRow({ row, now }: { row: RunningRow | EndedRow; now: number }) {
  const { navigate } = useSheetNavigation();
  const { number, rental, state } = row;
  const code = groupRowCode(row);
  const subtitle = subtitleText(groupRowSubtitle(row, now));
  const status = strings(`GroupRide.status.${state}`);
  const isRunning = isRunningRow(row);
  const open = () => navigate('ActiveRental', { rentalId: rental.id });
  const chip = (
    <Chip
      size="small"
      color={chips[state].color}
      label={status}
      style={styles.chip}
      testID={`${chips[state].testID}-${number}`}
    />
  );
  return (
    <GroupVehicleCard number={number} onPress={isRunning ? open : undefined}>
      <View
        {...(isRunning && {
          accessible: true,
          accessibilityRole: 'button',
          accessibilityLabel: [strings('GroupRide.openVehicle', { code }), status, subtitle]
            .filter(Boolean)
            .join(', '),
          accessibilityActions: [{ name: 'activate' }],
          onAccessibilityAction: open,
          onAccessibilityTap: open,
        })}
        style={styles.main}
        testID={`${GroupRideTestID.openVehicleButton}-${number}`}
      >
        <GroupVehicleSummary
          categoryId={rental.vehicle?.categoryId}
          number={number}
          code={code}
          codeAccessory={isRunning && chip}
        >
          {subtitle && (
            <Text variant="paragraph.small" color="text.sub" numberOfLines={1}>
              {subtitle}
            </Text>
          )}
        </GroupVehicleSummary>
        {!isRunning && chip}
      </View>
      {isRunning && <GroupVehicleRowActions row={row} />}
    </GroupVehicleCard>
  );
}

const styles = StyleSheet.create({
  main: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  chip: { alignSelf: 'center' },
});
