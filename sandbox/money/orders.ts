import { randomUUID } from 'node:crypto';
import { html, raw } from 'hono/html';
import { SECOND } from '../engine/clock';
import { type Call, notFound, originOf, type Subsystem, tenantByUuid } from '../engine/http';
import { kept } from '../engine/kept';
import { page } from '../engine/page';
import type { Tenant } from '../tenants/tenant';

type Outcome = 'success' | 'pending' | 'fail';

/** Something that a rider finishes on a bank's or wallet's own page. */
interface Order {
  title: string;
  /** The app's address that the page leads back to. */
  back: string;
  paid(): void;
  refused?(): void;
  /** The app shows the page inside itself, and sees where it goes. */
  isInside: boolean;
  /** What the rider has said. It can't be said twice: who opens the page again is led back. */
  outcome?: Outcome;
}

const ordersOf = kept((_tenant: Tenant) => new Map<string, Order>());

/** Some banks take their time after the rider has approved. */
const BANK_TIME = 20 * SECOND;
const underWay = kept((_tenant: Tenant): { order: Order; doneAt: number }[] => []);

function settleOrders(tenant: Tenant) {
  const payments = underWay(tenant);
  const now = tenant.clock.now();
  const done = payments.filter(({ doneAt }) => doneAt <= now);
  for (const payment of done) {
    payments.splice(payments.indexOf(payment), 1);
    payment.order.paid();
    payment.order.outcome = 'success';
  }
}

/** Browsers say where the app runs, in one of two ways; a phone has the operator's own links. */
function appAddress(c: Call) {
  const page = c.req.header('origin') ?? c.req.header('referer');
  return page ? `${new URL(page).origin}/` : c.var.tenant.appLink;
}

/** Gives the address of the page. What was ordered happens when the rider says yes there. */
export function openOrder(
  c: Call,
  title: string,
  route: 'addPayment' | 'buyPackage' | 'buyRidePass',
  paid: () => void,
  refused?: () => void,
  isInside = false,
): string {
  const key = randomUUID();
  const app = isInside ? c.var.tenant.appLink : appAddress(c);
  ordersOf(c.var.tenant).set(key, { title, back: app + route, paid, refused, isInside });
  return `${originOf(c)}/pages/${c.var.tenant.uuid}/bank/${key}`;
}

const queries: Record<Outcome, string> = {
  success: '?success=true',
  pending: '?pending',
  fail: '?success=false',
};

export const orders: Subsystem = {
  settle: settleOrders,
  outside(routes) {
    const orderOf = (c: Call) =>
      ordersOf(tenantByUuid(c)).get(c.req.param('key') ?? '') ?? notFound('This payment');

    const leadBack = (c: Call, { back, isInside, outcome = 'fail' }: Order) => {
      const address = back + queries[outcome];
      if (!isInside) return c.redirect(address, 303);
      const next = JSON.stringify(address);
      const goOn = `if (parent === window) location = ${next}; else parent.postMessage({ navigate: ${next} }, '*');`;
      return page(c, 'Thank you', html`<h1>Back to the app …</h1><script>${raw(goOn)}</script>`);
    };

    routes.get('/pages/:uuid/bank/:key', (c) => {
      const order = orderOf(c);
      if (order.outcome) return leadBack(c, order);
      const { title, back } = order;
      return page(
        c,
        'Your bank',
        html`<h1>Your bank</h1>
          <form method="post"><section>
            <h2>${title}</h2>
            <p>A stand-in for the page of a bank or a wallet.</p>
            <button name="outcome" value="success">Approve</button>
            ${back.endsWith('buyPackage') ? html`<button class="quiet" name="outcome" value="pending">Approve, and take a while</button>` : ''}
            <button class="quiet" name="outcome" value="fail">Refuse</button>
          </section></form>`,
      );
    });

    routes.post('/pages/:uuid/bank/:key', async (c) => {
      const order = orderOf(c);
      const { outcome } = await c.req.parseBody();
      if (order.outcome) return leadBack(c, order);
      const tenant = tenantByUuid(c);
      order.outcome = String(outcome) in queries ? (outcome as Outcome) : 'fail';
      if (order.outcome === 'success') order.paid();
      else if (order.outcome === 'pending')
        underWay(tenant).push({ order, doneAt: tenant.clock.now() + BANK_TIME });
      else order.refused?.();
      return leadBack(c, order);
    });
  },
};
