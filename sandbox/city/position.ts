import type { LngLat } from '../../src/foundation/records';
import { EARTH_RADIUS, type Point } from './geometry';

/** The town hall lies in open water, far from any coast, so that nobody takes the island for a real place. */
const ORIGIN = { longitude: -24.62, latitude: 46.18 };
const METRES_PER_DEGREE = (EARTH_RADIUS * Math.PI) / 180;
const EASTWARD = METRES_PER_DEGREE * Math.cos((ORIGIN.latitude * Math.PI) / 180);

const round = (degrees: number) => Math.round(degrees * 1e6) / 1e6;

export const toLngLat = ([x, y]: Point): LngLat => [
  round(ORIGIN.longitude + x / EASTWARD),
  round(ORIGIN.latitude + y / METRES_PER_DEGREE),
];
export const toPoint = ([longitude, latitude]: LngLat): Point => [
  (longitude - ORIGIN.longitude) * EASTWARD,
  (latitude - ORIGIN.latitude) * METRES_PER_DEGREE,
];
