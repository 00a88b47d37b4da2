/**
 * The map's layers from the ground up. A layer names its level and stays in it, whatever comes and goes beside
 * it: what the rider is looking for is never under what is only good to know.
 */
export const mapLevels = [
  'areas',
  'radar',
  'routes',
  /** Stations where rides begin and end, and the pictures of whole towns. */
  'stations',
  'vehicles',
  /** Docking stations, chargers and points of interest. */
  'places',
  /** What the rider has chosen, holds or drives. */
  'selection',
] as const;
export type MapLevel = (typeof mapLevels)[number];
