import type { VehicleCategory } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';

export interface Feature {
  /** A glyph of the icon font. */
  icon?: string;
  title?: string;
}

export const featuresOf = (category?: VehicleCategory) =>
  category?.sharedProperties?.vehicleCategoryFeatures ?? [];
export const descriptionOf = (category?: VehicleCategory) =>
  typeof category?.description === 'string' ? category.description : '';

/** Whether the operator says anything about this kind of vehicle. */
export const hasFeaturesStep = (category?: VehicleCategory) =>
  featuresOf(category).length > 0 || descriptionOf(category) !== '';

export function useChosenCategory() {
  const categoryId = useAppSelector(({ map }) => map.bookingData.vehicle?.categoryId);
  return useAppSelector(({ map }) => map.vehiclesCategories.categories.find(({ id }) => id === categoryId));
}
