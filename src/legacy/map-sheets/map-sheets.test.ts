import type { OpeningTimeEntry } from '#/bookings/opening-hours';
import { findStanding } from './docking-station/parking-reservation';
import { findFullest } from './docking-station/vehicles';
import { describeOpening } from './opening-status';

const on = (day: string, from: string, to: string): OpeningTimeEntry[] => [
  { day, time: from, state: 'OPEN' },
  { day, time: to, state: 'CLOSE' },
];
const hours = [...on('MONDAY', '08:00:00', '12:00:00'), ...on('WEDNESDAY', '08:00:00', '12:00:00')];

describe('on a Monday', () => {
  const describeAt = (time: string, place: Parameters<typeof describeOpening>[0]) => {
    jest.useFakeTimers({ now: new Date(`2026-05-04T${time}:00Z`) });
    const { status, isGreen, lines } = describeOpening({ timeZoneId: 'UTC', ...place });
    return [status, isGreen, ...lines].join('|');
  };
  test.each([
    ['no hours', '09:00', {}, 'Always open|true|Always open'],
    [
      'closed for a while',
      '09:00',
      { state: 'TEMPORARILY_CLOSED', timeEntries: hours },
      'Temporarily closed|false',
    ],
    ['open by its own word', '15:00', { state: 'OPEN', timeEntries: hours }, 'Open now|true|08:00 - 12:00'],
    ['closed without hours', '09:00', { state: 'CLOSED', timeEntries: [] }, 'Always open|true'],
    ['opens today', '07:00', { timeEntries: hours }, 'Closed|false|Opens 08:00'],
    ['opens another day', '13:00', { timeEntries: hours }, 'Closed|false|Opens Wednesday 08:00'],
  ])('%s', (_, time, place, text) => {
    expect(describeAt(time, place)).toBe(text);
  });
});

test('the fullest vehicle is taken, of equal ones the last', () => {
  const vehicles = [80, 80, 60].map((soc, id) => ({ id, categoryId: 1, soc }));
  expect(findFullest(vehicles)?.id).toBe(1);
});

test('a reserved place is found under its number or its text', () => {
  expect([findStanding(undefined, 12), findStanding('12', 12), findStanding(7, 12)]).toEqual([
    'none',
    'this_station',
    'other_station',
  ]);
});
