import { ActionRow } from '#/components/action-row';
import { Icon, IconButton } from '#/design';
import { NumberBadge } from '#/group-ride/number-badge';
import { GroupRidePill, VehicleSheetGroupRideButton } from '#/group-ride/pill';
import { Sample } from '../gallery';

const arrow = <Icon name="CaretRight" size="5" />;
const nothing = () => {};
export default () => (
  <>
    <Sample name="action rows" stacked>
      <ActionRow icon="CustomerService2Line" title="Contact support" trailing={arrow} onPress={nothing} />
      <ActionRow
        icon="MapPinOutline"
        title="Upper Riverside Promenade at the Old Grain Market 128"
        subtitle="Parked here since ten"
      />
      <ActionRow
        icon="FlagLine"
        title="Not now"
        subtitle="While the ride is paused"
        disabled
        onPress={nothing}
        trailing={<IconButton icon="Info" accessibilityLabel="Why" onPress={nothing} />}
      />
    </Sample>
    <Sample name="group ride" stacked>
      <GroupRidePill onPress={nothing} />
      <VehicleSheetGroupRideButton isAdd onPress={nothing} />
      <VehicleSheetGroupRideButton isAdd disabled onPress={nothing} />
    </Sample>
    <Sample name="number badges">
      {['#0A7C66', '#FFB800', '#FFFFFF', '#123456', 'crimson'].map((color, index) => (
        <NumberBadge key={color} number={index === 4 ? 128 : index + 1} color={color} />
      ))}
    </Sample>
  </>
);
