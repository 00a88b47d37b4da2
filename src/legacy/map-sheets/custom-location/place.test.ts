/*
 * Checks which obstacle is reported for places inside, outside and in a hole of the business area,
 * in a prohibited area, and for no place.
 */
import type { Branch } from '#/foundation/records';
import { findObstacle } from './place';

const square = (from: number, to: number) => [
  [from, from],
  [to, from],
  [to, to],
  [from, to],
];
/**
 * The prohibited square lies within the other branch's business area, so [1.5, 1.5] passes the
 * first check and fails the second.
 */
const branches = [
  { id: 1 },
  { id: 2, businessArea: { type: 'MultiPolygon', coordinates: [[square(0, 10), square(4, 6)]] } },
  { id: 3, mapOverlayProhibited: { type: 'MultiPolygon', coordinates: [[square(1, 2)]] } },
] as unknown as Branch[];

test.each([
  ['in the area', [3, 3], undefined],
  ['outside', [11, 3], 'insideBusinessArea'],
  ['in a hole', [5, 5], 'insideBusinessArea'],
  ['where another branch forbids it', [1.5, 1.5], 'insideProhibitedArea'],
  ['nowhere yet', null, 'insideBusinessArea'],
])('a vehicle can be brought to a place: %s', (_, place, obstacle) => {
  expect(findObstacle(place as [number, number] | null, branches)).toBe(obstacle);
});
