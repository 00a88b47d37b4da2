/*
 * Finds a vehicle category in the store by id, or undefined without a match.
 */
import { useAppSelector } from '#/foundation/store';
import { selectVehicleCategories } from '#/rental/selectors';

export const useSelectedVehicleCategory = (categoryId?: number | null) =>
  useAppSelector((state) => selectVehicleCategories(state)?.find(({ id }) => id === categoryId));
