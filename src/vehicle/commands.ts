/*
 * Goes from a vehicle to its category and turns the category's app properties into three flags,
 * which are all false as long as those properties are missing.
 */
import { useSelectedVehicle } from '#/backend/queries';
import { useVehicleSheetParams } from '#/map/sheets';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';

/** What riders can do with vehicles of this kind beside driving them. */
export function useVehicleCommands(vehicleId?: number) {
  const shown = useVehicleSheetParams();
  // An id from the caller wins over that of the open sheet.
  const { data: vehicle } = useSelectedVehicle(vehicleId ?? shown.vehicleId);
  // `tailbox` is compared with the text 'true' below, so a boolean would not switch it on.
  const { commands = [], tailbox } = useSelectedVehicleCategory(vehicle?.categoryId)?.appProperties ?? {};
  return {
    reservationEnabled: commands.includes('reservation'),
    locateEnabled: commands.includes('locate'),
    tailboxEnabled: tailbox === 'true',
  };
}
