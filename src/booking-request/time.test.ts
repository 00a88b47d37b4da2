import * as time from './station-time';
import * as slots from './time-slots';

const VIENNA = 'Europe/Vienna';
const HOUR = 3_600_000;

test.each([
  ['an ordinary day', '2025-03-03', 870, VIENNA, '2025-03-03T13:30:00.000Z'],
  ['a phone far away', '2025-03-03', 870, 'America/New_York', '2025-03-03T19:30:00.000Z'],
  ['behind the hour that spring skips', '2025-03-30', 240, VIENNA, '2025-03-30T02:00:00.000Z'],
  ['behind the hour that autumn repeats', '2025-10-26', 240, VIENNA, '2025-10-26T03:00:00.000Z'],
  ['the end of a year', '2025-12-31', 1440, VIENNA, '2025-12-31T23:00:00.000Z'],
])('%s at a station', (_, day, minutes, zone, instant) => {
  expect(time.stationTimeToInstant(day, minutes, zone).toISOString()).toBe(instant);
  const expected = minutes === 1440 ? { dayISO: '2026-01-01', minutes: 0 } : { dayISO: day, minutes };
  expect(time.instantToStationTime(instant, zone)).toEqual(expected);
});

test.each([null, '', 'Nowhere/Else'])('in the zone %j it is as late as on the phone', (zone) => {
  const noon = time.stationTimeToInstant('2025-07-01', 720, zone);
  expect([noon.getHours(), noon.getMinutes(), noon.getDate()]).toEqual([12, 0, 1]);
  expect(time.instantToStationTime(noon, zone)).toEqual({ dayISO: '2025-07-01', minutes: 720 });
});

test.each([
  ['2025-03-30', 23],
  ['2025-10-26', 25],
  ['2025-06-01', 24],
])('%s has %d hours at the station', (day, hours) => {
  const [start, end] = [day, time.addDaysToDayISO(day, 1)].map((one) =>
    time.stationTimeToInstant(one, 0, VIENNA).getTime(),
  ) as [number, number];
  expect((end - start) / HOUR).toBe(hours);
});

test('months end with the last instant before the next', () => {
  expect(time.monthWindowInZone('2025-12', VIENNA)).toEqual({
    startTime: new Date('2025-11-30T23:00:00.000Z'),
    endTime: new Date('2025-12-31T22:59:59.999Z'),
  });
  expect([
    time.addDaysToDayISO('2024-02-28', 1),
    time.addDaysToDayISO('2024-03-01', -1),
    time.addDaysToDayISO('2025-12-31', 1),
  ]).toEqual(['2024-02-29', '2024-02-29', '2026-01-01']);
});

test('times are written as the station’s clock shows them', () => {
  const instant = '2025-03-03T23:30:00Z';
  expect(time.formatWallTimeForApi(instant, 'Europe/Athens')).toBe('2025-03-04T01:30:00');
  expect(time.formatInStationTz(Date.parse(instant), 'dd MMM - HH:mm', VIENNA)).toBe('04 Mar - 00:30');
});

/** A slot of the day, "09:10-12:00" by the station's clock; "<" and ">" lead to the day before and after. */
const DAY = '2025-06-10';
const slot = (text: string) => {
  const [startTime, endTime] = text.split('-').map((end) => {
    const days = end.startsWith('<') ? -1 : end.startsWith('>') ? 1 : 0;
    return `${time.addDaysToDayISO(DAY, days)}T${end.replace(/[<>]/, '')}+02:00`;
  });
  return { startTime, endTime } as slots.TimeSlot;
};

