import type { VehicleCategory } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { selectVehicleCategories } from './selectors';

export const useSelectedVehicleCategory = (categoryId?: number | null) =>
  useAppSelector((state) => selectVehicleCategories(state)?.find(({ id }) => id === categoryId));

/** Whether vehicles of this kind may be parked during a ride, or driven on. */
export const allows = (category: VehicleCategory | undefined, operation: 'PARK' | 'DRIVE') =>
  !category?.sharedProperties?.disallowedRentalOperations?.includes(operation);
