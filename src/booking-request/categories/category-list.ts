import type { RentalRequirement, VehicleCategory } from '#/foundation/records';
import { type CategoryRecord, generateVehicleCategory } from '../category-option';
import type { BookableCategory, CategoryAvailability } from '../service';

export interface CategorySources {
  /** What can be booked or requested; absent or empty where the station takes no requests. */
  bookable?: BookableCategory[];
  /** What the station has within the chosen time. */
  available?: CategoryAvailability[];
  /** What the operator tells of its vehicles in general. */
  described?: VehicleCategory[];
}

/** The ids of all categories, the bookable ones first and in their own order. */
export const categoryIdsOf = ({ bookable = [], available = [] }: CategorySources) => [
  ...new Set([...bookable.map(({ categoryId }) => categoryId), ...available.map(({ id }) => id)]),
];

type Priced = Pick<CategoryRecord, 'grossPrice' | 'netPrice' | 'currency'>;

const priceIn = ({ grossPrice, netPrice, currency }: Priced = {}) =>
  grossPrice == null && netPrice == null
    ? {}
    : { grossPrice: grossPrice ?? undefined, netPrice: netPrice ?? undefined, ...(currency && { currency }) };

/** All that is known of each category. Its price in the chosen time counts more than its usual one. */
export function listCategories(
  sources: CategorySources,
  requirements: Record<number, RentalRequirement[]> = {},
) {
  const { bookable = [], available = [], described = [] } = sources;
  const records = categoryIdsOf(sources).map((id): CategoryRecord => {
    const offer = bookable.find(({ categoryId }) => categoryId === id) as CategoryRecord | undefined;
    const free = available.find((category) => category.id === id);
    const description = described.find((category) => category.id === id) as CategoryRecord | undefined;
    const merged = bookable.length
      ? { ...offer, ...description, ...free }
      : { ...free, ...description, availableTimeSlots: free?.availableTimeSlots };
    return { ...merged, ...priceIn(offer), ...priceIn(free), id };
  });
  const isFree = ({ availableTimeSlots }: CategoryRecord) => Boolean(availableTimeSlots?.length);
  return [...records.filter(isFree), ...records.filter((record) => !isFree(record))].map((record) =>
    generateVehicleCategory(record, requirements[record.id as number]),
  );
}
