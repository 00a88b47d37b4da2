import type { Branch } from '#/foundation/records';

export type SearchField = 'city' | 'street';

export interface EndArea {
  /** The town's or street's name; empty for stations that tell none. */
  name: string;
  coordinates?: number[];
}

const isBookable = ({ state, types }: Branch) =>
  (state === 'OPERATIONAL' || state === 'HIBERNATION') &&
  Boolean(types?.some((type) => type === 'BOOKING_TIMESLOT' || type === 'STATION_BASED'));

/** The towns or streets with stations, each where its first station stands. */
export function listEndAreas(branches: Branch[], field: SearchField): EndArea[] {
  const areas = new Map<string, EndArea>();
  for (const branch of branches) {
    const address = branch.contactInfo?.address;
    if (!address || !(field in address) || !isBookable(branch)) continue;
    const name = address[field] ?? '';
    if (!areas.has(name)) areas.set(name, { name, coordinates: branch.position?.coordinates });
  }
  return [...areas.values()];
}

/** "1:16'" */
export function writeMinutes(duration: number) {
  const minutes = Math.ceil(duration || 0);
  return `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}'`;
}
