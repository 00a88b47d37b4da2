import { fitVisibleItemCount } from '#/components/wheel-picker';
import { resetClock, setClock } from '#/foundation/dates/clock';
import { collectDaysByAvailability } from './day-marks';
import { type Choice, getPickupMinutes, getReturnMinutes } from './minutes';
import { settle, turnHour } from './offered-time';
import { beginSelection, pressDay } from './selection';

const VIENNA = 'Europe/Vienna';
const LONDON = 'Europe/London';

// 10:07 in Vienna.
beforeEach(() => setClock(() => Date.parse('2026-05-04T08:07:00Z')));
afterEach(resetClock);

const slot = (startTime: string, endTime: string) => ({ startTime, endTime });
const choose = (more: Partial<Choice>): Choice => ({
  timeInterval: 15,
  bookingRequestEnabled: false,
  availableTimeSlots: [],
  timeZoneId: VIENNA,
  ...more,
});
/** "08:00-18:00", by the station's clock. */
const span = (minutes: number[]) => {
  const write = (minute = 0) => `${Math.floor(minute / 60)}:${String(minute % 60).padStart(2, '0')}`;
  return minutes.length ? `${write(minutes[0])}-${write(minutes.at(-1))}` : 'none';
};

const DAY_OF_WORK = [slot('2026-05-05T08:00:00+02:00', '2026-05-05T18:00:00+02:00')];
const THREE_DAYS = [slot('2026-05-04T00:00:00+02:00', '2026-05-07T14:00:00+02:00')];

test('A vehicle is picked up before its free time ends, and from now on', () => {
  const on = (startDate: string, availableTimeSlots = DAY_OF_WORK) =>
    span(getPickupMinutes(choose({ startDate, availableTimeSlots })));
  expect(on('2026-05-05')).toBe('8:00-17:45');
  expect(on('2026-05-04', THREE_DAYS)).toBe('10:15-23:45');
  expect(on('2026-05-04', [])).toBe('10:15-23:45');
});

test.each<[string, Partial<Choice>, string]>([
  [
    'at the very end of the free time',
    { endDate: '2026-05-05', availableTimeSlots: DAY_OF_WORK },
    '8:00-18:00',
  ],
  [
    'after the pick-up',
    { startDate: '2026-05-05', pickupTime: 600, endDate: '2026-05-05', availableTimeSlots: DAY_OF_WORK },
    '10:15-18:00',
  ],
  [
    'until somebody else has the vehicle',
    { startDate: '2026-05-05', pickupTime: 600, endDate: '2026-05-07', availableTimeSlots: THREE_DAYS },
    '0:00-14:00',
  ],
  [
    'not once somebody else has it',
    {
      startDate: '2026-05-05',
      pickupTime: 600,
      endDate: '2026-05-08',
      availableTimeSlots: [...THREE_DAYS, slot('2026-05-08T00:00:00+02:00', '2026-05-09T00:00:00+02:00')],
    },
    'none',
  ],
  [
    'not in a month in which the station is full',
    { endDate: '2026-05-05', dropoffTimeSlots: [], dropoffFetchedMonths: ['2026-05'] },
    'none',
  ],
  [
    'at any time of a month that nobody knows yet',
    { endDate: '2026-06-05', dropoffTimeSlots: [], dropoffFetchedMonths: ['2026-05'] },
    '0:00-23:45',
  ],
  [
    'not before the pick-up, where the other station is an hour ahead',
    {
      bookingRequestEnabled: true,
      startDate: '2026-05-05',
      pickupTime: 600,
      endDate: '2026-05-05',
      timeZoneId: LONDON,
      endTimeZoneId: VIENNA,
    },
    '11:15-23:45',
  ],
])('A vehicle is returned %s', (_, choice, expected) => {
  expect(span(getReturnMinutes(choose(choice)))).toBe(expected);
});

test('Days say whether all of them is free', () => {
  const slots = [
    slot('2026-05-04T10:07:00+02:00', '2026-05-05T00:00:00+02:00'),
    slot('2026-05-05T08:00:00+02:00', '2026-05-05T12:00:00+02:00'),
    slot('2026-05-07T00:00:00+02:00', '2026-05-08T00:00:00+02:00'),
  ];
  const collect = (wanted: Parameters<typeof collectDaysByAvailability>[0]) => [
    ...collectDaysByAvailability(wanted, slots, '2026-05-04', 3, 15, VIENNA),
  ];
  expect(collect('empty')).toEqual(['2026-05-06']);
  expect(collect('partiallyFull')).toEqual(['2026-05-05']);
  expect(collect('notFull')).toEqual(['2026-05-05', '2026-05-06']);
});

test('A day far behind the pick-up begins the choice anew, but an extension keeps its start', () => {
  const selection = { step: 'return', startDate: '2026-05-05', pickupTime: 600 } as const;
  const range = { maxDateRange: 14 };
  expect(pressDay(selection, '2026-05-19', range)).toMatchObject({ step: 'return', endDate: '2026-05-19' });
  expect(pressDay(selection, '2026-05-20', range)).toMatchObject({ step: 'pickup', startDate: '2026-05-20' });
  expect(pressDay(selection, '2026-05-04', range)).toBe(selection);
  expect(pressDay(selection, '2026-05-20', { ...range, lockStart: true })).toBe(selection);
});

test('Each station reads the times on its own wall', () => {
  const start = {
    stateStartTime: new Date('2026-05-04T22:30:00Z'),
    stateEndTime: new Date('2026-05-05T22:30:00Z'),
  };
  expect(
    beginSelection({ ...start, maxDateRange: 14, timeZoneId: VIENNA, endTimeZoneId: LONDON }),
  ).toMatchObject({
    startDate: '2026-05-05',
    pickupTime: 30,
    endDate: '2026-05-05',
    returnTime: 23 * 60 + 30,
  });
});

test('The wheels only rest on a time that is offered', () => {
  const rest = (chosen?: number) => {
    const { hour = 0, minute = 0 } = settle([480, 495, 510, 525, 540], chosen);
    return hour * 60 + minute;
  };
  expect([undefined, 500, 510, 700].map(rest)).toEqual([480, 480, 510, 480]);
  expect(turnHour([480, 495, 510, 525, 540], 9, 45)).toBe(540);
  expect(turnHour([540, 570, 600, 630], 10, 30)).toBe(630);
});

test('The wheels are as high as there is room', () => {
  expect([252.6, 252.55, 150, 96, 0].map((height) => fitVisibleItemCount(height, 40))).toEqual([
    9, 7, 5, 3, 3,
  ]);
});
