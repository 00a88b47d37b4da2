import type { GeoPoint } from '#/foundation/records';
import { isFartherThan } from './return-place';

const at = (longitude: number, latitude: number) =>
  ({ type: 'Point', coordinates: [longitude, latitude] }) as GeoPoint;

/** One degree of latitude is about 111 km. */
test.each([
  ['21 km away', at(16.37, 48.39), 20_000, true],
  ['19 km away', at(16.37, 48.371), 20_000, false],
  ['without a limit', at(16.37, 49), undefined, false],
  ['nowhere', undefined, 20_000, false],
])('a vehicle %s of its station', (_, vehicle, metres, isTooFar) => {
  expect(isFartherThan(metres, vehicle, at(16.37, 48.2))).toBe(isTooFar);
});
