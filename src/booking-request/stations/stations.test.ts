/*
 * Checks the pure helpers behind the station screens: grouping of opening hours, ordering and
 * searching, and the map bounds. No component is rendered.
 */
import type { GeoPoint } from '#/foundation/records';
import { buildOpeningHoursRows, isAlwaysOpen } from './opening-hours-rows';
import { boundsForStationPair } from './station-bounds';
import { orderStations, searchStations } from './station-order';

const WEEK = ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY'];
/**
 * One shift is a pair of entries, opening and closing, tied together by the slot number.
 */
const shift = (day: string, from: string, to: string, slotNumber = 0) => [
  { day, time: from, state: 'OPEN', slotNumber },
  { day, time: to, state: 'CLOSE', slotNumber },
];

test('the same hours from Monday to Friday are one row', () => {
  const entries = [
    ...WEEK.flatMap((day) => shift(day, '08:00:00', '18:00:00')),
    { day: 'SATURDAY', state: 'OPEN' },
  ];
  expect(buildOpeningHoursRows(entries)).toEqual([
    { days: ['MONDAY', 'FRIDAY'], lines: ['08:00 - 18:00'] },
    { days: ['SATURDAY'], lines: ['Always open'] },
    { days: ['SUNDAY'], lines: ['Closed'] },
  ]);
  // A second Friday shift breaks the equality of the working week, so all seven days get their own
  // row and Friday is at index 4.
  const rows = buildOpeningHoursRows([...entries, ...shift('FRIDAY', '19:00:00', '21:00:00', 1)]);
  expect(rows).toHaveLength(7);
  expect(rows[4]?.lines).toEqual(['08:00 - 18:00', '19:00 - 21:00']);
});

test('a station without hours is always open', () => {
  expect([undefined, [], [{ day: 'MONDAY', state: 'OPEN' }]].map(isAlwaysOpen)).toEqual([true, true, true]);
  expect(isAlwaysOpen(shift('MONDAY', '08:00', '18:00'))).toBe(false);
});

test('the pick-up station comes first, the others by name', () => {
  const stations = ['Zoo', 'élan', 'Elan', 'Dock', undefined].map((name, id) => ({ id, name }));
  const ids = (found: { id: number }[]) => found.map(({ id }) => id);
  // Id 0 leads as the pick-up station although 'Zoo' sorts last. The nameless station counts as an
  // empty text and precedes 'Dock', while 'élan' and 'Elan' tie and stay in input order.
  expect(ids(orderStations(stations, 0))).toEqual([0, 4, 3, 1, 2]);
  expect(ids(searchStations(stations, ' ELAN '))).toEqual([2]);
  expect(searchStations(stations, '  ')).toHaveLength(5);
});

const point = (...coordinates: unknown[]) => ({ type: 'Point', coordinates }) as GeoPoint;
// Covers coordinates written as texts, the margin of 0.004 degrees for coinciding points, and
// unreadable or missing positions, which give no bounds.
test.each([
  ['two places', point(16, 48), point('15', '49'), { ne: [16, 49], sw: [15, 48] }],
  ['one place', point(16, 48), point(16, 48), { ne: [16.004, 48.004], sw: [15.996, 47.996] }],
  ['no second place', point(16, 48), undefined, undefined],
  ['no place at all', point('x', 48), point(16, 48), undefined],
])('the map shows both stations: %s', (_, one, other, bounds) => {
  expect(boundsForStationPair(one, other)).toEqual(bounds);
});
