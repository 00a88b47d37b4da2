import { randomUUID } from 'node:crypto';
import { html, raw } from 'hono/html';
import type { PaymentSource } from '../../src/foundation/records';
import { SECOND } from '../engine/clock';
import {
  bodyOf,
  type Call,
  done,
  notFound,
  originOf,
  refuse,
  reply,
  riderOf,
  type Subsystem,
} from '../engine/http';
import { kept } from '../engine/kept';
import { page } from '../engine/page';
import { type Group, ownGroup } from '../riders/groups';
import type { Rider } from '../riders/riders';
import { openOrder } from './orders';

interface HeldSource extends PaymentSource {
  /** When the operator hears of the source: providers tell it a moment after they told the rider. */
  knownFrom: number;
}

type Payer = Rider | Group;
const isRider = (payer: Payer): payer is Rider => 'customer' in payer;

const card = (brand: string, last4: string): PaymentSource => ({
  id: `card_${randomUUID().slice(0, 8)}`,
  type: 'card',
  brand,
  brandNormalized: brand.toLowerCase(),
  last4,
  expMonth: 12,
  expYear: 2031,
  state: 'ACTIVE',
  status: 'ACTIVE',
});

const paypal = (owner = 'rider@paypal.example'): PaymentSource => ({
  id: `paypal_${randomUUID().slice(0, 8)}`,
  type: 'PAYPAL',
  brand: 'PAYPAL',
  owner,
  state: 'ACTIVE',
  status: 'ACTIVE',
});

/** The payment sources of a rider or a company; the default comes first. */
const heldBy = kept((payer: Payer): HeldSource[] => {
  const isPaying = isRider(payer) && payer.customer.paymentState === 'SOURCE_ADDED';
  return isPaying
    ? [card('Visa', '4242'), card('mc', '5100'), paypal()].map((one) => ({ ...one, knownFrom: 0 }))
    : [];
});

function addSource(payer: Payer, source: PaymentSource, now: number, afterSeconds = 0) {
  heldBy(payer).push({ ...source, knownFrom: now + afterSeconds * SECOND });
}

const sourcesOf = (payer: Payer, now: number) => heldBy(payer).filter(({ knownFrom }) => knownFrom <= now);

/** Brings the rider's payment state up to date with their sources; a push payment stands on its own. */
function settlePaymentState(rider: Rider) {
  const { customer, tenant } = rider;
  const hasSource = sourcesOf(rider, tenant.clock.now()).length > 0;
  if (hasSource) customer.paymentState = 'SOURCE_ADDED';
  else if (customer.paymentState === 'SOURCE_ADDED') customer.paymentState = 'NONE';
  customer.paymentSourceIsAvailable = hasSource;
}

export function checkPayable(rider: Rider) {
  if (sourcesOf(rider, rider.tenant.clock.now()).length === 0) {
    refuse(402, 'U143', 'Please add a payment method first.');
  }
}

function payerOf(c: Call): Payer {
  const rider = riderOf(c);
  const id = c.req.query('userGroupId');
  return id ? ownGroup(rider, id) : rider;
}

const providerOf = (c: Call) => c.var.tenant.settings['payment.methods']?.provider ?? 'STRIPE';

/**
 * Cards that are being added in a provider's sheet inside the app. The sheet reports here, as the real one
 * would to the operator.
 */
const setups = kept((_state: object) => new Map<string, () => void>());

/** The provider's public key. Everybody who adds a card knows it: it only says for which operator. */
const CARD_KEY = 'pk_fernwick';

const setupOf: Record<string, (c: Call, payer: Payer) => Record<string, unknown>> = {
  STRIPE: (c, payer) => {
    const secret = `seti_${randomUUID()}`;
    const { clock } = c.var.tenant;
    setups(c.var.state).set(secret, () => addSource(payer, card('Visa', '4242'), clock.now(), 1));
    return {
      // The stand-in for the sheet posts to this address and the secret when the rider agreed.
      publicKey: `${originOf(c)}/services/payment-sheet/`,
      merchantIdentifier: 'merchant.app.fernwick',
      countryCode: 'AT',
      merchantDisplayName: c.var.tenant.name,
      clientSecret: secret,
      env: 'TEST',
    };
  },
  ADYEN: () => ({ publicKey: '10001|fernwick-development-key' }),
  CHECKOUT: (c) => ({ publicKey: CARD_KEY, url: `${originOf(c)}/services/card-tokens` }),
  APCOPAY: (c, payer) => {
    const reference = randomUUID();
    const { clock } = c.var.tenant;
    setups(c.var.state).set(reference, () => addSource(payer, card('Visa', '4242'), clock.now()));
    return {
      url: `${originOf(c)}/pages/card-form`,
      xml: `<Transaction><Lang>"en" & more</Lang><ORef>${reference}</ORef></Transaction>`,
    };
  },
  GENERIC_REDIRECT: (c, payer) => ({
    redirectUrl: openOrder(c, 'Add a card', 'addPayment', () =>
      addSource(payer, card('Visa', '4242'), c.var.tenant.clock.now(), 1),
    ),
  }),
};

/** Refuses plain card numbers, which must stay with the card provider. */
function checkToken(token: string) {
  if (!token.trim() || /^[\d\s-]+$/.test(token)) {
    refuse(400, 'PM400', "We couldn't read your card. Please try again.", 'This is no card token');
  }
}

