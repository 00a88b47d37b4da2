import { createStore } from '#/app/store';
import type { PriceAmount, PricingTimeslot } from '#/foundation/records';
import { clearStringsCache, mergeTexts } from '#/foundation/texts/translations';
import { buildPriceString, resolvePrice, translateVehicleSheetPriceText } from './prices';

beforeAll(() => void createStore());

const rate = (unlockFee: PriceAmount | undefined, first: PricingTimeslot, timeUnit = 'MINUTES') => ({
  pricingDetails: {
    currency: 'EUR',
    onDemandRentalPricingDetails: { timeUnit, unlockFee, timeslots: { 0: first } },
  },
});
const write = (option: Parameters<typeof buildPriceString>[0], showsGross = false) =>
  buildPriceString(
    option,
    (price) => resolvePrice(price, showsGross),
    translateVehicleSheetPriceText,
  ).replace(/<\/?small>/g, '');

test.each([
  ['unlocking and minutes', rate(1, { pricePerUnitDriving: 0.25 }), '€1 unlock + €0.25/min'],
  ['a package', rate(0, { basePrice: 5, pricePerKilometer: 0.2 }), '€5 unlock + €0.20/km'],
  ['a package beside a fee of nothing', rate({ gross: 0, net: 0 }, { basePrice: { net: 5 } }), '€5 unlock'],
  ['the way alone', rate(undefined, { pricePerKilometer: 0.3 }), '€0.30/km'],
  ['a ride for free', rate(0, {}), '-'],
  ['a rate without details', { pricingDetails: null }, '-'],
  ['no rate yet', undefined, ''],
])('%s', (_, option, text) => {
  expect(write(option)).toBe(text);
});

test('an amount comes with VAT only where the operator shows it and the backend knows it', () => {
  const price = { net: 1, gross: 1.2 };
  expect([true, false].map((showsGross) => resolvePrice(price, showsGross))).toEqual([1.2, 1]);
  expect([{ priceGross: 2.4 }, { net: 1 }, 3].map((one) => resolvePrice(one, true))).toEqual([2.4, 1, 3]);
  expect(resolvePrice({ gross: 1.2 }, false)).toBe(0);
});

test('an operator words one part anew, and the others stay', () => {
  mergeTexts('en', { VehicleSheets: { price: { components: { timePrice: '{{timePrice}} a minute' } } } });
  clearStringsCache();
  expect(write(rate(1, { pricePerUnitDriving: 0.25 }))).toBe('€1 unlock + 0.25 a minute');
});
