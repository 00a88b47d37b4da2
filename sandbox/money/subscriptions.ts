/*
 * Sells monthly memberships and keeps them going by the clock. Buying and switching at once charge
 * the rider and start a period of 30 days; a later switch or a cancellation is only noted on the
 * membership. settleSubscriptions carries out what was noted once the period is over, and books
 * the next one. Both sides work on the same list for each rider, newest first, in which at most
 * one membership is running.
 */
import { DAY, iso } from '../engine/clock';
import { bodyOf, done, notFound, refuse, reply, riderOf, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Rider } from '../riders/riders';
import { book, checkCharge } from './charges';

const offers = [
  {
    code: 'COMMUTER',
    name: 'Commuter',
    description: 'Free unlocks, every day',
    price: 12,
    value: 0,
    interval: 'MONTHLY',
    monetary: true,
    highlight: false,
    details: { freeUnlocks: true, discountOnPackages: 0 },
  },
  {
    code: 'EVERYDAY',
    name: 'Everyday',
    description: 'A fifth off each ride',
    price: 25,
    value: 10,
    interval: 'MONTHLY',
    monetary: true,
    discount: 0.2,
    highlight: true,
    details: { freeUnlocks: true, discountOnPackages: 0.1 },
  },
  {
    code: 'WEEKENDER',
    name: 'Weekender',
    description: 'Weekender, an hour a month',
    price: 8.5,
    value: 60,
    interval: 'MONTHLY',
    monetary: false,
    highlight: false,
    details: { freeUnlocks: false, discountOnPackages: 0 },
  },
];

type Offer = (typeof offers)[number];

interface Subscription {
  id: number;
  state: 'RENEWING' | 'CANCELLED' | 'SWITCHING' | 'EXPIRED';
  subscription: Offer;
  switchingTarget?: Offer;
  validUntil: string;
}

const held = kept((_rider: Rider): Subscription[] => []);
const PERIOD = 30 * DAY;

/** Continues, changes or ends memberships whose period is over. */
function settleSubscriptions(rider: Rider) {
  const now = rider.tenant.clock.now();
  for (const one of held(rider)) {
    // The clock may have passed several ends at once, so each turn handles one period. With an end
    // on day 30 and the clock on day 95, the charges are those of days 30, 60 and 90, and the new
    // end is day 120.
    while (one.state !== 'EXPIRED' && Date.parse(one.validUntil) <= now) {
      if (one.state === 'CANCELLED') one.state = 'EXPIRED';
      else {
        // The switch comes before the charge, so that the new period costs the new price.
        one.subscription = one.switchingTarget ?? one.subscription;
        // Counts from the old end and not from now, so that settling late does not move later
        // periods.
        one.validUntil = iso(Date.parse(one.validUntil) + PERIOD);
        one.state = 'RENEWING';
        book(rider, one.subscription.name, one.subscription.price);
        delete one.switchingTarget;
      }
    }
  }
}

const offerOf = (code?: string): Offer =>
  offers.find((offer) => offer.code === code) ?? notFound('This membership');

export function subscribe(rider: Rider, code: string): Offer {
  const validUntil = iso(rider.tenant.clock.now() + PERIOD);
  // An unknown code is refused here, before the loop ends the old membership.
  const subscription = offerOf(code);
  // A new membership takes the place of one that was only running out.
  for (const one of held(rider)) one.state = 'EXPIRED';
  held(rider).unshift({
    id: rider.id * 10 + held(rider).length,
    state: 'RENEWING',
    subscription,
    validUntil,
  });
  return subscription;
}

export const subscriptions: Subsystem = {
  settleRider: settleSubscriptions,
  front(routes) {
    const find = (rider: Rider, id: string) =>
      held(rider).find((one) => one.id === Number(id)) ?? notFound('This membership');
    const findRunning = (rider: Rider, id: string) => {
      const one = find(rider, id);
      const isRunning = one.state === 'RENEWING' || one.state === 'SWITCHING';
      return isRunning ? one : refuse(409, 'S412', 'This membership has been cancelled.');
    };

    routes.get('/subscriptions', (c) =>
      reply(
        c,
        offers.map((offer) => ({ ...offer, currency: c.var.tenant.currency })),
      ),
    );

    routes.post('/subscriptions/buy/:code', (c) => {
      const rider = riderOf(c);
      if (held(rider).some(({ state }) => state === 'RENEWING' || state === 'SWITCHING')) {
        refuse(409, 'S409', 'You already have a membership. You can switch it.');
      }
      // Comes before subscribe, so that a refused charge leaves the memberships as they were.
      checkCharge(rider);
      const { name, price } = subscribe(rider, c.req.param('code'));
      book(rider, name, price);
      return done(c);
    });

    routes.get('/user-subscriptions', (c) => reply(c, held(riderOf(c))));

    // A switch to come is cancelled before the membership itself.
    routes.delete('/user-subscriptions/:id', (c) => {
      const mine = findRunning(riderOf(c), c.req.param('id'));
      // A cancelled membership keeps its validUntil, and expires when settleSubscriptions finds
      // that time passed.
      mine.state = mine.state === 'SWITCHING' ? 'RENEWING' : 'CANCELLED';
      delete mine.switchingTarget;
      return done(c);
    });

    routes.post('/user-subscriptions/:id/switch', async (c) => {
      const rider = riderOf(c);
      const mine = findRunning(rider, c.req.param('id'));
      const { targetSubscriptionCode, switchImmediately } = await bodyOf<{
        targetSubscriptionCode?: string;
        switchImmediately?: boolean;
      }>(c);
      const target = offerOf(targetSubscriptionCode);
      // Compares the objects themselves, which works because offerOf gives the entries of offers
      // and not copies.
      if (mine.subscription === target) refuse(409, 'S410', 'You already have this membership.');
      if (mine.state === 'SWITCHING') refuse(409, 'S411', 'Please cancel your other switch first.');
      if (!switchImmediately) {
        // Nothing is charged yet: the old offer runs to its end, and settling books the target.
        Object.assign(mine, { switchingTarget: target, state: 'SWITCHING' });
        return done(c);
      }
      checkCharge(rider);
      const validUntil = iso(rider.tenant.clock.now() + PERIOD);
      // The new period starts now at full price; the days left of the old one are not added.
      Object.assign(mine, { subscription: target, state: 'RENEWING', validUntil });
      book(rider, target.name, target.price);
      return done(c);
    });
  },
};
