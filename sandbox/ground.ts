import type { GeoMultiPolygon, GeoPoint, LngLat } from '../src/foundation/records';

/** The middle of the city, where the app's map starts. */
export const center: LngLat = [-24.62, 46.18];

const KM_PER_DEGREE = 111.32;

export const point = (coordinates: LngLat): GeoPoint => ({ type: 'Point', coordinates });

/** Kilometres to the east and north of the centre. */
export const at = (east: number, north: number): LngLat => [
  round(center[0] + east / (KM_PER_DEGREE * Math.cos((center[1] * Math.PI) / 180))),
  round(center[1] + north / KM_PER_DEGREE),
];

const round = (value: number) => Math.round(value * 1e6) / 1e6;

export function kilometersBetween(one: LngLat, other: LngLat) {
  const east = (other[0] - one[0]) * KM_PER_DEGREE * Math.cos((one[1] * Math.PI) / 180);
  const north = (other[1] - one[1]) * KM_PER_DEGREE;
  return Math.hypot(east, north);
}

export const area = (...corners: LngLat[]): GeoMultiPolygon => ({
  type: 'MultiPolygon',
  coordinates: [[[...corners, corners[0] as LngLat]]],
});

export function isInside(place: LngLat, shape?: GeoMultiPolygon | null): boolean {
  if (!shape) return false;
  return shape.coordinates.some(([outline = [], ...holes]) => {
    return isInsideRing(place, outline) && !holes.some((hole) => isInsideRing(place, hole));
  });
}

function isInsideRing([x, y]: LngLat, ring: LngLat[]): boolean {
  let inside = false;
  let previous = ring.at(-1);
  for (const corner of ring) {
    if (previous && corner[1] > y !== previous[1] > y) {
      const crossing = ((previous[0] - corner[0]) * (y - corner[1])) / (previous[1] - corner[1]) + corner[0];
      if (x < crossing) inside = !inside;
    }
    previous = corner;
  }
  return inside;
}

/** Repeatable chance: every start gives the same city the same vehicles. */
export function dice(seed: number) {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}

/** A spot at a kerb somewhere in town, denser towards the middle. */
export function kerb(random: () => number): LngLat {
  const angle = random() * 2 * Math.PI;
  const distance = 4.2 * random() ** 0.75;
  return at(distance * Math.cos(angle), distance * Math.sin(angle));
}
