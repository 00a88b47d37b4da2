import { useAppSelector } from '#/foundation/store';
import { selectVehicleCategories } from './selectors';

export const useSelectedVehicleCategory = (categoryId?: number | null) =>
  useAppSelector((state) => selectVehicleCategories(state)?.find(({ id }) => id === categoryId));
