/*
 * Runs `resetToInitial` over a table of stored and initial forms, and checks both its result and
 * that the stored form stays as it was. Each row gives a title, the stored form, the initial one
 * and the expected result.
 */
import { resetToInitial } from './reset-to-initial';

test.each([
  [
    'a volatile name at any depth, and a member that the stored form lacks',
    { a: { inProgress: true, x: 1 } },
    { a: { inProgress: false, x: 0 }, b: 2 },
    { a: { inProgress: false, x: 1 }, b: 2 },
  ],
  [
    'a dotted name, elsewhere kept',
    { one: { request: { error: 'x' } }, error: 'kept' },
    { one: { request: { error: '' } }, error: '' },
    { one: { request: { error: '' } }, error: 'kept' },
  ],
  ['a stored list, also when emptied by the rider', { cards: [] }, { cards: ['CREDIT_CARD'] }, { cards: [] }],
  ['a shorter list', { cards: ['PAYPAL'] }, { cards: ['A', 'B'] }, { cards: ['PAYPAL'] }],
  ['a member that only the stored form has', { old: { x: 1 } }, {}, { old: { x: 1 } }],
  [
    'nothing of another kind, as an older version may have left it',
    { a: null, b: {}, c: [1], d: null },
    { a: { x: 1 }, b: [2], c: { y: 3 }, d: 4 },
    { a: { x: 1 }, b: [2], c: { y: 3 }, d: null },
  ],
  [
    'no null in a list, unless the list begins with it',
    { rides: [null, { id: 1 }], place: [null, null] },
    { rides: [], place: [null, null] },
    { rides: [{ id: 1 }], place: [null, null] },
  ],
  ['nothing stored', undefined, { a: 1 }, { a: 1 }],
])('restores %s', (_, stored, initial, expected) => {
  const before = JSON.stringify(stored);
  // 'inProgress' matches at every depth, while 'request.error' needs both names in its path:
  // `one.request.error` begins anew and the top `error` stays.
  expect(resetToInitial<object>(stored, initial, ['inProgress', 'request.error'])).toEqual(expected);
  // This holds for the row with nothing stored too, as undefined stringifies to undefined.
  expect(JSON.stringify(stored)).toBe(before);
});
