/*
 * Draws the top of the group's sheet: a title with a button to add a vehicle, and below it a
 * scrolling line of chips that switch between the whole group and one ride. The rows from
 * useGroupRows feed both the title and the chips, while the sheet's route params tell which ride
 * is open. A chip keeps no selection of its own: its tap navigates the sheet, and isAllView and
 * the params decide which chip is marked. Adding is left to useAddGroupVehicle.
 */
import { ScrollView, View } from 'react-native';
import { Chip, Icon, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { useSheetNavigation, useSheetRouteParams } from '#/map/sheets';
import { NumberBadge } from './number-badge';
import { useAddGroupVehicle } from './open-rules';
import { groupRowCode, isRentalRow, isRunningRow } from './rows';
import { GroupRideTestID } from './test-ids';
import { useGroupRows } from './use-group-rows';

/** Leads from the whole group to one vehicle, and back. */
export function GroupHeader({ isAllView }: { isAllView: boolean }) {
  const styles = useStyles(sheet);
  const { navigate } = useSheetNavigation();
  const { rentalId } = useSheetRouteParams('ActiveRental');
  const rows = useGroupRows();
  const { add, isBusy } = useAddGroupVehicle();
  // Ended and waiting rows get no chip of their own and don't count in the title, but the chip for
  // the whole group counts them. With two running rides, one ended ride and one waiting vehicle,
  // the title's total is 2 and that chip's is 4.
  const running = rows.filter(isRunningRow);
  // The first test looks at ended rides too, so the setup title shows only while there are no rows
  // or nothing but waiting vehicles.
  const title = () => {
    if (!rows.some(isRentalRow)) return strings('GroupRide.title.setup');
    if (running.length === 1) return strings('GroupRide.title.one');
    return strings('GroupRide.title.other', { total: running.length });
  };
  // A ride's chip also checks isAllView, so that a rentalId in the params can't mark a second chip
  // while the whole group is in view.
  return (
    <View style={styles.header} testID={GroupRideTestID.header}>
      <View style={styles.titleRow}>
        <Text accessibilityRole="header" variant="label.small" color="text.sub" style={styles.title}>
          {title()}
        </Text>
        <GroupAddVehicleButton onPress={add} disabled={isBusy} testID={GroupRideTestID.addVehicleButton} />
      </View>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.chips}>
        <GroupVehicleChip
          label={strings('GroupRide.allChip', { total: rows.length })}
          isSelected={isAllView}
          onPress={() => navigate('ActiveRental', { view: 'all' })}
          testID={GroupRideTestID.allChip}
        />
        {running.map((row) => (
          <GroupVehicleChip
            key={row.key}
            label={groupRowCode(row)}
            number={row.number}
            isSelected={!isAllView && row.rental.id === rentalId}
            onPress={() => navigate('ActiveRental', { rentalId: row.rental.id })}
            testID={`${GroupRideTestID.vehicleChip}-${row.number}`}
          />
        ))}
      </ScrollView>
    </View>
  );
}

interface AddProps {
  onPress(): void;
  disabled: boolean;
  testID: string;
}

const GroupAddVehicleButton = (props: AddProps) => {
  const styles = useStyles(sheet);
  return (
    <PressableWithScale {...props} accessibilityRole="button" hitSlop={12} style={styles.add}>
      <Icon name="Plus" size="5" color="text.sub" />
      <Text variant="label.small" color="text.sub">
        {strings('GroupRide.addVehicle')}
      </Text>
    </PressableWithScale>
  );
};

interface ChipProps {
  label: string;
  number?: number;
  isSelected: boolean;
  onPress(): void;
  testID?: string;
}

/**
 * Takes number and isSelected out of the spread, since Chip gets them only as a badge, a variant,
 * a colour and an accessibility state. Without a number, as for the whole group, there is no
 * badge.
 */
function GroupVehicleChip({ number, isSelected, ...props }: ChipProps) {
  const styles = useStyles(sheet);
  return (
    <Chip
      {...props}
      size="small"
      variant={isSelected ? 'filled' : 'outlined'}
      color={isSelected ? 'primary' : 'secondary'}
      accessibilityState={{ selected: isSelected }}
      hitSlop={{ top: 10, bottom: 10 }}
      renderLeftElement={number ? ({ color }) => <NumberBadge number={number} color={color} /> : undefined}
      style={styles.chip}
    />
  );
}

const sheet = StyleSheet.create(({ spacing, borderRadius }) => ({
  header: { gap: spacing['4'], paddingTop: spacing['2'] },
  titleRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing['2'],
  },
  title: { flexShrink: 1 },
  add: { flexDirection: 'row', alignItems: 'center', gap: spacing['1'] },
  chips: { gap: spacing['2'] },
  chip: { borderRadius: borderRadius.xs, minWidth: spacing['12'], justifyContent: 'center' },
}));
