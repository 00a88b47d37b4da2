import type { CategoryAppProperties, Vehicle } from '#/foundation/records';
import { selectedPinState } from './selected-vehicles';
import { vehicleFeatures } from './vehicle-features';

const both = {
  'icon.map.reward': 'gift.png',
  'icon.map.promotion': 'percent.png',
  'icon.map.size': undefined,
};
const categories = [
  {
    id: 1,
    name: 'Bikes',
    appProperties: { ...both, 'icon.map.default': 'bike.png' } as CategoryAppProperties,
  },
  { id: 2, name: 'Cars', appProperties: { 'icon.map.default': 'car.png', 'icon.map.size': 0.8 } },
];
const vehicle = (id: number, more: Partial<Vehicle> = {}): Vehicle => ({
  id,
  code: `FW${id}`,
  categoryId: 1,
  branchId: 1,
  position: { type: 'Point', coordinates: [16.4, 48.2] },
  ...more,
});
const draw = (vehicles: Vehicle[], more = {}) =>
  vehicleFeatures({
    vehicles,
    categories,
    hasRewards: true,
    docked: [],
    dot: 'green',
    edge: 'white',
    ...more,
  });

test.each([
  ['a plain vehicle', {}, true, 'bike.png'],
  ['a reward before a discount', { benefits: ['DISCOUNTED', 'REWARDED'] }, true, 'gift.png'],
  ['no reward where the operator gives none', { benefits: ['DISCOUNTED', 'REWARDED'] }, false, 'percent.png'],
  [
    'a discount that its category has no picture for',
    { categoryId: 2, benefits: ['DISCOUNTED'] },
    true,
    'car.png',
  ],
  ['a category that nobody knows', { categoryId: 9 }, true, ''],
])('%s', (_, more, hasRewards, icon) => {
  const [feature] = draw([vehicle(1, more)], { hasRewards }).features;
  expect(feature?.properties).toMatchObject({ id: 1, icon, dot: 'green' });
});

test('pictures have the size that the operator gave them, else the usual one', () => {
  const { features } = draw([vehicle(1), vehicle(2, { categoryId: 2 })]);
  expect(features.map(({ properties }) => properties?.size)).toEqual([1.5, 0.8]);
});

test('a vehicle with damaged benefits, or without a place, hides no other', () => {
  const odd = [vehicle(1, { benefits: 7 as never }), vehicle(2, { position: undefined })];
  const { features } = draw([...odd, vehicle(3)]);
  expect(features.map(({ properties }) => properties?.id)).toEqual([3]);
});

test('a vehicle at a docking station is shown by the station', () => {
  const { features } = draw([vehicle(1), vehicle(2)], { docked: ['2'] });
  expect(features.map(({ properties }) => properties?.id)).toEqual([1]);
});

test('a chosen vehicle keeps its sign only where the category has a picture for it', () => {
  const chosen = { benefits: ['REWARDED', 'DISCOUNTED'] };
  const pictures = { 'icon.map.reward.active': 'a.png', 'icon.map.promotion.active': 'b.png' };
  expect(selectedPinState(chosen, pictures, true)).toBe('reward.active');
  expect(selectedPinState(chosen, pictures, false)).toBe('promotion.active');
  expect(selectedPinState(chosen, {}, true)).toBe('selected');
});
