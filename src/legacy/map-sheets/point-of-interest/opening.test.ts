/*
 * Checks the opening status of a place against a fixed clock, from ordinary shifts to nights that
 * run past midnight and days without a closing time. Each case sets the time, passes its entries
 * and compares the status, the lines and the closing time, joined into one string.
 */
import type { OpeningTimeEntry } from '#/bookings/opening-hours';
import { getPoiOpeningStatus } from './opening';

const on = (day: string, from: string, to: string, slotNumber = 0): OpeningTimeEntry[] => [
  { day, time: from, state: 'OPEN', slotNumber },
  { day, time: to, state: 'CLOSE', slotNumber },
];
const twice = [...on('MONDAY', '08:00:00', '12:00:00'), ...on('MONDAY', '14:00:00', '18:00:00', 1)];
/**
 * By the clock it closes before it opens, so it ends on the next day. On Saturday at 01:30 the
 * minute counts as 90 + 1440 = 1530, which lies between Friday's 1320 and 1560.
 */
const night = (day: string) => on(day, '22:00:00', '02:00:00');
/**
 * The afternoon is listed before the morning, so the expected 07:30 can't come from the order of
 * the entries.
 */
const tuesday = [...on('TUESDAY', '13:00:00', '17:00:00'), ...on('TUESDAY', '07:30:00', '11:00:00', 1)];

// 4 May 2026 is a Monday.
test.each([
  ['between its hours', '2026-05-04T12:00', twice, 'Closed|Opens 14:00'],
  ['as it opens', '2026-05-04T08:00', twice, 'Open now|08:00 - 12:00|14:00 - 18:00|until 12:00'],
  ['with the earliest shift of the next day', '2026-05-04T20:00', tuesday, 'Closed|Opens Tuesday 07:30'],
  ['after its only hours', '2026-05-04T19:00', twice, 'Closed'],
  ['past midnight', '2026-05-09T01:30', night('FRIDAY'), 'Open now|22:00 - 02:00|until 02:00'],
  ['past midnight from Sunday', '2026-05-04T01:00', night('SUNDAY'), 'Open now|22:00 - 02:00|until 02:00'],
  ['as the night ends', '2026-05-09T02:00', night('FRIDAY'), 'Closed|Opens Friday 22:00'],
  [
    'all of this day',
    '2026-05-04T15:00',
    [{ day: 'MONDAY', state: 'OPEN' }, ...tuesday],
    'Open now|Always open',
  ],
  ['without an end', '2026-05-04T15:00', [{ day: 'MONDAY', state: 'OPEN', time: '08:00:00' }], 'Closed'],
  ['always', '2026-05-04T15:00', [{ day: 'MONDAY', state: 'OPEN' }], undefined],
])('a place is open by its hours: %s', (_, now, entries, expected) => {
  // A date and time without a zone is read as local time, so the cases hold wherever the tests
  // run.
  jest.useFakeTimers({ now: new Date(now) });
  const opening = getPoiOpeningStatus(entries);
  const texts = opening && [
    opening.status,
    ...opening.lines,
    ...(opening.closesAt ? [`until ${opening.closesAt}`] : []),
  ];
  expect(texts?.join('|')).toBe(expected);
});
