import type { Balance } from '../src/foundation/records';
import { reply, riderOf, type Subsystem } from './http';
import { kept } from './kept';
import type { Rider } from './riders';

export interface HeldBalance extends Balance {
  id: number;
}

export const balancesOf = kept((rider: Rider): HeldBalance[] => [
  {
    id: rider.id * 10 + 1,
    name: 'default',
    defaultBalance: true,
    value: 12.5,
    currency: rider.tenant.currency,
    remainingMinutesValue: 45,
    remainingVouchersGrossValue: 5,
  },
]);

export const balances: Subsystem = {
  front(routes) {
    routes.get('/balances', (c) => reply(c, balancesOf(riderOf(c))));
  },
};
