import { randomUUID } from 'node:crypto';
import { html, raw } from 'hono/html';
import { MINUTE, SECOND } from '../engine/clock';
import { type Call, notFound, originOf, refuse, type Subsystem, tenantOf } from '../engine/http';
import { kept } from '../engine/kept';
import { page } from '../engine/page';
import type { Rider } from '../riders/riders';
import type { Tenant } from '../tenants/tenant';

type Outcome = 'success' | 'pending' | 'fail';

/** What is sold to whom. A rider has only one open purchase of the same thing. */
interface Sale {
  rider: Rider;
  code: string;
}

interface Terms {
  refused?(): void;
  /** Whether the app shows the page inside itself, and sees where it goes. */
  isInside?: boolean;
  sale?: Sale;
}

/** Something that a rider finishes on a bank's or wallet's own page. */
interface Order extends Terms {
  title: string;
  /** The address of the app to which the page leads back. */
  back: string;
  paid(): void;
  /** The time until which the order can be paid; what is approved or confirmed later is not charged. */
  until: number;
  /** The rider's answer. It can't be given twice: a rider who opens the page again is led back. */
  outcome?: Outcome;
}

const ordersOf = kept((_tenant: Tenant) => new Map<string, Order>());

const underWay = kept((_tenant: Tenant): { order: Order; doneAt: number }[] => []);

function settleOrders(tenant: Tenant) {
  const payments = underWay(tenant);
  const now = tenant.clock.now();
  const done = payments.filter(({ doneAt }) => doneAt <= now);
  for (const payment of done) {
    payments.splice(payments.indexOf(payment), 1);
    finish(payment.order, payment.doneAt);
  }
}

/**
 * Ends an order that the bank has confirmed. When nobody waits for it any longer, the rider gets the money
 * back.
 */
function finish(order: Order, at: number) {
  order.outcome = at < order.until ? 'success' : 'fail';
  if (order.outcome === 'success') order.paid();
  else order.refused?.();
}

/**
 * Closes open orders before the same thing is sold again. A payment that the bank has begun must end first.
 */
export function closeOrders(tenant: Tenant, { rider, code }: Sale) {
  const isSame = ({ sale }: Order) => sale?.rider === rider && sale.code === code;
  const now = tenant.clock.now();
  if (underWay(tenant).some(({ order }) => isSame(order) && now < order.until)) {
    refuse(409, 'PM409', 'Your bank is still confirming your last payment. Please wait a few minutes.');
  }
  for (const order of ordersOf(tenant).values()) if (isSame(order)) order.outcome ??= 'fail';
}

/**
 * The address to which a page leads back. Browsers say in one of two headers where the app runs; a phone has
 * the operator's own links.
 */
function appAddress(c: Call) {
  const page = c.req.header('origin') ?? c.req.header('referer');
  return page ? `${new URL(page).origin}/` : c.var.tenant.appLink;
}

/**
 * Opens a page on which the rider pays or confirms, and gives its address. What was ordered happens when the
 * rider says yes there.
 */
export function openOrder(
  c: Call,
  title: string,
  route: 'addPayment' | 'buyPackage' | 'buyRidePass',
  paid: () => void,
  terms: Terms = {},
): string {
  const key = randomUUID();
  const { clock, settings } = c.var.tenant;
  const minutes = Number(settings['payment.methods']?.asyncPaymentMinutesToProcess ?? 10);
  const until = clock.now() + minutes * MINUTE;
  const app = terms.isInside ? c.var.tenant.appLink : appAddress(c);
  ordersOf(c.var.tenant).set(key, { ...terms, title, back: app + route, paid, until });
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
      ordersOf(tenantOf(c)).get(c.req.param('key') ?? '') ?? notFound('This payment');

    const leadBack = (c: Call, { back, isInside, outcome = 'fail' }: Order) => {
      const address = back + queries[outcome];
      if (!isInside) return c.redirect(address, 303);
      const next = JSON.stringify(address);
      const goOn = `if (parent === window) location = ${next}; else parent.postMessage({ navigate: ${next} }, '*');`;
      return page(c, 'Thank you', html`<h1>Back to the app …</h1><script>${raw(goOn)}</script>`);
    };

    routes.get('/pages/:tenant/bank/:key', (c) => {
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

    routes.post('/pages/:tenant/bank/:key', async (c) => {
      const order = orderOf(c);
      const { outcome } = await c.req.parseBody();
      if (order.outcome) return leadBack(c, order);
      const tenant = tenantOf(c);
      const now = tenant.clock.now();
      if (outcome === 'success') finish(order, now);
      else if (outcome === 'pending') {
        order.outcome = 'pending';
        underWay(tenant).push({ order, doneAt: now + tenant.rules.bankSeconds * SECOND });
      } else {
        order.outcome = 'fail';
        order.refused?.();
      }
      return leadBack(c, order);
    });
  },
};
