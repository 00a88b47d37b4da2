import type { GeoPoint, LngLat, Viewport } from '../records';

const KM_PER_MILE = 1.609344;
/** The size of the globe for all distances: how far a degree of a great circle leads. */
const MILES_PER_DEGREE = 69.09;
const toRadians = (degrees: number) => (degrees * Math.PI) / 180;
const toDegrees = (radians: number) => (radians * 180) / Math.PI;

export const milesToKm = (miles: number) => miles * KM_PER_MILE;

/** Whether the point lies in the ring, by counting the edges that stand to its right. */
export function inside([x, y]: number[], ring: number[][]): boolean {
  let isInside = false;
  for (const [index, [xi, yi]] of ring.entries()) {
    const [xj, yj] = ring.at(index - 1) as number[];
    if (yi > y !== yj > y && x < ((xj - xi) * (y - yi)) / (yj - yi) + xi) isInside = !isInside;
  }
  return isInside;
}

/** Great-circle distance: "K" for kilometres, "N" for nautical miles, else miles. */
export function distance(lat1: number, lon1: number, lat2: number, lon2: number, unit?: string): number {
  if (lat1 === lat2 && lon1 === lon2) return 0;
  const [a, b, angle] = [lat1, lat2, lon1 - lon2].map(toRadians);
  const cosine = Math.min(1, Math.sin(a) * Math.sin(b) + Math.cos(a) * Math.cos(b) * Math.cos(angle));
  const miles = toDegrees(Math.acos(cosine)) * MILES_PER_DEGREE;
  if (unit === 'K') return milesToKm(miles);
  return unit === 'N' ? miles * 0.8684 : miles;
}

/**
 * The same in kilometres, and exact down to centimetres, for vehicles that stand side by side. Mind the order: both
 * longitudes come first.
 * @public
 */
export function getGeoCoordinatesDistanceInKM(lon1: number, lon2: number, lat1: number, lat2: number) {
  const [from, to, east] = [lat1, lat2, lon2 - lon1].map(toRadians);
  const chord = Math.sin((to - from) / 2) ** 2 + Math.sin(east / 2) ** 2 * Math.cos(from) * Math.cos(to);
  return 6371 * 2 * Math.atan2(Math.sqrt(chord), Math.sqrt(1 - chord));
}

/** The reverse of `distance`: where somebody comes who goes straight on. The bearing is in degrees, 90 for east. */
export function destination([longitude, latitude]: LngLat, km: number, bearing: number): LngLat {
  const [from, course, angle] = [latitude, bearing, km / milesToKm(MILES_PER_DEGREE)].map(toRadians);
  const to = Math.asin(
    Math.sin(from) * Math.cos(angle) + Math.cos(from) * Math.sin(angle) * Math.cos(course),
  );
  const turn = Math.atan2(
    Math.sin(course) * Math.sin(angle) * Math.cos(from),
    Math.cos(angle) - Math.sin(from) * Math.sin(to),
  );
  return [longitude + toDegrees(turn), toDegrees(to)];
}

/** Distances have Western digits in Arabic too, as the prices and times beside them. */
export const WESTERN_DIGITS = { numberingSystem: 'latn' };

/** Writes a distance, such as "200 m" or "1.3 km". */
export function formatKilometers(km: number, locale: string) {
  const write = (value: number, maximumFractionDigits: number) =>
    new Intl.NumberFormat(locale, { maximumFractionDigits, ...WESTERN_DIGITS }).format(value);
  const metres = Math.round(km * 1000);
  return metres < 1000 ? `${write(metres, 0)} m` : `${write(km, 1)} km`;
}

/** Whether the first circle holds the second; radii in kilometres. */
export const getCircleContainsOtherCircle = (
  lat1: number,
  lon1: number,
  lat2: number,
  lon2: number,
  r1: number,
  r2: number,
) => r1 >= distance(lat1, lon1, lat2, lon2, 'K') + r2;

/** A viewport twice as wide and high, about the same centre. */
function double({ ne, sw }: Viewport): Viewport {
  const move = (corner: LngLat, other: LngLat) =>
    corner.map((value, axis) => value + (value - other[axis]) / 2) as LngLat;
  return { ne: move(ne, sw), sw: move(sw, ne) };
}

/** The bounds in which stations are asked for. */
export function addBufferToViewPortSize(viewport: Viewport) {
  const { ne, sw } = double(viewport);
  return { latMax: ne[1], latMin: sw[1], lngMax: ne[0], lngMin: sw[0] };
}

/** Corners whose degrees differ by less count as equal; it is about a centimetre. */
const TOLERANCE = 1e-7;

/** Whether what was fetched for the reference area, twice its size, still covers the viewport. */
export function doesContainViewport(viewport: Viewport, reference: Viewport): boolean {
  const isUnset = ([x, y]: LngLat) => x + y === 0;
  if (isUnset(reference.ne) && isUnset(reference.sw)) return false;
  const { ne, sw } = double(reference);
  return [0, 1].every(
    (axis) => viewport.ne[axis] <= ne[axis] + TOLERANCE && viewport.sw[axis] >= sw[axis] - TOLERANCE,
  );
}

interface RouteEnds {
  startLat: number;
  startLng: number;
  endLat: number;
  endLng: number;
}

/** Whether the route that is there already will do for the new ends; the tolerance is in degrees. */
export const areRequestParamsEqual = (
  a: RouteEnds | null | undefined,
  b: RouteEnds | null | undefined,
  tolerance: number,
) =>
  Boolean(a && b) &&
  (['startLat', 'startLng', 'endLat', 'endLng'] as const).every(
    (end) => Math.abs((a as RouteEnds)[end] - (b as RouteEnds)[end]) < tolerance,
  );

interface MapCamera {
  fitBounds(northEast: LngLat, southWest: LngLat, padding: number, duration: number): void;
}

/** Shows the surroundings of a point, some three kilometres each way. */
export function cameraZoom({ geometry }: { geometry: GeoPoint }, camera?: MapCamera | null) {
  const [longitude, latitude] = geometry.coordinates;
  camera?.fitBounds([longitude + 0.03, latitude + 0.03], [longitude - 0.03, latitude - 0.03], 0, 1000);
}
