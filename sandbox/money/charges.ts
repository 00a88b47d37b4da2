import { iso } from '../engine/clock';
import { refuse } from '../engine/http';
import { kept } from '../engine/kept';
import type { Rider } from '../riders/riders';
import { checkPayable } from './payments';

export interface Charge {
  title: string;
  price: number;
  currency: string;
  at: string;
}

/** What a rider has paid for outside their credit, oldest first. */
export const chargesOf = kept((_rider: Rider): Charge[] => []);

/** Notes a payment, whichever way the money came. */
export function book(rider: Rider, title: string, price: number) {
  const { clock, currency } = rider.tenant;
  chargesOf(rider).push({ title, price, currency, at: iso(clock.now()) });
}

/** Refuses when the rider's stored payment method can't pay now. */
export function checkCharge(rider: Rider) {
  checkPayable(rider);
  if (rider.tenant.rules.declinesCards) refuse(402, 'PM111', 'Your bank has refused the payment.');
}
