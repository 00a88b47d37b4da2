/*
 * Runs parsed answers through `withoutNulls` and compares the results: null members and items
 * vanish, while falsy values such as 0 and empty text stay.
 */
import { withoutNulls } from './without-nulls';

const point = (...coordinates: unknown[]) => ({ type: 'Point', coordinates });

// In the polygon, `[3, null]` shrinks to `[3]`, a place missing a number, so the whole corner
// goes; the ring keeps its other corners.
test.each([
  ['a member', { id: 1, name: null, phone: '' }, { id: 1, phone: '' }],
  [
    'an item of a list, at any depth',
    { parts: [null, { tags: ['a', null, 'b'] }] },
    { parts: [{ tags: ['a', 'b'] }] },
  ],
  ['a number of a list', { branchIds: [1, null, 0] }, { branchIds: [1, 0] }],
  ['a whole place', { position: point(16.4, 48.2) }, { position: point(16.4, 48.2) }],
  ['half a place', { id: 1, position: point(16.4, null) }, { id: 1 }],
  ['a place without numbers', { id: 1, position: { type: 'Point', coordinates: null } }, { id: 1 }],
  [
    'a corner of an area',
    { type: 'Polygon', coordinates: [[[1, 2], [3, null], [4, 5], null]] },
    {
      type: 'Polygon',
      coordinates: [
        [
          [1, 2],
          [4, 5],
        ],
      ],
    },
  ],
  ['an answer without a body', null, null],
  ['a bare address', 'https://pay.example', 'https://pay.example'],
])('null means that there is nothing: %s', (_, answer, expected) => {
  // `toEqual` treats undefined members as absent, which matters because a null member keeps its
  // name with the value undefined.
  expect(withoutNulls<unknown>(answer)).toEqual(expected);
});
