/*
 * Lists the group's rides, running and ended, below the shared header. GroupOverview takes the
 * rows and one time for all of them, then leaves each row to RentalVehicleRow, which turns it into
 * an icon, a code, a line of text and a status chip. Waiting vehicles are filtered out here,
 * though the header still counts them.
 */
import { ActionRow } from '#/components/action-row';
import { Chip, Icon } from '#/design';
import { isRtlSet } from '#/foundation/layout-direction';
import { strings } from '#/foundation/translations';
import { useSheetNavigation } from '#/map/sheets';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { GroupHeader } from './header';
import {
  type EndedRow,
  type GroupRow,
  groupRowCode,
  groupRowSubtitle,
  groupVehicleIcon,
  isRentalRow,
  isRunningRow,
  type RowSubtitle,
  type RunningRow,
} from './rows';
import { GroupRideTestID } from './test-ids';
import { useGroupRows, useNow } from './use-group-rows';

/** All vehicles that the rider has at once. Each opens with a tap, to be parked or ended there. */
export function GroupOverview() {
  const rows = useGroupRows();
  const now = useNow();
  return (
    <>
      <GroupHeader isAllView />
      {rows.filter(isRentalRow).map((row) => (
        <RentalVehicleRow key={row.key} row={row} now={now} />
      ))}
    </>
  );
}

/**
 * Keyed by the row's state, which also ends the translation key of the chip's label. Waiting has
 * no colour, as such rows are filtered out before.
 */
const chips = { riding: 'success', parked: 'warning', ended: 'secondary' } as const;

/**
 * Apart from dock and none, the kind is itself the end of the translation key, and the other
 * fields are its values: minutesAtDock passes its minutes and dock to GroupRide.minutesAtDock. A
 * dock alone is shown by its plain name.
 */
function subtitleText(subtitle: RowSubtitle) {
  if (subtitle.kind === 'dock') return subtitle.dock;
  if (subtitle.kind === 'none') return undefined;
  const { kind, ...values } = subtitle;
  return strings(`GroupRide.${kind}`, values);
}

function RentalVehicleRow({ row, now }: { row: RunningRow | EndedRow; now: number }) {
  const { navigate } = useSheetNavigation();
  // Hooks like this one are why each row is a component: called in the list's own map, their
  // number would change with the group.
  const category = useSelectedVehicleCategory(row.rental.vehicle?.categoryId);
  const open = () => navigate('ActiveRental', { rentalId: row.rental.id });
  // Ended rows get neither a tap nor a caret. The caret points left in right-to-left layouts.
  return (
    <ActionRow
      icon={groupVehicleIcon(category?.appProperties?.type)}
      title={groupRowCode(row)}
      subtitle={subtitleText(groupRowSubtitle(row, now))}
      onPress={isRunningRow(row as GroupRow) ? open : undefined}
      trailing={
        <>
          <Chip
            size="small"
            color={chips[row.state]}
            label={strings(`GroupRide.status.${row.state}`)}
            style={{ alignSelf: 'center' }}
          />
          {row.state !== 'ended' && <Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="5" />}
        </>
      }
      testID={`${GroupRideTestID.vehicleRow}-${row.number}`}
    />
  );
}
