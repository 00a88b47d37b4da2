import type { GeoPoint, LngLat } from '#/foundation/records';

/** Degrees: what is shown around two stations at the same place. */
const MARGIN = 0.004;
const SAME_PLACE = 1e-7;

/** The coordinates as numbers; some backends write them as texts. */
export function parseLngLat(coordinates?: readonly unknown[] | null): LngLat | undefined {
  if (!coordinates || coordinates.length < 2) return undefined;
  const [longitude, latitude] = coordinates.map(Number) as LngLat;
  return Number.isNaN(longitude) || Number.isNaN(latitude) ? undefined : [longitude, latitude];
}

export function boundsForStationPair(one?: GeoPoint | null, other?: GeoPoint | null) {
  const a = parseLngLat(one?.coordinates);
  const b = parseLngLat(other?.coordinates);
  if (!a || !b) return undefined;
  const [west, east] = [Math.min(a[0], b[0]), Math.max(a[0], b[0])];
  const [south, north] = [Math.min(a[1], b[1]), Math.max(a[1], b[1])];
  const margin = Math.max(east - west, north - south) < SAME_PLACE ? MARGIN : 0;
  return {
    ne: [east + margin, north + margin] as LngLat,
    sw: [west - margin, south - margin] as LngLat,
  };
}
