import type { PricingOption, Vehicle } from '../../src/foundation/records';
import { reply, type Subsystem } from '../engine/http';
import { pricesOf } from '../fleet/categories';
import { findVehicle } from '../fleet/vehicles';
import type { Tenant } from '../tenants/tenant';

/** The prices of one rate. They are in cents, so that long rides add up. */
interface Rate {
  unlock: number;
  minute: number;
  parkedMinute: number;
  kilometer: number;
  /** Minutes that are paid in advance by `base`. */
  included: number;
  base: number;
  most: number;
}

const TAX_PERCENT = 20;
export const money = (cents: number) => Math.round(cents) / 100;
export const netOf = (cents: number) => cents / (1 + TAX_PERCENT / 100);
export const priceOf = (cents: number) => ({ gross: money(cents), net: money(netOf(cents)) });
export const olderPriceOf = (cents: number) => ({ priceGross: money(cents), priceNet: money(netOf(cents)) });

/** Cents for holding a vehicle longer, by minutes. */
export const extensionPrices: Record<string, number> = { 15: 50, 30: 90, 60: 160 };

function standardRate(categoryId: number): Rate {
  const [unlock, minute, kilometer] = pricesOf(categoryId);
  return { unlock, minute, kilometer, parkedMinute: Math.round(minute / 2), included: 0, base: 0, most: 0 };
}

const hourRate = (categoryId: number): Rate => {
  const rate = standardRate(categoryId);
  return { ...rate, unlock: 0, included: 60, base: rate.minute * 40, most: rate.minute * 300 };
};

/** The rate that a rider chose: by the minute, or an hour in advance. */
export const rateOf = (categoryId: number, priceSettingId?: unknown): Rate =>
  Number(priceSettingId) % 10 === 2 ? hourRate(categoryId) : standardRate(categoryId);

export function pricingOptionsOf(tenant: Tenant, { categoryId }: Vehicle): PricingOption[] {
  // Prices come in three forms, depending on the category: a number, and records of two generations. The app
  // has to read each.
  const write = [priceOf, olderPriceOf, money][categoryId % 3] ?? priceOf;
  const option = (number: number, name: string, rate: Rate): PricingOption => ({
    priceSettingId: categoryId * 10 + number,
    name,
    defaultForCategoryAndBranch: number === 1,
    pricingDetails: {
      name,
      currency: tenant.currency,
      onDemandRentalPricingDetails: {
        timeUnit: 'MINUTES',
        unlockFee: rate.unlock ? write(rate.unlock) : 0,
        timeslots: {
          0: {
            basePrice: rate.base ? write(rate.base) : 0,
            includedUnitCount: rate.included,
            includedKilometerCount: 0,
            pricePerUnitDriving: write(rate.minute),
            pricePerUnitParking: write(rate.parkedMinute),
            pricePerKilometer: rate.kilometer ? write(rate.kilometer) : 0,
            maxPrice: rate.most ? write(rate.most) : 0,
          },
        },
      },
      onDemandExtendedReservationPricingDetails: {
        intervalPrice: Object.fromEntries(
          Object.entries(extensionPrices).map(([minutes, cents]) => [minutes, write(cents)]),
        ),
      },
    },
  });
  return [
    option(1, 'By the minute', standardRate(categoryId)),
    option(2, 'Hour in advance', hourRate(categoryId)),
  ];
}

export const prices: Subsystem = {
  front(routes) {
    routes.get('/on-demand-pricing-options', (c) => {
      const vehicle = findVehicle(c.var.tenant, Number(c.req.query('vehicleId')));
      return reply(c, pricingOptionsOf(c.var.tenant, vehicle));
    });
  },
};
