import type { VehicleCategory } from '#/foundation/records';
import { findUnmetTermsRequirement } from '../category-option';
import { resolvePriceWithVat } from '../prices';
import type { CategoryAvailability } from '../service';
import { listCategories } from './category-list';
import { getTripTypeBlocker } from './trip-types';
import { filterVisibleVehicleCategories } from './visible-categories';

const day = (from: string, to: string) => ({
  startTime: `2026-06-01T${from}:00Z`,
  endTime: `2026-06-01T${to}:00Z`,
});
const free = [day('08:00', '18:00')];

test('what is free comes first, else the operator decides about the order', () => {
  const bookable = [{ categoryId: 4 }, { categoryId: 2 }];
  const order = (available: CategoryAvailability[]) =>
    listCategories({ bookable, available }).map(({ id }) => id);
  expect(order([{ id: 2 }, { id: 9 }])).toEqual([4, 2, 9]);
  expect(order([{ id: 2 }, { id: 9, availableTimeSlots: free }])).toEqual([9, 4, 2]);
});

test.each([
  ['takes requests', [{ categoryId: 5, grossPrice: 30 }]],
  ['takes none', undefined],
])('at a station that %s, the price of the chosen time counts, not the general one', (_, bookable) => {
  const described: VehicleCategory[] = [{ id: 5, name: 'Car', ...{ grossPrice: 9, netPrice: 8 } }];
  const available = [{ id: 5, grossPrice: 24, netPrice: 20, currency: 'EUR', availableTimeSlots: free }];
  expect(listCategories({ bookable, available, described })).toMatchObject([
    { name: 'Car', pricing: { grossPrice: 24, netPrice: 20, currency: 'EUR' }, availableTimeSlots: free },
  ]);
});

const [a, b, c] = listCategories({
  available: [
    { id: 1, availableTimeSlots: [day('09:00', '13:00')] },
    { id: 2, availableTimeSlots: [day('10:30', '14:00')] },
    { id: 3 },
  ],
});
test.each([
  ['creating', {}, [1, 2]],
  ['creating where requests are possible', { bookingRequestEnabled: true }, [1, 2, 3]],
  ['having taken another time', { bookingRequestEnabled: true, hideRequestCategories: true }, [1, 2]],
  ['asking for a request', { showRequestList: true }, [1, 2, 3]],
  ['extending', { editMode: 'extend' }, [1, 2, 3]],
  ['editing', { editMode: 'edit' }, [1]],
  ['editing a request', { editMode: 'edit', isRequestBooking: true, bookedCategoryId: 2 }, [1, 3]],
] as const)('%s, the rider sees the vehicles that are of use', (_, options, ids) => {
  const window = { startTime: new Date('2026-06-01T10:00Z'), endTime: new Date('2026-06-01T12:00Z') };
  const seen = filterVisibleVehicleCategories([a, b, c] as never, { ...window, ...options });
  expect(seen.map(({ id }) => id)).toEqual(ids);
});

test('terms keep the rider back only while they are not accepted', () => {
  const requirement = (rentalRequirement: string, fulfilled: boolean) => ({ rentalRequirement, fulfilled });
  expect(
    findUnmetTermsRequirement([
      requirement('LICENSE', false),
      requirement('TERMS_ACCEPTED', true),
      requirement('TERMS_ACCEPTED_LATEST', false),
    ]),
  ).toBe('TERMS_ACCEPTED_LATEST');
});

const nobody = { hasPersonalAccount: false, hasBusinessAccount: false, businessInProgress: false };
test.each([
  ['none', 'PERSONAL', nobody],
  ['paymentMethodMissing', undefined, nobody],
  ['tripTypeNotSelected', undefined, { ...nobody, businessInProgress: true }],
  ['tripTypeNotSelected', undefined, { ...nobody, hasPersonalAccount: true }],
  ['tripTypeNotSelected', undefined, undefined],
] as const)('%s holds up who chose %s with %j', (blocker, rentalType, context) => {
  expect(getTripTypeBlocker(rentalType, context)).toBe(blocker);
});

test.each([
  [false, 47.6, 40, 40, false],
  [true, 47.6, 40, 47.6, true],
  [false, 50, undefined, 50, true],
  [true, undefined, 40, 40, false],
  [true, undefined, undefined, undefined, false],
])('with VAT %s, of %s and %s the rider sees %s', (showGross, gross, net, price, isGrossPrice) => {
  expect(resolvePriceWithVat(showGross, gross, net)).toEqual({ price, isGrossPrice });
});
