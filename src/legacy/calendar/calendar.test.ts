import { resetClock, setClock } from '#/foundation/dates/clock';
import type { Branch } from '#/foundation/records';
import {
  buildMarkedDates,
  convertAvailabilityDatesListToMap,
  type DayMap,
  findMaxPossibleEndDay,
  getMaxMonthRangeFromDays,
  markOutOfBoundsDisabledDates,
  resolveUniformStationZone,
} from './days';
import { buildHeaderTimeDateString, createDate, filterTimeSlots, generateTimeSlots } from './time-slots';

const VIENNA = 'Europe/Vienna';
// 9:05 in Vienna.
beforeEach(() => setClock(() => Date.parse('2024-06-20T07:05:00Z')));
afterEach(resetClock);

const window = (startTime: string, endTime: string) => ({ startTime, endTime });
const span = (slots: string[]) => (slots.length ? `${slots[0]}-${slots.at(-1)}` : 'none');
const off = (marks: DayMap) => Object.keys(marks).filter((day) => marks[day]?.disableDay);

test.each([
  ['a pick-up leaves room for one gap', false, false, true, '08:00-17:00'],
  ['a return may use the whole window', false, false, false, '08:00-18:00'],
  ['a pick-up of a booking within the day', true, false, true, '08:00-17:00'],
  ['a return one gap after the pick-up', true, false, false, '09:00-18:00'],
  ['a pick-up today', false, true, true, '10:00-17:00'],
])('%s', (_, isSameDay, isToday, isPickup, expected) => {
  const windows = [window('08:00', '18:00')];
  const slots = generateTimeSlots(45, isToday ? '9:5' : '00:00', windows, isSameDay, isToday, isPickup);
  expect(span(slots)).toBe(expected);
});

test('a day that only takes a vehicle back at midnight', () => {
  const windows = [window('00:00', '00:00')];
  expect(generateTimeSlots(60, '00:00', windows, false, false, false)).toEqual(['00:00']);
  expect(generateTimeSlots(60, '00:00', windows, false, false, true)).toEqual([]);
  expect(span(generateTimeSlots(15, '00:00', undefined, false, false, true))).toBe('00:00-23:45');
});

test('an extension ends between the old end and the next booking', () => {
  const prolongation = {
    minProlongationDate: '2024-06-22T10:30:00Z',
    maxProlongationDate: '2024-06-25T16:00:00Z',
  };
  const all = generateTimeSlots(30, '00:00', undefined, false, false, false);
  const on = (day: string) => span(filterTimeSlots(all, day, prolongation, VIENNA));
  expect(['2024-06-22', '2024-06-23', '2024-06-25'].map(on)).toEqual([
    '12:30-23:30',
    '00:00-23:30',
    '00:00-18:00',
  ]);
});

test('the past and what lies too far ahead is crossed out', () => {
  const days = off(markOutOfBoundsDisabledDates(14, null, VIENNA));
  expect([days[0], days[18], days[19], days.at(-1)]).toEqual([
    '2024-06-01',
    '2024-06-19',
    '2024-07-04',
    '2024-07-31',
  ]);
  expect(off(markOutOfBoundsDisabledDates(14, '2024-06-25T16:00:00Z', VIENNA))[19]).toBe('2024-06-26');
});

test('the first taken day after the pick-up opens for a return at midnight', () => {
  const entry = (date: string, availableState: 'AVAILABLE' | 'UNAVAILABLE') => ({
    date,
    availableState,
    availableSlots: [],
  });
  const state = {
    availabilityDates: convertAvailabilityDatesListToMap([
      entry('2024-06-21', 'AVAILABLE'),
      entry('2024-06-22', 'AVAILABLE'),
      entry('2024-06-23', 'UNAVAILABLE'),
    ]),
    disabledDates: markOutOfBoundsDisabledDates(14, null, VIENNA),
    markedDates: {},
    startingDay: '2024-06-21',
    timeZoneId: VIENNA,
  };
  const maxPossibleEndDay = findMaxPossibleEndDay({ ...state, markedDates: buildMarkedDates(state) });
  expect(maxPossibleEndDay).toMatchObject({ date: '2024-06-23', disableDay: false });
  const marks = buildMarkedDates({ ...state, maxPossibleEndDay });
  expect(marks['2024-06-23']).toMatchObject({
    disableDay: false,
    availableSlots: [window('00:00', '00:00')],
  });
  expect(marks['2024-06-20']).toMatchObject({ currentDay: true, disableDay: true });
});

test('the months are those of the station, where the old one may not be over yet', () => {
  setClock(() => Date.parse('2024-05-01T02:00:00Z'));
  expect(getMaxMonthRangeFromDays(30, 'America/New_York')).toBe(1);
});

test('stations share a zone where their clocks always agree', () => {
  const branches = (...zones: (string | undefined)[]) =>
    zones.map((timeZoneId) => ({ state: 'OPERATIONAL', types: ['STATION_BASED'], timeZoneId }) as Branch);
  expect(resolveUniformStationZone(branches(VIENNA, 'Europe/Berlin'))).toBe(VIENNA);
  expect(resolveUniformStationZone(branches('Europe/London', VIENNA))).toBeUndefined();
  expect(resolveUniformStationZone(branches(VIENNA, undefined))).toBeUndefined();
  expect(resolveUniformStationZone([])).toBeUndefined();
});

test('times are written with the clock of their station', () => {
  const start = createDate('2024-06-05', '09:00', VIENNA);
  expect(start).toBe('2024-06-05T09:00:00+02:00');
  expect(buildHeaderTimeDateString(start, createDate('2024-06-06', null, VIENNA), VIENNA)).toBe(
    'Jun 5, 9:00 - Jun 6, 0:00',
  );
});
