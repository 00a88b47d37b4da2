/*
 * Checks the opening hours against a fixed clock, mostly with Vienna as the station's zone.
 * Compact day strings go through `entries` and `week` to become the same day map that the
 * functions read, and `on` sets the moment at which they are asked. The clock is shared by all
 * tests, so it has to be set before a call and is reset after each test.
 */
import { resetClock, setClock } from '#/foundation/dates/clock';
import {
  checkIsAlwaysOpen,
  checkIsOpenNow,
  getDayHoursLines,
  getNextOpening,
  getTodayIndex,
  getTodaysWorkingHoursLines,
  mapTimeEntriesToDaysInfo,
  type OpeningTimeEntry,
} from './opening-hours';

const VIENNA = 'Europe/Vienna';

/** "MONDAY 08:00-12:00 14:00-18:00"; a shift may lack one of its ends. */
const entries = (...days: string[]): OpeningTimeEntry[] =>
  days.flatMap((line) => {
    const [day = '', ...shifts] = line.split(' ');
    // The position in the line becomes the slot number: "MONDAY 08:00-12:00 14:00-18:00" gives
    // slots 0 and 1 with two entries each.
    return shifts.flatMap((shift, slotNumber) => {
      // "08:00-" splits into "08:00" and an empty text, so only the OPEN entry is made.
      const [open, close] = shift.split('-');
      return [
        ...(open ? [{ day, time: `${open}:00`, state: 'OPEN', slotNumber }] : []),
        ...(close ? [{ day, time: `${close}:00`, state: 'CLOSE', slotNumber }] : []),
      ];
    });
  });
const week = (...days: string[]) => mapTimeEntriesToDaysInfo(entries(...days));
const MONDAY_TO_FRIDAY = ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY'].map(
  (day) => `${day} 09:00-17:00`,
);

/**
 * Sets the clock to a time in the first week of July 2024, which begins with a Monday; Vienna is two hours ahead.
 */
const on = (day: number, time: string) =>
  setClock(() => Date.parse(`2024-07-0${day}T${time.padEnd(12, ':00.000'.slice(time.length - 5))}+02:00`));
afterEach(resetClock);

// Each row holds a name, the week, the day of July, the Vienna time, and the expected state and
// lines. A short time such as "12:30" is filled up to "12:30:00.000". At 03:00 on Tuesday a Monday
// night shift is still running, though Tuesday's own line says closed.
test.each([
  ['a shift', ['MONDAY 08:00-18:00'], 1, '08:00:00.000', true, ['08:00 - 18:00']],
  ['its last moment', ['MONDAY 08:00-18:00'], 1, '18:00:00.000', true, ['08:00 - 18:00']],
  ['just after it', ['MONDAY 08:00-18:00'], 1, '18:00:00.001', false, ['08:00 - 18:00']],
  ['a break', ['MONDAY 08:00-12:00 13:00-18:00'], 1, '12:30', false, ['08:00 - 12:00', '13:00 - 18:00']],
  ['an evening', ['MONDAY 22:00-06:00'], 1, '23:30', true, ['22:00 - 06:00']],
  ['the night before it', ['MONDAY 22:00-06:00'], 1, '03:00', false, ['22:00 - 06:00']],
  ['the night after it', ['MONDAY 22:00-06:00'], 2, '03:00', true, ['Closed']],
  ['Monday after a Sunday night', ['SUNDAY 22:00-06:00'], 1, '03:00', true, ['Closed']],
  ['a day with half a shift', ['MONDAY 08:00-'], 1, '10:00', false, ['Closed']],
  ['a Sunday in a working week', MONDAY_TO_FRIDAY, 7, '12:00', false, ['Closed']],
  ['a place without hours', [], 7, '12:00', true, ['Always open']],
])('%s', (_, days, day, time, isOpen, lines) => {
  on(day, time);
  expect(checkIsOpenNow(week(...days), VIENNA)).toBe(isOpen);
  expect(getTodaysWorkingHoursLines(week(...days), VIENNA)).toEqual(lines);
});

// Day 6 is a Saturday, so the third row looks two days ahead and must pick 07:00 although 09:00 is
// listed first.
test.each([
  ['later today', ['MONDAY 08:00-12:00 14:00-18:00'], 1, '10:00', { time: '14:00' }],
  ['not at this minute', ['MONDAY 08:00-12:00 14:00-18:00'], 1, '14:00', null],
  ['over the weekend', ['MONDAY 09:00-10:00 07:00-08:00'], 6, '12:00', { day: 'MONDAY', time: '07:00' }],
  ['never a whole week ahead', ['MONDAY 08:00-09:00'], 1, '10:00', null],
])('the next opening is %s', (_, days, day, time, expected) => {
  on(day, time);
  expect(getNextOpening(week(...days), VIENNA)).toEqual(expected);
});

test('an opening without a time is a whole day, and only such ones are always open', () => {
  // Without a slot number the entry lands in slot 0, with midnight at both ends.
  const wholeMonday = [{ day: 'MONDAY', state: 'OPEN' }];
  const info = mapTimeEntriesToDaysInfo(wholeMonday);
  on(1, '23:59');
  expect(checkIsOpenNow(info, VIENNA)).toBe(true);
  expect(getDayHoursLines(info?.MONDAY, { alwaysOpen: 'All day', closed: '' })).toEqual(['All day']);
  expect(checkIsAlwaysOpen(wholeMonday)).toBe(true);
  expect(checkIsAlwaysOpen(entries('MONDAY 08:00-18:00'))).toBe(false);
});

test('gaps between slot numbers and the order of the ends don’t matter', () => {
  const [open, close] = entries('MONDAY 13:00-18:00') as [OpeningTimeEntry, OpeningTimeEntry];
  // Slots 0 and 2 are filled and 1 stays empty, the closing comes before its opening, and the
  // later slot is listed first.
  const info = mapTimeEntriesToDaysInfo([
    { ...close, slotNumber: 2 },
    { ...open, slotNumber: 2 },
    ...entries('MONDAY 08:00-12:00'),
  ]);
  expect(getDayHoursLines(info?.MONDAY)).toEqual(['08:00 - 12:00', '13:00 - 18:00']);
  expect([mapTimeEntriesToDaysInfo(null), getNextOpening(null)]).toEqual([null, null]);
});

test('today is the station’s day', () => {
  // 22:30 UTC is 18:30 on Monday in New York but already 00:30 on Tuesday in Vienna.
  setClock(() => Date.parse('2024-07-01T22:30:00Z'));
  expect([getTodayIndex('America/New_York'), getTodayIndex(VIENNA)]).toEqual([0, 1]);
});
