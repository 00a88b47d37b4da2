import type { ProductPackage } from '../../src/foundation/records';
import { bodyOf, numberOf, refuse, reply, riderOf, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Rider } from '../riders/riders';
import type { Tenant } from '../tenants/tenant';
import { book, checkCharge } from './charges';
import { credit } from './ledger';
import { closeOrders, openOrder } from './orders';
import { money, netOf } from './prices';
import { giveVoucher } from './vouchers';

interface Purchase {
  packageCode?: string;
  pushMethod?: string;
  /** Token for paying by what the phone holds, such as Apple Pay, in place of a stored payment method. */
  token?: string;
}

const month = { validityPeriod: 1, validityTimeUnit: 'MONTHS' };

const packages: ProductPackage[] = [
  { code: 'SIGNUP', name: 'Sign-up fee', price: 10, value: 5, monetary: true, signup: true, ...month },
  {
    code: 'CREDIT20',
    name: 'Twenty for eighteen',
    price: 20,
    discounted: true,
    discountedPrice: 18,
    discount: 0.1,
    value: 20,
    monetary: true,
    description: 'Valid on every vehicle; Never runs out',
  },
  {
    code: 'CREDIT50',
    name: 'Big wallet',
    price: 50,
    value: 60,
    monetary: true,
    highlight: true,
    description: 'Ten on top; Valid on every vehicle',
  },
  {
    code: 'MINUTES100',
    name: '100 minutes',
    price: 19,
    value: 100,
    monetary: false,
    redeemLimitByUser: 2,
    ...month,
  },
];

const priceDetails = (cents: number) => ({
  gross: money(cents),
  net: money(netOf(cents)),
  tax: money(cents - netOf(cents)),
  taxPercentage: 20,
});

const ridePasses: ProductPackage[] = [
  {
    code: 'DAYPASS',
    name: 'Day pass',
    price: 9,
    description: 'Ride all day',
    invoiceDescription: 'Twelve rides of up to half an hour.',
    priceDetails: priceDetails(900),
    numberOfRentals: 12,
    validityPeriod: 24,
    validityTimeUnit: 'HOURS',
  },
  {
    code: 'MONTHPASS',
    name: 'Month pass',
    price: 39,
    description: 'For those who ride to work',
    invoiceDescription: 'Sixty rides of up to half an hour.',
    priceDetails: priceDetails(3900),
    numberOfRentals: 60,
    highlight: true,
    customProperties: {
      bulletPoints: { 'RidePasses.benefits.unlocks': true, 'RidePasses.benefits.town': true },
    },
    ...month,
  },
];

const all = [...packages, ...ridePasses];

const boughtBy = kept((_rider: Rider): string[] => []);

function checkLimit(rider: Rider, { code, redeemLimitByUser: most }: ProductPackage) {
  if (most && boughtBy(rider).filter((one) => one === code).length >= most) {
    refuse(409, 'P409', "You can't buy this offer again.");
  }
}

function buy(rider: Rider, product: ProductPackage) {
  boughtBy(rider).push(product.code);
  book(rider, product.name, product.discounted ? Number(product.discountedPrice) : product.price);
  const isPass = ridePasses.includes(product);
  if (!isPass && product.monetary !== false) credit(rider, 'PACKAGE', Number(product.value ?? 0));
  if (product.signup) rider.customer.signupFeeSettled = true;
  giveVoucher(rider, product, isPass);
}

/** Uses up nearly all of a day pass, as by a rider who has ridden on it today already. */
export function nearlyUsePass(rider: Rider) {
  const [pass] = ridePasses as [ProductPackage];
  giveVoucher(rider, pass, true, 1);
}

const tell = (tenant: Tenant, branchId: number, product: ProductPackage) => ({
  ...product,
  currency: tenant.currency,
  branchId,
});

export const products: Subsystem = {
  front(routes) {
    routes.get('/packages', (c) => {
      const offered = c.req.query('hasValue') === 'false' ? ridePasses : packages;
      const branchId = numberOf(c.req.query('branchId')) ?? 2;
      return reply(
        c,
        offered.map((product) => tell(c.var.tenant, branchId, product)),
      );
    });

    routes.post('/packages/buy', async (c) => {
      const rider = riderOf(c);
      const { packageCode, pushMethod, token } = await bodyOf<Purchase>(c);
      const product =
        all.find(({ code }) => code === packageCode) ?? refuse(404, 'P404', 'This offer has ended.');
      checkLimit(rider, product);
      const isPushed = c.req.query('push') !== undefined;
      if (token?.includes('declined')) refuse(402, 'PM111', 'Your bank has refused the payment.');
      if (!token && !isPushed) checkCharge(rider);
      const sale = { rider, code: product.code };
      closeOrders(c.var.tenant, sale);
      const back = ridePasses.includes(product) ? 'buyRidePass' : 'buyPackage';
      if (isPushed) {
        rider.customer.paymentState = 'PUSH_INITIATED';
        const paid = () => {
          rider.customer.paymentState = 'PUSH_COMPLETED';
          buy(rider, product);
        };
        const refused = () => {
          rider.customer.paymentState = 'NONE';
        };
        const title = `${product.name} with ${pushMethod ?? 'your bank'}`;
        const isInside = pushMethod === 'APAYA' || pushMethod === 'GENERIC';
        const url = openOrder(c, title, isInside ? 'buyPackage' : back, paid, { refused, isInside, sale });
        return reply(c, { url });
      }
      if (!c.var.tenant.rules.bankConfirms) {
        buy(rider, product);
        return reply(c, tell(c.var.tenant, 2, product));
      }
      const address = openOrder(c, product.name, back, () => buy(rider, product), { sale });
      const usesStripe = c.var.tenant.settings['payment.methods']?.provider === 'STRIPE';
      if (!usesStripe) return reply(c, { redirectUrl: address });
      const useStripeSdk = { type: 'three_d_secure_redirect', stripe_js: address };
      return reply(c, { next_action: { type: 'use_stripe_sdk', useStripeSdk } });
    });
  },
};
