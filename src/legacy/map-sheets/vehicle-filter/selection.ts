/*
 * Pure functions behind the filter's tiles and its Apply button. The selection is a plain list of
 * category ids; types exist only as groups of ids worked out from the offer, compared without
 * regard to case. Nothing passed in is changed: each toggle returns a new list, as React state
 * needs.
 */
import type { VehicleCategory } from '#/foundation/records';
import type { BatteryRange } from '#/rental/actions';

export const WHOLE_RANGE: BatteryRange = { min: 0, max: 100 };

/** The type of a category. One without a type counts as a type of its own. */
export const getCategoryType = ({ appProperties, name }: VehicleCategory) =>
  (appProperties?.type || name || '').toLowerCase();

export const nameCategory = ({ appProperties, name, id }: VehicleCategory) =>
  appProperties?.name || name || `Category ${id}`;

/**
 * Keeps the order of first appearance. A category with neither type nor name gets no tile.
 */
export const listOfferedTypes = (categories: VehicleCategory[]) => [
  ...new Set(categories.flatMap(({ appProperties, name }) => appProperties?.type || name || [])),
];

const idsOf = (categories: VehicleCategory[], type: string) =>
  categories.filter((category) => getCategoryType(category) === type.toLowerCase()).map(({ id }) => id);

/** A type is chosen when all of its categories are. */
export function isTypeSelected(categories: VehicleCategory[], selected: number[], type: string) {
  const ids = idsOf(categories, type);
  // every() is true for an empty list, so the length is checked first.
  return ids.length > 0 && ids.every((id) => selected.includes(id));
}

export const toggleType = (categories: VehicleCategory[], selected: number[], type: string) => {
  const ids = idsOf(categories, type);
  const others = selected.filter((id) => !ids.includes(id));
  // With ids 1 and 2 in the type, [1, 5] becomes [5, 1, 2], and the next press leaves [5]. Taking
  // them out before adding prevents duplicates.
  return isTypeSelected(categories, selected, type) ? others : [...others, ...ids];
};

export const toggleCategory = (selected: number[], id: number) =>
  selected.includes(id) ? selected.filter((one) => one !== id) : [...selected, id];

interface Filter {
  categories: number[] | null;
  range: BatteryRange | null;
}

/**
 * Order doesn't matter, and null equals an empty list or the whole range. Comparing lengths plus
 * one direction is enough as long as no id occurs twice.
 */
export function isUnchanged(pending: Filter, applied: Filter) {
  const [mine, theirs] = [pending.categories ?? [], applied.categories ?? []];
  const [range, before] = [pending.range ?? WHOLE_RANGE, applied.range ?? WHOLE_RANGE];
  return (
    mine.length === theirs.length &&
    mine.every((id) => theirs.includes(id)) &&
    range.min === before.min &&
    range.max === before.max
  );
}
