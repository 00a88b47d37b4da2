import { markOnboardingBlocked } from '#/backend/onboarding/session';
import { logoutUser } from '#/foundation/actions/auth';
import { analytics } from '#/foundation/analytics';
import { END_ASYNC_PAYMENT } from '#/foundation/constants';
import { now } from '#/foundation/dates/clock';
import { readStoredTime } from '#/foundation/dates/stored-time';
import { NavigationService, navigationRef } from '#/foundation/navigation';
import * as payment from '#/payment/actions';
import { forgetAlerts, openAlert } from '#/platform/alert';
import { handles } from '#/platform/browser/handles';
import { stripeSheet } from '#/platform/payment-sheets';
import { getAllBusinesses } from '#/profile/business/state';
import { type Control, createOperator, marksIn, openApp, pass, uninstallApp } from '#tests/app';

const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function start(rider = 'demo', prepare: (control: Control) => void = () => {}) {
  const operator = createOperator({ vehicles: 20 });
  prepare(operator.control);
  const app = await openApp(operator);
  const track = jest.spyOn(analytics, 'track');
  await app.start();
  await app.signIn(rider);
  await pass(5000);
  const { control } = operator;
  const forget = () => {
    operator.state.requests.length = 0;
    for (const list of [handles.openedLinks, handles.crashReports]) list.length = 0;
    navigate.mockClear();
    track.mockClear();
    forgetAlerts();
  };
  forget();
  return {
    ...app,
    control,
    forget,
    async ask(...actions: Parameters<typeof app.dispatch>[0][]) {
      for (const action of actions) app.dispatch(action);
      await pass();
    },
    /** What the rider does on the page that was opened last. */
    async answerPage(outcome: 'success' | 'fail') {
      const headers = { 'content-type': 'application/x-www-form-urlencoded' };
      const body = `outcome=${outcome}`;
      await operator.app.request(handles.openedLinks.at(-1) ?? '', { method: 'POST', headers, body });
    },
    asked: (call: string) => control.received(call).length,
    opened: () => navigate.mock.calls.map(([route]) => route),
    tracked: () => track.mock.calls as unknown[][],
    sources: () => app.state().payment.creditCards.cards.map(({ last4, type }) => last4 ?? type),
  };
}
const usesProvider = (provider: string) => (control: Control) =>
  control.setSetting('payment.methods', { provider });

const NUMBER = '5555444433331111';
const holds = (value: unknown, ...texts: string[]) =>
  texts.some((text) => JSON.stringify(value).includes(text));
const adyenCard = {
  number: NUMBER,
  expiryMonth: '07',
  expiryYear: '2031',
  cvv: '987',
  securityCode: '987',
  holderName: 'Demo Rider',
};
const checkoutCard = {
  type: 'card' as const,
  number: NUMBER,
  expiry_month: 7,
  expiry_year: 31,
  cvv: '987',
  name: 'Demo Rider',
};
const newCard: Record<string, (of?: { userGroupId: number }) => { type: string }> = {
  ADYEN: (of) => payment.getAdyenToken({ cardInfo: adyenCard, ...of }),
  CHECKOUT: (of) => payment.getCheckoutToken({ cardInfo: checkoutCard, ...of }),
};

describe.each(Object.entries(newCard))('a card that goes through %s', (provider, add) => {
  const name = provider.toLowerCase();

  test('is added, and its number and token are kept nowhere', async () => {
    const { ask, asked, control, state, sources, tracked, opened } = await start(
      'demo',
      usesProvider(provider),
    );
    await ask(add());
    await pass(20_000);
    expect(sources()).toEqual(['4242', '5100', 'PAYPAL', '1111']);
    expect([asked('POST /payment/cc'), opened()]).toEqual([1, ['Map']]);
    expect(tracked()).toContainEqual(['payment_method_added', { provider: name, context: 'wallet' }]);
    expect(marksIn(state().payment)).toEqual([]);
    expect(holds(state(), NUMBER, 'orvanti_', 'tok_')).toBe(false);
    expect(holds(control.received(), NUMBER)).toBe(false);
  });

  test('belongs to the company that it was added for', async () => {
    const { ask, state, sources, opened } = await start('business', usesProvider(provider));
    await ask(getAllBusinesses());
    const userGroupId = state().business.getAllBusinesses.businesses[0]?.id as number;
    await ask(add({ userGroupId }), payment.getCreditCards());
    await pass();
    const { businessCards } = state().payment.businessCreditCards;
    expect(businessCards.map(({ last4 }) => last4)).toEqual(['1111']);
    expect([sources().length, opened()]).toEqual([3, ['BusinessPayment']]);
  });

  test('leaves the form free when the provider refuses it, and the rider is told', async () => {
    const { ask, state, asked, intercept, tracked } = await start('demo', usesProvider(provider));
    // No provider takes a card without its public key.
    intercept(async ({ url }) =>
      url.endsWith('/payment/cc') ? Response.json({ publicKey: '' }) : undefined,
    );
    await ask(add());
    expect(openAlert()?.title).toBe('Payment source could not be added');
    expect([marksIn(state().payment), asked('POST /payment/cc')]).toEqual([[], 0]);
    const reason = expect.any(String);
    expect(tracked()).toContainEqual(['payment_method_add_failed', { provider: name, reason }]);
    expect(holds([state(), handles.crashReports], NUMBER)).toBe(false);
  });
});

