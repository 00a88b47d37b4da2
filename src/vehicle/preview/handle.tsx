/*
 * Builds the header above the vehicle sheet from the group ride button and the vehicle's banner.
 * Each comes and goes by itself: the button by the group entry, the banner by its own checks.
 */
import type { BottomSheetHandleProps } from '@gorhom/bottom-sheet';
import { View } from 'react-native';
import { useVehicleSheetGroupRideEntry } from '#/group-ride/entries';
import { VehicleSheetGroupRideButton } from '#/group-ride/pill';
import { GroupRideTestID } from '#/group-ride/test-ids';
import { useVehicleSheetParams } from '#/map/sheets';
import { VehicleHandle } from '../handle';
import { VehicleHandleBanner } from './banners';

/** What stands above the sheet of a vehicle: riding together, and what the vehicle has to say. */
export function VehiclePrevieHandle(props: BottomSheetHandleProps) {
  const { vehicleId, codeScanned } = useVehicleSheetParams();
  const group = useVehicleSheetGroupRideEntry({ vehicleId, codeScanned });
  const { isVisible, isAddVisible, isInGroup } = group;
  // The wrapping view takes no touches (box-none), so those beside the button and the banner reach
  // what lies behind. Adding wins over opening when both are possible, and only adding is disabled
  // for a vehicle that is in the group.
  return (
    <VehicleHandle
      {...props}
      header={
        <View pointerEvents="box-none">
          {(isVisible || isAddVisible) && (
            <VehicleSheetGroupRideButton
              isAdd={isAddVisible}
              disabled={isAddVisible && isInGroup}
              onPress={() => (isAddVisible ? group.add() : group.open('vehicle_sheet'))}
              testID={GroupRideTestID.vehicleSheetButton}
            />
          )}
          <VehicleHandleBanner vehicleId={vehicleId} />
        </View>
      }
    />
  );
}
