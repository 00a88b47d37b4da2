import { randomUUID } from 'node:crypto';
import { html } from 'hono/html';
import { type Call, notFound, originOf, type Subsystem, tenantByUuid } from './http';
import { kept } from './kept';
import { page } from './page';
import type { Tenant } from './tenant';

type Outcome = 'success' | 'pending' | 'fail';

/** Something that a rider finishes on a bank's or wallet's own page. */
interface Order {
  title: string;
  /** The app's address that the page leads back to. */
  back: string;
  paid(): void;
}

const ordersOf = kept((_tenant: Tenant) => new Map<string, Order>());

/** Browsers say where the app runs; a phone has the operator's own links. */
const appAddress = (c: Call) =>
  c.req.header('origin') ? `${c.req.header('origin')}/` : c.var.tenant.appLink;

/** Gives the address of the page. What was ordered happens when the rider says yes there. */
export function openOrder(
  c: Call,
  title: string,
  route: 'addPayment' | 'buyPackage',
  paid: () => void,
): string {
  const key = randomUUID();
  ordersOf(c.var.tenant).set(key, { title, back: appAddress(c) + route, paid });
  return `${originOf(c)}/pages/${c.var.tenant.uuid}/bank/${key}`;
}

const queries: Record<Outcome, string> = {
  success: '?success=true',
  pending: '?pending',
  fail: '?success=false',
};

export const orders: Subsystem = {
  outside(routes) {
    const orderOf = (c: Call) =>
      ordersOf(tenantByUuid(c)).get(c.req.param('key') ?? '') ?? notFound('This payment');

    routes.get('/pages/:uuid/bank/:key', (c) => {
      const { title, back } = orderOf(c);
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
      ordersOf(tenantByUuid(c)).delete(c.req.param('key'));
      if (outcome !== 'fail') order.paid();
      return c.redirect(order.back + (queries[outcome as Outcome] ?? queries.fail), 303);
    });
  },
};