test('a card on its way to the provider is not added to whoever signs in next', async () => {
  const { ask, asked, dispatch, intercept, signIn } = await start('demo', usesProvider('CHECKOUT'));
  let arrive = () => {};
  const waiting = new Promise<undefined>((resolve) => {
    arrive = () => resolve(undefined);
  });
  intercept(async ({ url }) => (url.endsWith('/card-tokens') ? waiting : undefined));
  await ask(payment.getCheckoutToken({ cardInfo: checkoutCard }));
  dispatch(logoutUser());
  await signIn('unpaid');
  arrive();
  await pass(10_000);
  expect(asked('POST /payment/cc')).toBe(0);
});

const page = 'https://bank.example/1';
test.each([
  ['a page', 200, { redirectToUrl: page }, 1],
  ['no page', 200, { redirectToUrl: '' }, 0],
  ['a page, though it was created', 201, { redirectToUrl: page }, 0],
])('a new card answered with %s', async (_, status, body, pages) => {
  const { ask, control, state, opened, tracked } = await start();
  control.fail({ method: 'POST', path: '/payment/cc', status, body });
  await ask(payment.addCreditCard({ token: 'tok_4242' }));
  await pass(20_000);
  expect([handles.openedLinks.length, opened().length]).toEqual([pages, 1 - pages]);
  expect(tracked().some(([name]) => name === 'payment_method_added')).toBe(!pages);
  expect(state().payment.addCreditCard).toMatchObject({ inProgress: false, card: pages ? {} : body });
});

test.each([
  ['after it was stored', 'after', 4, 'Payment source added'],
  ['before it was stored', 'before', 3, 'Slow internet connection'],
] as const)(
  'a card whose answer got lost %s is told as what it is, and sent once',
  async (_, lost, count, title) => {
    const { ask, asked, control, sources, state } = await start();
    await ask(payment.getCreditCards());
    control.fail({ method: 'POST', path: '/payment/cc', lost });
    await ask(payment.addCreditCard({ token: 'tok_1881' }), payment.addCreditCard({ token: 'tok_1881' }));
    for (let second = 0; second < 90; second++) await pass(1000);
    await ask(payment.getCreditCards());
    expect([sources().length, openAlert()?.title, asked('POST /payment/cc')]).toEqual([count, title, 1]);
    expect(marksIn(state().payment)).toEqual([]);
  },
);

test('a card that never arrived is sent again, whatever was added meanwhile', async () => {
  const { answerPage, ask, control, sources, state } = await start('business');
  const card = { token: 'tok_1881', card: '1881' };
  const company = { userGroupId: 301 };
  await ask(payment.getCreditCards(), payment.addBusinessCreditCard({ token: 'tok_1111', ...company }));
  control.fail({ method: 'POST', path: '/payment/cc', lost: 'before' });
  await ask(payment.addCreditCard(card));
  for (let second = 0; second < 30; second++) await pass(1000);
  await ask(payment.openPaypal());
  await answerPage('success');
  await pass(5000);
  await ask(payment.addBusinessCreditCard({ ...card, ...company }));
  await ask(payment.addCreditCard(card));
  await pass(5000);
  expect(sources()).toEqual(['4242', '5100', 'PAYPAL', 'PAYPAL', '1881']);
  const { businessCards } = state().payment.businessCreditCards;
  expect(businessCards.map(({ last4 }) => last4)).toEqual(['1111', '1881']);
});

