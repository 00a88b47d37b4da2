/**
 * The map's layers from the ground up. A layer names its level and stays in it, whatever comes and goes beside
 * it: what the rider is looking for is never under what is only good to know. Those with an index lie inside
 * the operator's map style, under the names of streets and places.
 */
export const mapLevels = [
  { name: 'routes', index: 26 },
  { name: 'business areas', index: 46 },
  { name: 'promotions', index: 47 },
  { name: 'warnings', index: 50 },
  { name: 'prohibited areas', index: 52 },
  { name: 'radar', index: 52 },
  /** Stations where rides begin and end, and the pictures of whole towns. */
  { name: 'stations' },
  /** Points of interest and chargers. */
  { name: 'places' },
  /** Vehicles from afar are many dots, which must not hide how many stand at a station. */
  { name: 'vehicle dots' },
  { name: 'docking stations' },
  { name: 'vehicles' },
  /** What the rider has chosen, holds or drives. */
  { name: 'selection' },
] as const;
export type MapLevel = (typeof mapLevels)[number]['name'];
