import type { Balance } from '../../src/foundation/records';
import { DAY, iso } from '../engine/clock';
import { notFound, reply, replyPage, riderOf, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Rider } from '../riders/riders';
import { dice } from '../town/ground';

interface HeldBalance extends Balance {
  id: number;
}

interface Entry {
  id: number;
  type: string;
  value: number;
  createdAt: string;
  rentalId?: number;
  vehicleCategoryId?: number;
  rental?: { driveStartTime: string; endTime: string };
}

/** The ride that a movement belongs to. */
type OfRide = Pick<Entry, 'rentalId' | 'vehicleCategoryId' | 'rental'>;

/** The rider's credit and how it came about, newest first. */
const ledgerOf = kept((rider: Rider): { balance: HeldBalance; entries: Entry[] } => {
  const account = {
    id: rider.id * 10 + 1,
    name: 'default',
    defaultBalance: true,
    currency: rider.tenant.currency,
  };
  const hasRidden = !!rider.customer.rides;
  return {
    balance: hasRidden
      ? { ...account, value: 12.5, remainingMinutesValue: 45, remainingVouchersGrossValue: 5 }
      : { ...account, value: 0, remainingMinutesValue: 0, remainingVouchersGrossValue: 0 },
    entries: hasRidden ? pastEntries(rider) : [],
  };
});

/** Movements of the past: more than one page, and a few that moved nothing. */
const pastEntries = (rider: Rider) =>
  Array.from({ length: 62 }, (_, index): Entry => {
    const random = dice(index + 1);
    const type = index % 9 === 8 ? 'TOP_UP' : index % 13 === 4 ? 'PROMOTION' : 'RENTAL';
    const value = { TOP_UP: 20, PROMOTION: 5, RENTAL: -1 - random() * 8 }[type];
    return {
      id: 1000 - index,
      type,
      value: index % 20 === 3 ? 0 : Math.round(value * 100) / 100,
      createdAt: iso(rider.tenant.clock.now() - (index + 1) * 2 * DAY),
    };
  });

export function credit(rider: Rider, type: string, value: number, ride: OfRide = {}) {
  const { balance, entries } = ledgerOf(rider);
  balance.value = Math.round((balance.value + value) * 100) / 100;
  const id = (entries[0]?.id ?? 0) + 1;
  entries.unshift({ id, type, value, createdAt: iso(rider.tenant.clock.now()), ...ride });
}

/** Pays a ride by the rider's credit first; the rest goes to their payment method. */
export function payByCredit(rider: Rider, ride: OfRide, price: number) {
  const used = Math.min(price, ledgerOf(rider).balance.value);
  if (used > 0) credit(rider, 'RENTAL', -used, ride);
}

export const ledger: Subsystem = {
  front(routes) {
    routes.get('/balances', (c) => reply(c, [ledgerOf(riderOf(c)).balance]));

    routes.get('/balances/:id/history', (c) => {
      const { balance, entries } = ledgerOf(riderOf(c));
      if (balance.id !== Number(c.req.param('id'))) return notFound('This balance');
      const types = c.req.queries('type');
      return replyPage(c, types ? entries.filter(({ type }) => types.includes(type)) : entries, 50);
    });
  },
};
