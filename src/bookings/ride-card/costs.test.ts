import { createStore } from '#/app/store';
import { describeRebate, getDistanceString, getDurationString, getTotal, type PastRide } from './costs';

beforeAll(() => void createStore());

const ride = (fields: Partial<PastRide>) => fields as PastRide;

test.each([
  ['2026-05-04T10:12:02Z', '12 min'],
  ['2026-05-04T10:12:04Z', '13 min'],
  ['2026-05-04T10:00:00Z', '0 min'],
  ['2026-05-04T09:50:00Z', ''],
  [null, ''],
])('a ride until %s took "%s"', (endTime, text) => {
  const times = { startTime: '2026-05-04T09:55:00Z', driveStartTime: '2026-05-04T10:00:00Z', endTime };
  expect(getDurationString(ride(times))).toBe(text);
});

test.each([
  [1.2349, '1.23 km'],
  [1.2396, '1.24 km'],
  [0, '0.00 km'],
  [undefined, ''],
])('%s kilometres read "%s"', (kilometers, text) => expect(getDistanceString(kilometers)).toBe(text));

test('the newest price record counts, also an empty one, and a total of nothing is a total', () => {
  expect(getTotal(ride({ priceV4: {}, price: { priceGross: 5 } })).total).toBeUndefined();
  expect(getTotal(ride({ priceV3: { totalGross: 0, priceGross: 5, tax: 1 } }))).toEqual({ total: 0, tax: 1 });
});

test.each([
  [{ type: 'PACKAGE', voucherable: { value: 10 } }, 'Vouchers'],
  [{ type: 'PACKAGE' }, 'Ride pass'],
  [{ type: 'REWARD', name: 'Thank you' }, 'Thank you'],
  [{ type: 'GEOFENCE_SURCHARGE' }, undefined],
])('%j is called %s', (rebate, title) => expect(describeRebate(rebate)?.title).toBe(title));