test('a card whose answer got lost is found, also when it was sent while the list of cards loaded', async () => {
  const { ask, control } = await start();
  control.fail({ method: 'GET', path: '/payment', delay: 3000 });
  control.fail({ method: 'POST', path: '/payment/cc', lost: 'after' });
  await ask(payment.getCreditCards(), payment.addCreditCard({ token: 'tok_1881' }));
  for (let second = 0; second < 60; second++) await pass(1000);
  expect(openAlert()?.title).toBe('Payment source added');
});

test('of a card whose answer got lost nobody says that it was added while the older ones aren’t known', async () => {
  const { ask, control } = await start();
  control.fail({ method: 'GET', path: '/payment', status: 500, times: 2 });
  await ask(payment.getCreditCards());
  forgetAlerts();
  control.fail({ method: 'POST', path: '/payment/cc', lost: 'before' });
  await ask(payment.addCreditCard({ token: 'tok_1881' }));
  for (let second = 0; second < 60; second++) await pass(1000);
  expect(openAlert()?.title).toBe('Slow internet connection');
});

test.each([
  ['of a company is shown where it belongs', 'business', { userGroupId: 7 }, 'BusinessPayment'],
  ['of a new rider leads them on', 'demo', {}, 'Map'],
  ['that was added in the wallet is shown there', 'demo', { routeName: 'Payment' }, undefined],
])('a card %s, also when the phone ends the app at the bank', async (_, rider, params, screen) => {
  const { ask, control, forget, opened, operator } = await start(rider);
  markOnboardingBlocked();
  const front = jest.spyOn(navigationRef, 'isReady').mockReturnValue(true);
  const route = jest.spyOn(navigationRef, 'getCurrentRoute');
  route.mockReturnValue({ key: '', name: 'AddCreditCard', params });
  control.fail({ method: 'POST', path: '/payment/cc', status: 200, body: { redirectToUrl: page } });
  await ask(payment.addCreditCard({ token: 'tok_4242' }));
  const reopened = await openApp(operator);
  route.mockReturnValue({ key: '', name: 'Payment' });
  forget();
  await reopened.start();
  reopened.dispatch(payment.leftBank());
  await pass(5000);
  expect(opened()).toEqual(screen ? [screen] : []);
  expect(reopened.state().openChanges).toEqual({});
  for (const spy of [front, route]) spy.mockRestore();
});

test('a card that is stored late is told, and calls nobody back to what they have left', async () => {
  let isThere = true;
  const staying = jest.spyOn(NavigationService, 'stayHere').mockImplementation(() => () => isThere);
  const { control, ask, opened, forget } = await start('business');
  for (const hasLeft of [false, true]) {
    isThere = true;
    forget();
    control.fail({ path: '/payment/applepay', delay: 9000 });
    await ask(payment.addApplePay({ token: 'tok_4242', routeName: 'Payment' }));
    isThere = !hasLeft;
    await pass(20_000);
    expect(openAlert()?.title).toBe('Payment source added');
    expect(opened()).toEqual(hasLeft ? [] : ['Payment']);
  }
  staying.mockRestore();
});

test('a refused card is told once, by the operator', async () => {
  const { ask, state, opened } = await start();
  await ask(payment.addCreditCard({ token: 'declined' }));
  expect(openAlert()?.message).toBe('Your bank has refused this card. (PM110)');
  expect(state().payment.addCreditCard).toMatchObject({ inProgress: false, errors: { status: 402 } });
  expect(opened()).toEqual([]);
});

test.each([
  ['Stripe', payment.getStripeSetup],
  ['Apcopay', payment.getApcoPayment],
])('riders who wait for the form of %s are told when it can’t be loaded', async (_, load) => {
  const { ask, control } = await start();
  control.fail({ method: 'GET', path: '/payment/cc', lost: 'before', times: 5 });
  await ask(load());
  await pass(10_000);
  expect(openAlert()?.title).toBe('Slow internet connection');
});

