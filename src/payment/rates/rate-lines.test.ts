import { createStore } from '#/app/store';
import { resolvePrice } from '#/components/pricing/prices';
import type { PriceAmount, PricingTimeslot } from '#/foundation/records';
import { describeRate, getHeadlinePrice } from './rate-lines';

beforeAll(() => void createStore());

const getPrice = (price?: PriceAmount | null) => resolvePrice(price, true);
const rate = (timeslots: Record<string, PricingTimeslot>, unlockFee?: PriceAmount) => ({
  pricingDetails: { onDemandRentalPricingDetails: { timeUnit: 'MINUTES', unlockFee, timeslots } },
});
const read = (option: ReturnType<typeof rate>) =>
  describeRate(option, getPrice).flatMap(({ heading, lines }) => [
    ...(heading ? [`# ${heading}`] : []),
    ...lines.map((line) => ('note' in line ? `* ${line.note}` : `${line.label}: ${line.amount}`)),
  ]);

test('a package says what it holds, then what comes after it', () => {
  const slot = {
    basePrice: 5,
    includedUnitCount: 60,
    includedKilometerCount: 50,
    pricePerKilometer: 0.3,
    maxPrice: { gross: 0 },
    pricePerUnitDriving: 0.25,
    pricePerUnitParking: 0,
  };
  expect(read(rate({ 0: slot }))).toEqual([
    'Package price: €5',
    'Included time: an hour',
    'Included distance: 50 km',
    'Maximum price: €0',
    '* Rates applied after an hour included',
    'Driving price: €0.25/min',
    '* Rates applied after 50 km included',
    'Distance price: €0.30/km',
  ]);
});

test('the parts of a ride come in the order of their time', () => {
  const minute = { pricePerUnitDriving: 1 };
  const headings = read(rate({ 120: minute, 0: minute, 60: minute })).filter((line) => line.startsWith('#'));
  expect(headings).toEqual(['# From start', '# After an hour', '# After 2 hours']);
});

test.each([
  [rate({ 0: { basePrice: 5 } }, 1), '€1'],
  [rate({ 0: { basePrice: 5, pricePerUnitDriving: 0.2 } }, 0), '€5'],
  [rate({ 0: { basePrice: 5 } }, { gross: 0, net: 0 }), '€5'],
  [rate({ 0: { pricePerUnitDriving: 0.2 } }), '€0.20/min'],
  [rate({ 0: { pricePerKilometer: 0.3 } }), '€0.30/km'],
  [rate({}), undefined],
  [undefined, undefined],
])('riders compare %j by %s', (option, expected) => {
  expect(getHeadlinePrice(option, getPrice)).toBe(expected);
});
