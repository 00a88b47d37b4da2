/*
 * Sorts stations for display and filters them by name; both functions leave the array they are
 * given unchanged.
 */
import { getLocaleActiveCode } from '#/foundation/texts/translations';

interface Named {
  id: number;
  name?: string;
}

/** The stations by name, as the rider's language sorts them. The pick-up station comes first. */
export function orderStations<Station extends Named>(stations: Station[], startId?: number): Station[] {
  // With base sensitivity 'élan' and 'Elan' compare as equal and keep their incoming order.
  const { compare } = new Intl.Collator(getLocaleActiveCode(), { sensitivity: 'base' });
  const sorted = [...stations].sort((one, other) => compare(one.name ?? '', other.name ?? ''));
  return [...sorted.filter(({ id }) => id === startId), ...sorted.filter(({ id }) => id !== startId)];
}

/**
 * Unlike the sorting, matching respects accents: 'elan' does not find 'élan'.
 */
export function searchStations<Station extends Named>(stations: Station[], text: string): Station[] {
  const words = text.trim().toLowerCase();
  return words ? stations.filter(({ name }) => name?.toLowerCase().includes(words)) : stations;
}
