import type { OpeningTimeEntry } from '#/bookings/opening-hours';
import type { VehicleCategory } from '#/foundation/records';
import { writeCharge } from '#/map/docking-station-vehicles';
import { findStanding } from './docking-station/parking-reservation';
import { findFullest } from './docking-station/vehicles';
import { describeOpening } from './opening-status';
import { pxToSnappedValue } from './vehicle-filter/range-slider';
import { isUnchanged, listOfferedTypes, toggleType } from './vehicle-filter/selection';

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

test('a bike without a battery tells no charge', () => {
  const charges = [{ soc: 80, remainingKilometers: 35 }, { soc: 80, remainingKilometers: 0 }, {}];
  expect(charges.map((charge) => writeCharge({ id: 1, categoryId: 1, ...charge }))).toEqual([
    '80 % - 35km',
    '80 %',
    '',
  ]);
});

test('a reserved place is found under its number or its text', () => {
  expect([findStanding(undefined, 12), findStanding('12', 12), findStanding(7, 12)]).toEqual([
    'none',
    'this_station',
    'other_station',
  ]);
});

const categories = [
  { id: 1, name: 'City bike', appProperties: { type: 'BIKE' } },
  { id: 2, name: 'Cargo bike', appProperties: { type: 'BIKE' } },
  { id: 3, name: 'Van' },
] as VehicleCategory[];

test('a type stands for all of its categories', () => {
  expect(listOfferedTypes(categories)).toEqual(['BIKE', 'Van']);
  expect(toggleType(categories, [1, 3], 'BIKE')).toEqual([3, 1, 2]);
  expect(toggleType(categories, [3, 1, 2], 'BIKE')).toEqual([3]);
  expect(toggleType(categories, [], 'Van')).toEqual([3]);
});

test.each([
  ['nothing chosen', [], { min: 0, max: 100 }, true],
  ['another model', [1], { min: 0, max: 100 }, false],
  ['another charge', [], { min: 20, max: 100 }, false],
])('a filter is applied only when it changes something: %s', (_, ids, range, expected) => {
  expect(isUnchanged({ categories: ids, range }, { categories: null, range: null })).toBe(expected);
});

test.each([
  [97, 300, 30],
  [97.5, 300, 35],
  [299, 300, 100],
  [50, 0, 0],
])('a thumb at %d of %d points chooses %d', (px, width, value) => {
  expect(pxToSnappedValue(px, width, 100, 0, 100, 5)).toBe(value);
});