describe('the sheet of Stripe', () => {
  const show = async ({ ask, state, operator }: Awaited<ReturnType<typeof start>>) => {
    jest
      .spyOn(globalThis, 'fetch')
      .mockImplementation(async (url, init) => operator.app.fetch(new Request(String(url), init)));
    await ask(payment.getStripeSetup());
    const {
      publicKey = '',
      clientSecret,
      merchantDisplayName,
    } = state().payment.stripePayment.stripeSetup ?? {};
    await stripeSheet.start({ publishableKey: publicKey });
    await stripeSheet.prepare({
      merchantDisplayName: String(merchantDisplayName),
      setupIntentClientSecret: String(clientSecret),
      allowsDelayedPaymentMethods: true,
      returnURL: '',
    });
    return stripeSheet.present();
  };

  test.each([
    ['Payment', ['Payment'], 'wallet'],
    ['SignUpAllPayment', ['Tutorial'], 'signup'],
  ])('adds a source from %s, of which the operator hears later', async (routeName, routes, context) => {
    const app = await start('unpaid');
    const { ask, asked, sources, tracked, opened, forget } = app;
    expect(await show(app)).toEqual({});
    forget();
    await ask(payment.confirmStripePayment({ routeName }));
    expect([asked('GET /customers'), opened()]).toEqual([1, []]);
    await pass(1000);
    expect(tracked()).toContainEqual(['payment_method_added', { provider: 'stripe', context }]);
    await pass(20_000);
    expect([sources(), opened()]).toEqual([['4242'], routes]);
  });

  test('adds nothing when the rider closes it', async () => {
    const app = await start('unpaid');
    handles.paymentSheet = 'cancel';
    expect(await show(app)).toMatchObject({ error: { code: 'Canceled' } });
    handles.paymentSheet = 'pay';
    await pass(5000);
    await app.ask(payment.getCreditCards());
    expect(app.sources()).toEqual([]);
  });

  test('is confirmed ten times at most', async () => {
    const { ask, asked, tracked, opened } = await start('unpaid');
    await ask(payment.confirmStripePayment({ routeName: 'Payment' }));
    for (let second = 0; second < 15; second++) await pass(1000);
    expect([asked('GET /customers'), opened(), tracked()]).toEqual([10, ['Payment'], []]);
  });
});

describe('PayPal', () => {
  const connect = async ({ ask, answerPage }: Awaited<ReturnType<typeof start>>) => {
    await ask(payment.openPaypal());
    await answerPage('success');
  };

  test('of a company is shown where it belongs', async () => {
    const { ask, opened } = await start('business');
    const front = jest.spyOn(navigationRef, 'isReady').mockReturnValue(true);
    const route = jest.spyOn(navigationRef, 'getCurrentRoute');
    route.mockReturnValue({ key: '', name: 'AddNewPayment', params: { userGroupId: 301 } });
    await ask(payment.openPaypal({ userGroupId: 301 }));
    route.mockReturnValue({ key: '', name: 'Payment' });
    await ask(payment.leftBank());
    await pass(5000);
    expect(opened()).toEqual(['BusinessPayment']);
    for (const spy of [front, route]) spy.mockRestore();
  });

  test('is looked for until the operator has heard of it', async () => {
    const app = await start('unpaid');
    await connect(app);
    await app.ask(payment.scheduleGetCreditCards());
    expect(app.sources()).toEqual([]);
    await pass(30_000);
    expect([app.sources(), app.asked('GET /payment')]).toEqual([['PAYPAL'], 2]);
  });

  test('is given up after half a minute, and at once after a logout', async () => {
    const { ask, asked } = await start('unpaid');
    await ask(payment.scheduleGetCreditCards());
    for (let second = 0; second < 40; second++) await pass(1000);
    expect(asked('GET /payment')).toBe(6);
    await ask(payment.scheduleGetCreditCards(), logoutUser());
    await pass(30_000);
    expect(asked('GET /payment')).toBe(7);
  });

  test('gives a new rider ten minutes', async () => {
    const { ask, opened } = await start('unpaid');
    await ask(payment.processPaypalCard());
    expect(await readStoredTime(END_ASYNC_PAYMENT)).toBe(now() + 600_000);
    expect(opened()).toEqual(['SignUpProcessed']);
  });
});

test('the rider’s own cards don’t pay for their company', async () => {
  const { ask, state, sources } = await start('business');
  await ask(payment.getCreditCards(), getAllBusinesses());
  expect(sources()).toHaveLength(3);
  const { businessCreditCards } = state().payment;
  expect(businessCreditCards).toMatchObject({ businessCards: [], inProgress: false, errors: {} });
});

