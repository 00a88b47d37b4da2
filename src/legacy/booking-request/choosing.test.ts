/*
 * Checks the rules for choosing days and times: how taps form a period, how days are marked and
 * which times are offered and shown first. The clock is fixed before each test and reset
 * afterwards, so the results don't depend on when the tests run.
 */
import { resetClock, setClock } from '#/foundation/dates/clock';
import {
  type ChosenDays,
  chooseDay,
  closestTime,
  firstTimes,
  markDay,
  monthsBetween,
  timesOn,
} from './choosing';

const VIENNA = 'Europe/Vienna';
const TODAY = '2024-06-20';
const LATER = '2024-06-24';
/**
 * Vienna is two hours ahead of UTC on this June day, so 10:07 there is 08:07 UTC.
 */
const atVienna = (clock: string) => setClock(() => Date.parse(`${TODAY}T${clock}:00+02:00`));
beforeEach(() => atVienna('10:07'));
afterEach(resetClock);

/**
 * Turns minutes since midnight into a readable time, 615 into 10:15, and a missing time into an
 * empty text.
 */
const clockOf = (minutes?: number) =>
  minutes === undefined ? '' : new Date(minutes * 60_000).toISOString().slice(11, 16);

// With a range of 14 days from 20 June, 4 July is the last possible end, and 5 July begins a new
// period.
test.each<[string, ChosenDays, string, ChosenDays]>([
  ['the first tap begins', {}, LATER, { startDay: LATER }],
  ['the same day again is a trip of one day', { startDay: LATER }, LATER, { startDay: LATER, endDay: LATER }],
  ['an earlier day begins anew', { startDay: LATER }, TODAY, { startDay: TODAY }],
  ['the longest trip', { startDay: TODAY }, '2024-07-04', { startDay: TODAY, endDay: '2024-07-04' }],
  ['a day too far away begins anew', { startDay: TODAY }, '2024-07-05', { startDay: '2024-07-05' }],
  ['a third tap begins anew', { startDay: TODAY, endDay: LATER }, LATER, { startDay: LATER }],
])('%s', (_, days, tapped, chosen) => expect(chooseDay(days, tapped, 14)).toEqual(chosen));

// The period crosses the end of a month, where comparing day numbers alone would fail.
test('the days between are marked, and the ends as such', () => {
  const days = { startDay: '2024-06-30', endDay: '2024-07-02' };
  const marks = ['2024-06-29', '2024-06-30', '2024-07-01', '2024-07-02', '2024-07-03'].map((day) =>
    markDay(day, days),
  );
  const between = { startingDay: false, endingDay: false };
  expect(marks).toEqual([
    undefined,
    { ...between, startingDay: true },
    between,
    { ...between, endingDay: true },
    undefined,
  ]);
  expect(markDay(TODAY, { startDay: TODAY })).toEqual({ startingDay: true, endingDay: false });
  expect([monthsBetween(TODAY, '2024-06-30'), monthsBetween('2024-12-20', '2025-01-03')]).toEqual([0, 1]);
});

// Wished times widen to full quarters: 08:10 goes down to 08:00, 18:20 up to 18:30. At 23:40 the
// return would be 24:00, which isn't offered, so the last slot, 23:45, stands in. At 23:50 no slot
// is left and both are empty.
test.each([
  ['a later day', '10:07', LATER, {}, '08:00', '09:00'],
  ['an early pick-up', '10:07', LATER, { preselectedStartingTime: '7:30' }, '07:30', '08:30'],
  [
    'both times wished',
    '10:07',
    LATER,
    { preselectedStartingTime: '08:10', preselectedEndingTime: '18:20' },
    '08:00',
    '18:30',
  ],
  ['nonsense wished', '10:07', LATER, { preselectedStartingTime: '25:00' }, '08:00', '09:00'],
  ['today', '10:07', TODAY, {}, '10:15', '10:30'],
  ['today at a full quarter', '10:15', TODAY, {}, '10:15', '10:30'],
  ['today, late', '23:40', TODAY, {}, '23:45', '23:45'],
  ['today, too late', '23:50', TODAY, {}, '', ''],
])('the wheels begin with: %s', (_, time, startDay, wishes, from, to) => {
  atVienna(time);
  const first = firstTimes(startDay, VIENNA, wishes);
  const { pickUps, returns } = timesOn({ startDay, endDay: startDay }, VIENNA, VIENNA);
  expect([closestTime(pickUps, first.from), closestTime(returns, first.to)].map(clockOf)).toEqual([from, to]);
});

// At 10:07 in Vienna it is 09:07 in London, so returns there start at 09:15. A later day offers
// all 96 quarters of its 24 hours.
test('what is over by the clock of its own station is not offered', () => {
  const days = { startDay: TODAY, endDay: TODAY };
  const { pickUps, returns } = timesOn(days, VIENNA, 'Europe/London');
  expect([pickUps[0], returns[0]].map(clockOf)).toEqual(['10:15', '09:15']);
  expect(timesOn({ startDay: LATER, endDay: LATER }, VIENNA, VIENNA).pickUps).toHaveLength(96);
});