/** What can be chosen for a pick-up, and what a return has in addition. */
test.each([
  ['09:10-10:00', ['09:15', '09:30', '09:45'], ['10:00']],
  ['23:00->02:00', ['23:00', '23:15', '23:30', '23:45'], []],
  ['<20:00-00:30', ['00:00', '00:15'], ['00:30']],
  ['<20:00-00:00', [], ['00:00']],
  ['>00:00->02:00', [], []],
  ['10:07:30-10:20', ['10:15'], []],
  ['10:15:30-10:20', ['10:15'], []],
  ['09:30-10:00 09:00-09:45', ['09:00', '09:15', '09:30', '09:45'], ['10:00']],
  ['soon-later 09:00-09:15', ['09:00'], ['09:15']],
])('free %s', (texts, expected, more) => {
  const free = texts.split(' ').map(slot);
  const labels = (isEndIncluded: boolean) =>
    slots
      .getDayAvailableMinutes(DAY, free, 15, isEndIncluded, VIENNA)
      .map(({ minute }) => slots.formatMinutesAsLabel(minute));
  expect(labels(false)).toEqual(expected);
  expect(labels(true)).toEqual([...expected, ...more]);
});

test.each([
  ['2025-03-30', '2025-03-29T23:00:00Z', '2025-03-30T22:00:00Z'],
  ['2025-10-26', '2025-10-25T22:00:00Z', '2025-10-26T23:00:00Z'],
])('a wholly free %s is offered to its last step', (day, startTime, endTime) => {
  const free = slots.getDayAvailableMinutes(day, [{ startTime, endTime }], 15, false, VIENNA);
  expect([free[0]?.minute, free.at(-1)?.minute]).toEqual([0, 1425]);
});

test('no slots mean an open day, no step or day none', () => {
  expect(slots.getDayAvailableMinutes(DAY, [], 15)).toHaveLength(96);
  expect(slots.generateFullDayMinutes(7)).toHaveLength(206);
  for (const step of [0, -15, Number.NaN]) expect(slots.getDayAvailableMinutes(DAY, null, step)).toEqual([]);
  expect(slots.getDayAvailableMinutes('', [], 15)).toEqual([]);
});

test.each([
  [0, 1440, 97],
  [10, 50, 3],
  [20, 25, 0],
  [50, 10, 0],
])('%d to %d holds as many steps as it should', (lower, upper, count) => {
  expect(slots.generateTimeSlots(lower, upper, 15)).toHaveLength(count);
});

test('a booking can cross the end of a month', () => {
  const parts = ['10:00-11:00', '12:30-12:45', '11:00:30-12:00', '12:02-13:00'].map(slot);
  expect(slots.mergeContiguousTimeSlots(parts)).toEqual(['10:00-12:00', '12:02-13:00'].map(slot));
  const overMonth = slots.mergeContiguousTimeSlots([
    { startTime: '2025-06-20T00:00:00Z', endTime: '2025-06-30T21:59:59.999Z' },
    { startTime: '2025-06-30T22:00:00Z', endTime: '2025-07-04T00:00:00Z' },
  ]);
  expect(overMonth).toEqual([{ startTime: '2025-06-20T00:00:00Z', endTime: '2025-07-04T00:00:00Z' }]);
  expect(slots.getLatestSlotEnd(overMonth)).toEqual(new Date('2025-07-04T00:00:00Z'));
});

test.each([
  ['10:07:00.000', '10:15'],
  ['10:15:00.000', '10:15'],
  ['10:15:00.001', '10:30'],
  ['23:50:10.000', '00:00'],
])('the next time after %s is %s', (before, after) => {
  const rounded = slots.roundDateUpToStep(new Date(`2025-06-10T${before}+02:00`), 15, VIENNA);
  const { dayISO, minutes } = time.instantToStationTime(rounded, VIENNA);
  expect(slots.formatMinutesAsLabel(minutes)).toBe(after);
  expect(dayISO).toBe(after === '00:00' ? '2025-06-11' : '2025-06-10');
});

test.each([
  [' 8:30 ', 510],
  ['08:30', 510],
  ['00:00', 0],
  ['24:00', null],
  ['12:60', null],
  ['8:5', null],
  ['08:30:00', null],
  [undefined, null],
])('the operator’s preset %j', (text, minutes) => {
  expect(slots.parseHHmmToMinutes(text)).toBe(minutes);
});
