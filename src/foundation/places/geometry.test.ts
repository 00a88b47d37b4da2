/*
 * Checks the map geometry with figures that can be worked out by hand.
 */
import type { Viewport } from '../records';
import {
  addBufferToViewPortSize,
  areRequestParamsEqual,
  destination,
  distance,
  doesContainViewport,
  formatKilometers,
  getGeoCoordinatesDistanceInKM,
  inside,
} from './geometry';

/**
 * The ring is left open; `inside` joins the last corner to the first.
 */
const horseshoe = [
  [0, 0],
  [6, 0],
  [6, 6],
  [4, 6],
  [4, 2],
  [2, 2],
  [2, 6],
  [0, 6],
];
// At height 5 the upright edges stand at 0, 2, 4 and 6. Three lie right of x = 1, an odd number,
// so the point is inside; two lie right of x = 3, so the notch is outside.
test.each([
  ['its arm', [1, 5], true],
  ['the notch', [3, 5], false],
  ['the outside', [7, 1], false],
])('a point in %s', (_, point, result) => {
  expect(inside(point, horseshoe)).toBe(result);
  // Repeating the first corner adds an edge without length, which is never crossed.
  expect(inside(point, [...horseshoe, horseshoe[0]])).toBe(result);
  expect(inside(point, [])).toBe(false);
});

test('Vienna to Graz in every unit', () => {
  const way = [48.2082, 16.3738, 47.0707, 15.4395] as const;
  // A precision of -1 allows five kilometres either way.
  expect(distance(...way, 'K')).toBeCloseTo(145, -1);
  expect(distance(...way)).toBeCloseTo(distance(...way, 'K') / 1.609344, 6);
  expect(distance(48, 16, 48, 16, 'K')).toBe(0);
  // This function takes both longitudes first, hence the shuffled indexes.
  expect(getGeoCoordinatesDistanceInKM(way[1], way[3], way[0], way[2])).toBeCloseTo(distance(...way, 'K'), 0);
});

// Five kilometres are about 0.045 degrees of latitude; eastward at 48 degrees that is divided by
// cos 48°, giving 0.0672.
test.each([
  ['north', 0, 16, 48.045],
  ['east', 90, 16.0672, 48],
  ['south', 180, 16, 47.955],
  ['west', -90, 15.9328, 48],
])('five kilometres to the %s', (_, bearing, east, north) => {
  const [longitude, latitude] = destination([16, 48], 5, bearing);
  expect(longitude).toBeCloseTo(east, 4);
  expect(latitude).toBeCloseTo(north, 4);
  expect(distance(48, 16, latitude, longitude, 'K')).toBeCloseTo(5, 6);
});

// Rounding to metres comes before the choice of unit, so 0.9996 km becomes 1000 and reads "1 km",
// not "1000 m".
test.each([
  [0.2, '200 m'],
  [0.9994, '999 m'],
  [0.9996, '1 km'],
  [1.25, '1.3 km'],
])('%s km reads "%s"', (km, text) => {
  expect(formatKilometers(km, 'en')).toBe(text);
});

const view = (west: number, south: number, east: number, north: number): Viewport => ({
  ne: [east, north],
  sw: [west, south],
});
// Doubled, the fetched area spans 16.2 to 16.6 and 48 to 48.4. A view of just that size passes,
// with the tolerance absorbing floating-point error.
test.each([
  ['the same', view(16.3, 48.1, 16.5, 48.3), true],
  ['one twice as wide', view(16.2, 48, 16.6, 48.4), true],
  ['one that is wider still', view(16.19, 48, 16.6, 48.4), false],
  ['one beside it', view(16.55, 48.1, 16.75, 48.3), false],
])('what was fetched covers %s', (_, viewport, result) => {
  const fetched = view(16.3, 48.1, 16.5, 48.3);
  expect(doesContainViewport(viewport, fetched)).toBe(result);
  // A reference of zeros stands for nothing fetched yet.
  expect(doesContainViewport(viewport, view(0, 0, 0, 0))).toBe(false);
});

test('stations are asked for beyond the edges', () => {
  // Half the width, 1, and half the height, 0.5, are added on each side.
  const bounds = addBufferToViewPortSize(view(16, 48, 18, 49));
  expect(bounds).toEqual({ latMax: 49.5, latMin: 47.5, lngMax: 19, lngMin: 15 });
});

test('a route is the same only within the tolerance', () => {
  const route = { startLat: 0, startLng: 0, endLat: 0, endLng: 0 };
  expect(areRequestParamsEqual(route, { ...route, endLng: 0.4 }, 0.5)).toBe(true);
  // A difference equal to the tolerance is already too much.
  expect(areRequestParamsEqual(route, { ...route, endLng: 0.5 }, 0.5)).toBe(false);
  expect(areRequestParamsEqual(route, null, 0.5)).toBe(false);
});