test('a source becomes the first one, or goes', async () => {
  const { ask, state, sources, control } = await start();
  await ask(payment.getCreditCards());
  const [visa, master] = state().payment.creditCards.cards.map(({ id }) => id) as [string, string];
  const closeModal = jest.fn();
  await ask(payment.setPaymentDefault({ sourceId: master, closeModal }));
  expect(sources()).toEqual(['5100', '4242', 'PAYPAL']);
  await ask(payment.deletePaymentSource({ sourceId: visa, closeModal }));
  expect([sources(), closeModal.mock.calls.length]).toEqual([['5100', 'PAYPAL'], 2]);

  // A dialog that asks for something that failed stays open.
  control.fail({ method: 'DELETE', path: '/payment', status: 500 });
  await ask(payment.deletePaymentSource({ sourceId: master, closeModal }));
  expect([sources().length, closeModal.mock.calls.length]).toEqual([2, 2]);
});

test.each([
  ['the rider', 'removes a card', payment.deletePaymentSource, '5100', '4242 PAYPAL 1881 3005'],
  ['the rider', 'prefers a card', payment.setPaymentDefault, '5100', '5100 4242 PAYPAL 1881 3005'],
  ['a company', 'removes a card', payment.deleteBusinessPaymentSource, '3005', '4242 5100 PAYPAL 1881'],
  ['a company', 'prefers a card', payment.setBusinessPaymentDefault, '3005', '4242 5100 PAYPAL 3005 1881'],
])(
  '%s %s, and nobody reads that it failed when only the answer got lost',
  async (payer, _, change, last4, left) => {
    const { ask, intercept, operator, state } = await start('business');
    await ask(payment.getCreditCards(), getAllBusinesses());
    const userGroupId = Number(state().business.getAllBusinesses.businesses[0]?.id);
    for (const token of ['tok_1881', 'tok_3005'])
      await ask(payment.addBusinessCreditCard({ token, userGroupId }));
    const sources = () => {
      const { creditCards, businessCreditCards } = state().payment;
      return [...creditCards.cards, ...businessCreditCards.businessCards];
    };
    const sourceId = String(sources().find((source) => source.last4 === last4)?.id);
    intercept(async (request) => {
      if (request.method === 'GET') return undefined;
      await operator.app.fetch(new Request(request.url, request));
      throw new TypeError('Network request failed');
    });
    await ask(change({ sourceId, userGroupId: payer === 'a company' ? userGroupId : 0 }));
    await pass(5000);
    expect(sources().map((source) => source.last4 ?? source.type)).toEqual(left.split(' '));
    expect(openAlert()).toBeNull();
  },
);

test.each([
  ['removes', (sourceId: string) => payment.deletePaymentSource({ sourceId })],
  ['adds', () => payment.addCreditCard({ token: 'tok_1881' })],
])(
  'a rider who %s a card where no answer comes any more hears so within half a minute',
  async (_, change) => {
    const { ask, intercept, state } = await start();
    await ask(payment.getCreditCards());
    intercept(() => new Promise(() => {}));
    await ask(change(String(state().payment.creditCards.cards[0]?.id)));
    for (let second = 0; second < 30; second++) await pass(1000);
    expect(openAlert()?.title).toBe('Slow internet connection');
  },
);

test.each([
  ['IDEAL', 1, ['Map']],
  ['GENERIC', 0, ['PaymentWebView']],
  ['APAYA', 0, ['PaymentWebView']],
])('a package is paid with %s', async (pushMethod, pages, routes) => {
  const { ask, control, opened, state } = await start('demo', (operator) =>
    operator.setSetting('payment.methods', { asyncPaymentMinutesToProcess: 25 }),
  );
  const closeDialog = jest.fn();
  await ask(payment.postAsyncPayment({ packageCode: 'CREDIT20', pushMethod, branchId: 2, closeDialog }));
  await pass(20_000);
  expect([handles.openedLinks.length, opened()]).toEqual([pages, routes]);
  expect(closeDialog).toHaveBeenCalledTimes(1);
  expect(await readStoredTime(END_ASYNC_PAYMENT)).toBe(now() + 25 * 60_000 - 20_000);
  const body = { packageCode: 'CREDIT20', pushMethod, branchId: 2 };
  expect(control.received('POST /packages/buy')[0]?.body).toEqual(body);
  expect(state().payment.postAsyncPayment.inProgress).toBe(false);
});

