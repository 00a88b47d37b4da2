import { resetClock, setClock } from '#/foundation/dates/clock';
import type { CategoryAvailability, StationAvailability } from '../service';
import { generateNearbyVehicles, radiusKmToBoundingBox } from './nearby';
import { generateAlternatives } from './time-slots';

beforeEach(() => setClock(() => +new Date(2026, 4, 4, 8, 5)));
afterEach(resetClock);

const at = (time: string, day = '2026-05-04') => new Date(`${day}T${time}:00`);
const slots = (...spans: string[]) =>
  spans.map((span) => {
    const [startTime = '', endTime = ''] = span.split('-').map((time) => at(time).toISOString());
    return { startTime, endTime };
  });
const find = (...categories: CategoryAvailability[]) =>
  generateAlternatives({ startTime: at('10:00'), endTime: at('12:00') }, categories, 'Quay');

test('What is free around the wanted time is offered once, the nearest first', () => {
  const found = find(
    { id: 1, name: 'Compact', availableTimeSlots: slots('07:00-09:00', '10:30-14:00', '10:00-12:00') },
    { id: 2, name: 'Van', availableTimeSlots: slots('10:30-14:00', '13:00-13:50') },
    { id: 3 },
  );
  expect(found.map((one) => [one.vehicleCategoryName, one.diffLabel, ...one.badges])).toEqual([
    ['Compact', '30 min later, 1h 30min longer', 'DIFFERENT_TIME', 'LONGER_DURATION'],
    ['Compact', '1h 45min earlier, 1h 15min shorter', 'DIFFERENT_TIME', 'SHORTER_DURATION'],
    ['Van', '3h later, 1h 10min shorter', 'DIFFERENT_TIME', 'SHORTER_DURATION'],
  ]);
  // Times in the past aren't offered.
  expect(found[1]?.startTime).toEqual(at('08:15'));
  expect(find({ id: 1, availableTimeSlots: slots('07:00-08:15') })).toEqual([]);
});

test('Other stations are listed by their distance, with their first free time', () => {
  const station = (id: number, longitude: number, ...spans: string[]) =>
    ({
      branch: { id, name: `Station ${id}`, position: { coordinates: [longitude, 48.2] } },
      availableCategories: spans.map((span) => ({ id: 1, availableTimeSlots: slots(span) })),
    }) as unknown as StationAvailability;
  const origin = { latitude: 48.2, longitude: 16.37 };
  const stations = [
    station(7, 16.37, '09:00-10:00'),
    station(8, 16.4, '14:00-15:00', '09:00-11:00'),
    station(9, 16.38, '10:00-12:00'),
    station(10, 16.375),
    station(11, Number.NaN, '10:00-12:00'),
  ];
  const rows = generateNearbyVehicles(origin, stations, 7);
  expect(rows.map(({ id }) => id)).toEqual(['9', '8']);
  expect(rows[1]?.availableFromStart).toEqual(at('09:00'));
  expect(rows[0]?.distanceKm).toBeCloseTo(0.74, 1);

  const box = radiusKmToBoundingBox(48.2, 16.37, 10);
  expect([box.latMin, box.latMax, box.lngMin, box.lngMax].map((one) => one.toFixed(5))).toEqual([
    '48.11017',
    '48.28983',
    '16.23523',
    '16.50477',
  ]);
});
