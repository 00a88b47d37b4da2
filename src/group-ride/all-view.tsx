import type { BottomSheetFooterProps } from '@gorhom/bottom-sheet';
import { View } from 'react-native';
import { ActionRow } from '#/components/action-row';
import { BottomSheetFooterSpacing, VehicleActionsFooter } from '#/components/bottom-sheet';
import { Button, Icon, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';
import { NavigationService } from '#/foundation/navigation';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { useCancelGroupRide } from './cancel';
import { GroupHeader } from './header';
import { useAddGroupVehicle } from './open-rules';
import { SupportCard } from './support-card';
import { GroupRideTestID } from './test-ids';
import { useGroupRows, useNow } from './use-group-rows';
import { GroupVehicleRow } from './vehicle-row';

/** The whole group: what rides, what waits, and room for one more. */
export function GroupAllContent() {
  const styles = useStyles(sheet);
  const rows = useGroupRows();
  const now = useNow();
  const { add, isBusy } = useAddGroupVehicle();
  return (
    <View style={styles.all} testID={GroupRideTestID.allView}>
      <GroupHeader isAllView />
      {rows.map(({ key }) => (
        <GroupVehicleRow key={key} rowKey={key} now={now} />
      ))}
      <GroupAddSlot onPress={add} disabled={isBusy} />
      <GroupRideRulesRow />
      <SupportCard />
      <BottomSheetFooterSpacing />
    </View>
  );
}

function GroupAddSlot({ onPress, disabled }: { onPress(): void; disabled: boolean }) {
  const styles = useStyles(sheet);
  return (
    <PressableWithScale
      accessibilityRole="button"
      activeScale={0.98}
      onPress={onPress}
      disabled={disabled}
      style={styles.slot}
      testID={GroupRideTestID.addSlotButton}
    >
      <View style={styles.plus}>
        <Icon name="Plus" size="5" color="text.strong" />
      </View>
      <View style={styles.texts}>
        <Text variant="label.small" color="text.strong">
          {strings('GroupRide.addSlotTitle')}
        </Text>
        <Text variant="paragraph.xSmall" color="text.sub">
          {strings('GroupRide.addSlotSubtitle')}
        </Text>
      </View>
      <Icon name="CodeScan" size="5" color="text.strong" />
    </PressableWithScale>
  );
}

const GroupRideRulesRow = () => (
  <ActionRow
    icon="Users"
    title={strings('GroupRide.rules.readOnlyTitle')}
    subtitle={strings('GroupRide.rules.rowDescription')}
    trailing={<Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="5" />}
    onPress={() => NavigationService.navigate('GroupRideRules', { mode: 'readOnly' })}
    testID={GroupRideTestID.rulesRow}
  />
);

/** The foot of the group's sheet: the way out, for as long as nothing runs. */
export function GroupAllFooter(props: BottomSheetFooterProps) {
  const { isVisible, canCancel, cancel } = useCancelGroupRide();
  if (!isVisible) return null;
  return (
    <VehicleActionsFooter {...props} hideOnLowestSnap>
      <Button
        title={strings('GroupRide.cancelGroupRide')}
        variant="outline"
        size="small"
        disabled={!canCancel}
        onPress={cancel}
        testID={GroupRideTestID.cancelButton}
      />
    </VehicleActionsFooter>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  all: { gap: spacing['4'] },
  slot: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['3'],
    padding: spacing['3'],
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.stroke.sub,
    borderRadius: borderRadius.sm,
    backgroundColor: colors.bg.white,
  },
  plus: {
    width: spacing['10'],
    height: spacing['10'],
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: colors.bg.weak,
  },
  texts: { flex: 1, gap: spacing['0.5'] },
}));
