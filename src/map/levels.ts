/**
 * The map's layers from the ground up. A layer names its level and stays in it, whatever comes and goes beside
 * it: what the rider is looking for is never under what is only good to know.
 */
export const mapLevels = [
  'business areas',
  'promotions',
  'warnings',
  'prohibited areas',
  'radar',
  'routes',
  /** Stations where rides begin and end, and the pictures of whole towns. */
  'stations',
  /** Points of interest and chargers. */
  'places',
  /** Vehicles from afar are many dots, which must not hide how many stand at a station. */
  'vehicle dots',
  'docking stations',
  'vehicles',
  /** What the rider has chosen, holds or drives. */
  'selection',
] as const;
export type MapLevel = (typeof mapLevels)[number];
