import { refuse, reply, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Lever } from '../engine/levers';
import { priceOf } from '../money/prices';
import type { Tenant } from '../tenants/tenant';

const INSURANCE_MINUTE = 3;
const CHILD_SEAT_UNLOCK = 200;

const perMinute = (cents: number) => ({ ...priceOf(cents), timeUnit: 'MINUTES' });

const firstAdditions = [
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

type Addition = (typeof firstAdditions)[number] & { isWithdrawn?: boolean };
const additionsAt = kept((_: Tenant): Addition[] => firstAdditions.map((addition) => ({ ...addition })));

/** Price in cents of the additions to a ride of so many minutes. */
export const rideAdditionsPrice = (codes: string[], minutes: number) =>
  (codes.includes('INSURANCE') ? INSURANCE_MINUTE * minutes : 0) +
  (codes.includes('CHILD_SEAT') ? CHILD_SEAT_UNLOCK : 0);

/** Cents for an addition to a booking, whatever its length. */
const bookingPrices: Record<string, number> = { INSURANCE: 450, CHILD_SEAT: 200 };

/** What comes with the rider's subscription costs nothing. */
const bookingPriceOf = ({ code, entitled }: Addition) => (entitled ? 0 : (bookingPrices[code] ?? 0));

const named = (tenant: Tenant, codes: string[]) =>
  additionsAt(tenant).filter(({ code }) => codes.includes(code));

export const priceOfAdditions = (tenant: Tenant, codes: string[]) =>
  named(tenant, codes).reduce((sum, addition) => sum + bookingPriceOf(addition), 0);

/** The additions with their prices, with or without VAT, as the operator writes all its prices. */
export function additionsOf(tenant: Tenant, codes: string[]) {
  const kind = tenant.settings.booking?.showGrossPrice ? 'gross' : 'net';
  return named(tenant, codes).map((addition) => ({
    code: addition.code,
    name: addition.name,
    price: priceOf(bookingPriceOf(addition))[kind],
  }));
}

/** The additions that a category offers. Two-wheelers only come with protection. */
const additionsFor = (tenant: Tenant, categoryId: number) =>
  additionsAt(tenant).filter(
    ({ code, isWithdrawn }) => !isWithdrawn && (categoryId === 5 || categoryId === 6 || code === 'INSURANCE'),
  );

export function checkAdditions(tenant: Tenant, codes: string[] = [], categoryId: number) {
  const offered = additionsFor(tenant, categoryId).filter(({ isInternal }) => !isInternal);
  const unknown = codes.find((code) => !offered.some((one) => one.code === code));
  if (unknown)
    refuse(409, 'R204', "This vehicle doesn't come with what you chose.", `Not offered: ${unknown}`);
}

const leverOf = (addition: Addition): Lever => ({
  name: addition.name,
  now: addition.isWithdrawn ? 'not offered' : addition.entitled ? 'included' : 'costs extra',
  moves: {
    Include: () => Object.assign(addition, { entitled: true, isWithdrawn: false }),
    Charge: () => Object.assign(addition, { entitled: false, isWithdrawn: false }),
    Withdraw: () => Object.assign(addition, { isWithdrawn: true }),
  },
});

export const rentalAdditions: Subsystem = {
  levers: (tenant) => ({
    Extras: additionsAt(tenant)
      .filter(({ isInternal }) => !isInternal)
      .map(leverOf),
  }),
  front(routes) {
    routes.get('/rentals/additions', (c) =>
      reply(c, additionsFor(c.var.tenant, Number(c.req.query('vehicleCategoryId') ?? 5))),
    );
  },
};
