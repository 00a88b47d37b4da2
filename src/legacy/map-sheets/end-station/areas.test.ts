/*
 * Checks how stations are gathered into towns and how durations are written.
 */
import type { Branch } from '#/foundation/records';
import { listEndAreas, writeMinutes } from './areas';

/**
 * The id doubles as both coordinates, which shows whose position a town received.
 */
const station = (id: number, city: string | null, state = 'OPERATIONAL') =>
  ({
    id,
    state,
    types: ['STATION_BASED'],
    contactInfo: { address: { city } },
    position: { type: 'Point', coordinates: [id, id] },
  }) as Branch;

// Station 1 is under maintenance, so Graz stands at station 2, and 4 adds nothing. No address has
// a street key, so the search by street stays empty.
test('towns are listed once, where their first open station stands', () => {
  const branches = [
    station(1, 'Graz', 'MAINTENANCE'),
    station(2, 'Graz'),
    station(3, 'Linz', 'HIBERNATION'),
    station(4, 'Graz'),
    station(5, null),
  ];
  expect(listEndAreas(branches, 'city')).toEqual([
    { name: 'Graz', coordinates: [2, 2] },
    { name: 'Linz', coordinates: [3, 3] },
    { name: '', coordinates: [5, 5] },
  ]);
  expect(listEndAreas(branches, 'street')).toEqual([]);
});

test.each([
  [0, "0:00'"],
  [0.5, "0:01'"],
  [7, "0:07'"],
  [76, "1:16'"],
  [120, "2:00'"],
])('%d minutes read %s', (duration, text) => {
  expect(writeMinutes(duration)).toBe(text);
});
