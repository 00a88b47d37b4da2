import { refuse, reply, type Subsystem } from '../engine/http';
import { priceOf } from '../money/prices';
import type { Tenant } from '../tenants/tenant';

const INSURANCE_MINUTE = 3;
const CHILD_SEAT_UNLOCK = 200;

const perMinute = (cents: number) => ({ ...priceOf(cents), timeUnit: 'MINUTES' });

const additions = [
  {
    id: 1,
    code: 'INSURANCE',
    name: 'Full protection',
    description: 'You pay nothing for damage, whoever caused it.',
    isInternal: false,
    entitled: false,
    pricingInformation: {
      driving: perMinute(INSURANCE_MINUTE),
      estimation: { ...priceOf(450), timeUnit: 'DAYS' },
    },
  },
  {
    id: 2,
    code: 'CHILD_SEAT',
    name: 'Child seat',
    description: 'For children of 9 to 36 kg.',
    isInternal: false,
    entitled: true,
    pricingInformation: {
      unlock: priceOf(CHILD_SEAT_UNLOCK),
      estimation: { ...priceOf(200), timeUnit: 'DAYS' },
    },
  },
  {
    id: 3,
    code: 'FLEET_SERVICE',
    name: 'Fleet service',
    description: 'For our own people.',
    isInternal: true,
    entitled: false,
    pricingInformation: {},
  },
];

/** Price in cents of the additions to a ride of so many minutes. */
export const rideAdditionsPrice = (codes: string[], minutes: number) =>
  (codes.includes('INSURANCE') ? INSURANCE_MINUTE * minutes : 0) +
  (codes.includes('CHILD_SEAT') ? CHILD_SEAT_UNLOCK : 0);

/**
 * Cents for an addition to a booking, whatever its length. The child seat comes with the rider's
 * subscription.
 */
const bookingPrices: Record<string, number> = { INSURANCE: 450, CHILD_SEAT: 0 };

export const priceOfAdditions = (codes: string[]) =>
  codes.reduce((sum, code) => sum + (bookingPrices[code] ?? 0), 0);

/** The additions with their prices, with or without VAT, as the operator writes all its prices. */
export function additionsOf({ settings }: Tenant, codes: string[]) {
  const kind = settings.booking?.showGrossPrice ? 'gross' : 'net';
  return additions
    .filter(({ code }) => codes.includes(code))
    .map(({ code, name }) => ({ code, name, price: priceOf(bookingPrices[code] ?? 0)[kind] }));
}

/** The additions that a category offers. Two-wheelers only come with protection. */
export const additionsFor = (categoryId: number) =>
  additions.filter(({ code }) => categoryId === 5 || categoryId === 6 || code === 'INSURANCE');

export function checkAdditions(codes: string[] = [], categoryId: number) {
  const offered = additionsFor(categoryId).filter(({ isInternal }) => !isInternal);
  const unknown = codes.find((code) => !offered.some((one) => one.code === code));
  if (unknown)
    refuse(409, 'R204', "This vehicle doesn't come with what you chose.", `Not offered: ${unknown}`);
}

export const rentalAdditions: Subsystem = {
  front(routes) {
    routes.get('/rentals/additions', (c) =>
      reply(c, additionsFor(Number(c.req.query('vehicleCategoryId') ?? 5))),
    );
  },
};