/** Last digits of cards to try things with: 4000 0000 0000 0002 and 4000 0000 0000 3220. */
const DECLINED = '0002';
const SEEN_BY_BANK = '3220';

/**
 * Adds a card by its token, which ends in the card's last digits. One that holds "3ds" is sent to the bank
 * first.
 */
function addCard(c: Call, payer: Payer, token: string, source: PaymentSource) {
  const add = () => addSource(payer, source, c.var.tenant.clock.now());
  if (token.includes('3ds') || source.last4 === SEEN_BY_BANK) {
    return reply(c, { redirectToUrl: openOrder(c, 'Confirm your card', 'addPayment', add) });
  }
  add();
  return reply(c, { id: source.id });
}

export const payments: Subsystem = {
  settleRider: settlePaymentState,
  front(routes) {
    routes.get('/payment', (c) =>
      reply(
        c,
        sourcesOf(payerOf(c), c.var.tenant.clock.now()).map(({ knownFrom: _knownFrom, ...source }) => source),
      ),
    );

    const take = async (c: Call) => {
      const sources = heldBy(payerOf(c));
      const { sourceId } = await bodyOf<{ sourceId?: string }>(c);
      const index = sources.findIndex(({ id }) => id === sourceId);
      const [source] = index < 0 ? [] : sources.splice(index, 1);
      return { sources, source: source ?? notFound('This payment method') };
    };
    routes.put('/payment', async (c) => {
      const { sources, source } = await take(c);
      sources.unshift(source);
      return done(c);
    });
    routes.delete('/payment', async (c) => {
      await take(c);
      return done(c);
    });

    routes.get('/payment/cc', (c) => {
      const setup = setupOf[String(providerOf(c))] ?? setupOf.STRIPE;
      return reply(c, setup?.(c, payerOf(c)));
    });

    routes.post('/payment/cc', async (c) => {
      const payer = payerOf(c);
      const { token = '' } = await bodyOf<{ token?: string }>(c);
      // This provider has told the operator of the card itself: the app only says that the rider is done.
      if (!token && providerOf(c) === 'APCOPAY') return done(c);
      checkToken(token);
      const last4 = /(\d{4})\D*$/.exec(token)?.[1] ?? '4242';
      if (token.includes('declined') || last4 === DECLINED)
        refuse(402, 'PM110', 'Your bank has refused this card.');
      return addCard(c, payer, token, card('Visa', last4));
    });

    routes.post('/payment/applepay', async (c) => {
      const payer = payerOf(c);
      const { token = '' } = await bodyOf<{ token?: string }>(c);
      checkToken(token);
      return addCard(c, payer, token, { ...card('visa_applepay', '0123'), type: 'APPLEPAY' });
    });

    routes.post('/payment/paypal', (c) => {
      const payer = payerOf(c);
      const add = () => addSource(payer, paypal(), c.var.tenant.clock.now(), 2);
      return reply(c, { url: openOrder(c, 'Connect your PayPal account', 'addPayment', add) });
    });
  },

  outside(routes) {
    const confirmOf = (c: Call, secret: string) => {
      const waiting = setups(c.var.state);
      const confirm = waiting.get(secret) ?? notFound('This payment sheet');
      waiting.delete(secret);
      return confirm;
    };
    routes.post('/services/payment-sheet/:secret', (c) => {
      const confirm = confirmOf(c, c.req.param('secret'));
      if (c.req.query('bank') !== undefined) {
        return reply(c, { url: openOrder(c, 'Confirm your card', 'addPayment', confirm) });
      }
      confirm();
      return done(c);
    });

    // The form of a provider that the app shows inside itself.
    routes.post('/pages/card-form', async (c) => {
      const { params = '' } = await c.req.parseBody();
      const reference =
        /<ORef>([\w-]+)<\/ORef><\/Transaction>$/.exec(String(params))?.[1] ??
        refuse(400, 'PG400', 'Please open this page from the app.');
      return page(
        c,
        'Your card',
        html`<h1>Your card</h1>
          <form method="post" action="/pages/card-form/${reference}"><section>
            <label>Card number <input inputmode="numeric" value="4242 4242 4242 4242" /></label>
            <button>Save</button> <button class="quiet" name="declined" value="yes">Decline</button>
          </section></form>`,
      );
    });
    routes.post('/pages/card-form/:reference', async (c) => {
      const { declined } = await c.req.parseBody();
      if (declined) return page(c, 'Declined', html`<h1>Your bank has refused this card</h1>`);
      confirmOf(c, c.req.param('reference'))();
      const saved = JSON.stringify(`${originOf(c)}/pages/card-saved`);
      const goOn = `if (parent === window) location = ${saved}; else parent.postMessage({ navigate: ${saved} }, '*');`;
      return page(c, 'Saving', html`<h1>Saving your card …</h1><script>${raw(goOn)}</script>`);
    });
    routes.get('/pages/card-saved', (c) =>
      page(c, 'Saved', html`<h1>Your card is saved</h1><p>You can close this page.</p>`),
    );

    routes.post('/services/card-tokens', async (c) => {
      if (c.req.header('authorization') !== CARD_KEY)
        return refuse(401, 'CT401', "We couldn't read your card.");
      const { number = '' } = await bodyOf<{ number?: string }>(c);
      return reply(c, { token: `tok_${randomUUID()}_${number.slice(-4)}` });
    });
  },
};