test('a bank that gives no page leaves the rider where they are', async () => {
  const { ask, control, opened, state, tracked } = await start();
  control.fail({ path: '/packages/buy', empty: true });
  await ask(payment.postAsyncPayment({ packageCode: 'SIGNUP', pushMethod: 'IDEAL' }));
  await pass(3000);
  expect([state().payment.postAsyncPayment.inProgress, opened()]).toEqual([false, []]);
  expect(tracked().map(([name]) => name)).toEqual(['purchase_started', 'purchase_failed']);
  expect(await readStoredTime(END_ASYNC_PAYMENT)).toBe(0);
});

test('invoices are paid together, and those that can’t be stay', async () => {
  const { ask, control, state, opened } = await start('owing');
  const unpaid = () => state().payment.unpaidInvoices.invoices.map(({ title }) => title);
  control.fail({ path: '/invoices/retry', status: 402 });
  await ask(payment.payUnpaidInvoices());
  expect([unpaid(), opened()]).toEqual([['Ride to the harbour', 'Cleaning'], []]);
  forgetAlerts();
  await ask(payment.payUnpaidInvoices());
  expect([unpaid(), opened()]).toEqual([['Cleaning'], ['Payment']]);
  expect(openAlert()?.message).toBe('Thank you for paying your invoices.');
});

test('invoices whose payment was not answered are asked for before the rider is told', async () => {
  const { ask, control, asked } = await start('owing');
  await ask(payment.requestUnpaidInvoices());
  control.fail({ path: '/invoices/retry', lost: 'after' });
  await ask(payment.payUnpaidInvoices(), payment.payUnpaidInvoices());
  for (let second = 0; second < 90; second++) await pass(1000);
  expect([openAlert()?.message, asked('POST /invoices/retry')]).toEqual([
    'Thank you for paying your invoices.',
    1,
  ]);
});

test('invoices paid behind a gateway that gave up count as paid, and who went on isn’t called back', async () => {
  const { ask, control, intercept, operator, opened, state } = await start('owing');
  await ask(payment.requestUnpaidInvoices());
  const isAwaited = jest.spyOn(NavigationService, 'stayHere').mockReturnValue(() => false);
  intercept(async (request) => {
    if (!request.url.endsWith('/invoices/retry')) return undefined;
    await operator.app.fetch(new Request(request.url, request));
    return new Response('<html></html>', { status: 503 });
  });
  await ask(payment.payUnpaidInvoices());
  intercept(null);
  isAwaited.mockRestore();
  expect(control.charges(control.rider('owing@fernwick.example'))).toHaveLength(1);
  expect(openAlert()?.message).toBe('Thank you for paying your invoices.');
  expect([state().payment.payInvoices.inProgress, opened()]).toEqual([false, []]);
});

describe('the balance history', () => {
  const open = async () => {
    const app = await start();
    const balanceId = Number(app.state().auth.getCustomer.customer.balances?.[0]?.id);
    const history = () => app.state().payment.balanceHistory;
    const next = () => payment.getBalanceHistory({ balanceId, pageNumber: history().nextPage });
    return { ...app, history, next };
  };

  test('comes page by page, without what moved nothing', async () => {
    const { ask, history, next } = await open();
    await ask(next());
    expect(history()).toMatchObject({ nextPage: 1, allBalancesFetched: false });
    expect(history().balanceHistoryList).toHaveLength(47);
    await ask(next());
    expect(history()).toMatchObject({ nextPage: 2, allBalancesFetched: true, inProgress: false });
    expect(history().balanceHistoryList).toHaveLength(59);
  });

  test('begins anew when it was closed before a page came', async () => {
    const { ask, history, next } = await open();
    await ask(next());
    ask(next(), payment.setInitialBalanceHistory());
    await pass(1000);
    expect(history()).toMatchObject({ balanceHistoryList: [], nextPage: 0, inProgress: false });
  });

  test('leads to the ride that was paid', async () => {
    const { ask, state, opened, control } = await start('riding');
    const rentalId = Number(state().map.allRentals[0]?.id);
    await ask(payment.redirectToSingleRentalHistory({ rentalId }));
    expect(navigate).toHaveBeenCalledWith('RideDetails', { ride: expect.objectContaining({ id: rentalId }) });
    control.fail({ path: '/rentals/*', lost: 'before' });
    await ask(payment.redirectToSingleRentalHistory({ rentalId }));
    expect([opened().length, state().payment.balanceHistory.errors.kind]).toEqual([1, 'failure']);
  });
});
