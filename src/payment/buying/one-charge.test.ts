import { LinkingService } from '#/app/deep-links';
import { markOnboardingBlocked } from '#/backend/onboarding/session';
import { appLoaded, logoutUser, setAppState } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import {
  checkPurchases,
  closePaymentPage,
  leftBank,
  payUnpaidInvoices,
  postAsyncPayment,
  requestUnpaidInvoices,
} from '#/payment/actions';
import { buyPackage } from '#/payment/products/packages';
import { getConstraintVouchers } from '#/payment/products/vouchers';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { handles } from '#/platform/browser/handles';
import * as networkState from '#/platform/network-state';
import { createOperator, marksIn, openApp, pass, uninstallApp } from '#tests/app';
import { owe } from '../../../sandbox/money/invoices';

const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

const CODE = 'MINUTES100';
const token = (data: string) => ({ token: JSON.stringify({ data }), paymentType: 'APPLEPAY' });
const buy = (paid = {}) => buyPackage({ packageToBuy: { packageCode: CODE, ...paid } });
const push = (pushMethod: string) => postAsyncPayment({ packageCode: CODE, pushMethod });

/** What can be bought, and how. */
const purchases = {
  'a package by card': { call: '/packages/buy', ask: () => buy() },
  'a package by Apple Pay': { call: '/packages/buy', ask: () => buy(token('visa')) },
  'open invoices': { call: '/invoices/retry', ask: () => payUnpaidInvoices() },
};
/** Ways to pay that lead to a page. True where that page opens inside the app. */
const pages = { SOFORT: false, BANCONTACT: false, IDEAL: false, APAYA: true, GENERIC: true };

const startFlightMode = () =>
  jest
    .spyOn(networkState, 'fetchNetworkState')
    .mockResolvedValue({ type: 'none', isConnected: false, isInternetReachable: false, details: null });

async function start(rider = 'owing') {
  const operator = createOperator({ vehicles: 20 });
  const { control } = operator;
  const app = await openApp(operator);
  await app.start();
  await app.signIn(rider);
  await pass(5000);
  app.dispatch(requestUnpaidInvoices());
  await pass();
  navigate.mockClear();
  handles.openedLinks.length = 0;
  const paid = () => control.charges(control.rider('owing@fernwick.example')).map(({ title }) => title);
  const { state } = app;
  return {
    ...app,
    control,
    async ask(...actions: Parameters<typeof app.dispatch>[0][]) {
      for (const action of actions) app.dispatch(action);
      for (let second = 0; second < 40; second++) await pass(1000);
    },
    async answerPage(outcome: 'success' | 'pending' | 'fail') {
      const page = navigate.mock.calls.find(([route]) => route === 'PaymentWebView')?.[1] as { uri?: string };
      const headers = { 'content-type': 'application/x-www-form-urlencoded' };
      const address = page?.uri ?? handles.openedLinks.at(-1) ?? '';
      await operator.app.request(address, { method: 'POST', headers, body: `outcome=${outcome}` });
    },
    /** The number of charges, after a check that the app and the operator's books agree on them. */
    async countCharges() {
      const told = openAlert()?.title;
      app.dispatch(getConstraintVouchers());
      await pass();
      const held = state().voucher.getConstraintVouchers.vouchers ?? [];
      const isOpen = state().payment.unpaidInvoices.invoices.some(({ retryable }) => retryable);
      const known = held.filter(({ voucherableCode }) => voucherableCode === CODE).map(({ name }) => name);
      expect([...known, ...(isOpen ? [] : ['Ride to the harbour'])]).toEqual(paid());
      expect([...marksIn(state().payment), ...marksIn(state().packages)]).toEqual([]);
      return [paid().length, told];
    },
  };
}

describe.each(Object.entries(purchases))('%s', (name, { call, ask: pay }) => {
  const isInvoice = name === 'open invoices';

  test('pressed twice is paid once', async () => {
    const { ask, countCharges } = await start();
    await ask(pay(), pay());
    expect(await countCharges()).toEqual([1, 'Successful']);
  });

  test.each([
    ['after it was paid', 'after', 1, 'Successful'],
    ['before it was paid', 'before', 0, isInvoice ? 'Slow internet connection' : 'Payment processing'],
  ] as const)('whose answer got lost %s is asked for', async (_, lost, charges, title) => {
    const { ask, control, countCharges } = await start();
    control.fail({ path: call, lost });
    await ask(pay());
    expect(await countCharges()).toEqual([charges, title]);
  });

  test.each([
    ['after it was paid', true, 1, 'Successful'],
    ['before it was paid', false, 0, isInvoice ? 'Error' : 'Payment processing'],
  ] as const)('behind a gateway that gave up %s is asked for', async (_, arrives, charges, title) => {
    const { ask, countCharges, intercept, operator } = await start();
    intercept(async (request) => {
      if (!request.url.endsWith(call)) return undefined;
      if (arrives) await operator.app.fetch(new Request(request.url, request));
      return new Response('<html></html>', { status: 503 });
    });
    await ask(pay());
    intercept(null);
    expect(await countCharges()).toEqual([charges, title]);
  });

  test('costs nothing when the bank refuses the card', async () => {
    const { ask, control, countCharges } = await start();
    control.setRules({ declinesCards: true });
    await ask(name === 'a package by Apple Pay' ? buy(token('declined')) : pay());
    expect(await countCharges()).toEqual([0, 'Error']);
  });
});

test('invoices that are charged one after the other keep their key, also over a restart', async () => {
  const { ask, control, dispatch, intercept, operator, state } = await start();
  owe(control.rider('owing@fernwick.example')!, 'Second ride', 9);
  dispatch(requestUnpaidInvoices());
  await pass();
  const { invoices } = state().payment.unpaidInvoices;
  const keys: (string | null)[] = [];
  const slow = async (request: Request) => {
    // One more is paid at each look.
    if (/\/invoices\?/.test(request.url)) return Response.json(invoices.slice(Math.min(keys.length, 1)));
    if (!request.url.endsWith('/invoices/retry')) return undefined;
    keys.push(request.headers.get('idempotency-key'));
    if (keys.length < 3) return new Promise<Response>(() => {});
    return undefined;
  };
  intercept(slow);
  for (let press = 0; press < 2; press++) {
    await ask(payUnpaidInvoices());
    expect(openAlert()?.title).toBe('Slow internet connection');
    pressAlertButton('OK');
  }
  const reopened = await openApp(operator);
  await reopened.start();
  await pass(5000);
  reopened.intercept(slow);
  reopened.dispatch(requestUnpaidInvoices());
  await pass();
  reopened.dispatch(payUnpaidInvoices());
  await pass(10_000);
  expect(openAlert()?.title).toBe('Successful');
  expect(new Set(keys).size).toBe(1);
  expect(keys).toHaveLength(3);
  expect(control.charges(control.rider('owing@fernwick.example'))).toHaveLength(2);
});

test('nobody hears of a payment under way in flight mode: it never left the phone', async () => {
  const { ask, control, countCharges, setReachable, state } = await start();
  const flight = startFlightMode();
  setReachable(false);
  await ask(buy());
  expect(openAlert()?.title).toBe('Slow internet connection');
  expect(state().openPurchases).toEqual({});
  flight.mockRestore();
  setReachable(true);
  expect(await countCharges()).toEqual([0, 'Slow internet connection']);
  expect(control.received('POST /packages/buy')).toEqual([]);
});

test('a purchase that came to nothing is told though the operator takes long to say what the rider holds', async () => {
  const { ask, intercept } = await start();
  intercept(async ({ url }) => {
    if (url.includes('/vouchers')) return new Promise<Response>(() => {});
    return url.endsWith('/packages/buy') ? new Response('<html></html>', { status: 502 }) : undefined;
  });
  await ask(buy());
  expect(openAlert()?.title).toBe('Payment processing');
});

test('no purchase goes out without a press, also while nobody can say whether it worked', async () => {
  const { ask, control, countCharges } = await start();
  control.fail({ method: 'GET', path: '/vouchers', status: 500, times: 2 });
  for (let press = 0; press < 2; press++) {
    control.fail({ path: '/packages/buy', lost: 'after' });
    await ask(buy());
  }
  expect(await countCharges()).toEqual([1, 'Payment processing']);
  expect(control.received('POST /packages/buy')).toHaveLength(2);
});

describe.each(Object.entries(pages))('a package paid on the page of %s', (method, isInside) => {
  const comeBack = isInside ? [closePaymentPage()] : [setAppState('background'), setAppState('active')];
  const unpaid = isInside ? 'Canceled' : 'Payment pending';

  test.each([
    ['closed unpaid', undefined, 0, unpaid],
    ['refused there', 'fail', 0, unpaid],
    ['paid there, though no link led back', 'success', 1, 'Package buy successful'],
  ] as const)('and %s', async (_, outcome, charges, title) => {
    const { ask, answerPage, control, countCharges } = await start();
    await ask(push(method), push(method));
    if (outcome) await answerPage(outcome);
    await ask(...comeBack);
    expect(await countCharges()).toEqual([charges, title]);
    expect(control.received('POST /packages/buy')).toHaveLength(1);
  });

  test('can be bought again after an empty answer', async () => {
    const { ask, control, state } = await start();
    control.fail({ path: '/packages/buy', empty: true });
    await ask(push(method));
    pressAlertButton(openAlert()?.buttons[0]?.text ?? '');
    await ask(push(method));
    expect(state().openPurchases[CODE]?.page?.address).toMatch('/bank/');
  });

  test('costs nothing when the page never opened', async () => {
    const { ask, control, countCharges } = await start();
    control.fail({ path: '/packages/buy', lost: 'after' });
    await ask(push(method));
    expect(await countCharges()).toEqual([0, 'Slow internet connection']);
  });
});

describe('a purchase whose end nobody knows', () => {
  const leave = async ({ dispatch }: Awaited<ReturnType<typeof start>>) => {
    dispatch(setAppState('background'));
    dispatch(setAppState('active'));
    await pass(6000);
    expect(openAlert()?.title).toBe('Payment pending');
    pressAlertButton('OK');
  };

  test('goes on at the same page when pressed again', async () => {
    const app = await start();
    await app.ask(push('SOFORT'));
    await leave(app);
    app.dispatch(push('SOFORT'));
    await pass(1000);
    expect(openAlert()?.message).toBe('You will be redirected to the payment page');
    pressAlertButton('OK');
    await pass();
    const [first, again] = handles.openedLinks;
    expect(again).toBe(first);
    await app.answerPage('success');
    await app.ask(setAppState('background'), setAppState('active'));
    expect(await app.countCharges()).toEqual([1, 'Package buy successful']);
  });

  test('can be pressed again after a press while the account still loaded', async () => {
    const { ask, control, dispatch, state } = await start();
    control.fail({ method: 'GET', path: '/customers', delay: 5000 });
    dispatch(push('SOFORT'));
    await pass(2000);
    expect(handles.openedLinks).toHaveLength(1);
    await ask(push('SOFORT'));
    expect(marksIn(state().payment)).toEqual([]);
  });

  test('can be paid in another way, and then no longer on the first page', async () => {
    const app = await start();
    await app.ask(push('SOFORT'));
    await leave(app);
    await app.ask(push('BANCONTACT'));
    const [first, second] = handles.openedLinks;
    expect(second).not.toBe(first);
    await app.answerPage('success');
    handles.openedLinks.push(`${first}`);
    await app.answerPage('success');
    await app.ask(setAppState('background'), setAppState('active'));
    expect(await app.countCharges()).toEqual([1, 'Package buy successful']);
  });

  test.each([
    ['as a link has said', true, 'Payment processing', 1],
    ['as only the operator knows', false, 'Error', 2],
  ])('is not paid twice while the bank confirms it, %s', async (_, isLinked, title, calls) => {
    const app = await start();
    await app.ask(push('SOFORT'));
    app.control.setRules({ bankSeconds: 90 });
    await app.answerPage('pending');
    if (isLinked) app.dispatch(leftBank('approved'));
    else await leave(app);
    app.dispatch(push('BANCONTACT'));
    await pass(3000);
    expect(openAlert()?.title).toBe(title);
    pressAlertButton('OK');
    await app.ask();
    await pass(120_000);
    expect(await app.countCharges()).toEqual([1, 'Package buy successful']);
    expect(app.control.received('POST /packages/buy')).toHaveLength(calls);
  });

  test.each([
    ['gives the money back', 10, 2],
    ['keeps it', 60, 1],
  ])('and that the bank confirms after the time is charged once where the operator %s', async (...row) => {
    const [, minutes, calls] = row;
    const app = await start();
    app.control.setSetting('payment.methods', { asyncPaymentMinutesToProcess: minutes });
    app.control.setRules({ bankSeconds: 12 * 60 });
    await app.ask(push('SOFORT'));
    await app.answerPage('pending');
    app.dispatch(leftBank('approved'));
    // The phone sleeps, and so does the app.
    jest.setSystemTime(Date.now() + 13 * 60_000);
    await app.ask(buy());
    expect(await app.countCharges()).toEqual([1, 'Successful']);
    expect(app.control.received('POST /packages/buy')).toHaveLength(calls);
  });

  test('can be paid by card right after the return, and is told once', async () => {
    const { ask, control, countCharges } = await start();
    await ask(push('SOFORT'));
    control.fail({ path: '/packages/buy', delay: 5000 });
    await ask(setAppState('background'), setAppState('active'), buy());
    expect(await countCharges()).toEqual([1, 'Successful']);
    pressAlertButton('OK');
    expect(openAlert()).toBeNull();
  });

  test.each([
    ['Apple Pay', () => buy(token('visa')), 'Successful'],
    ['their bank', () => push('SOFORT'), 'Package buy successful'],
  ])('and that never arrived can be paid by %s at once', async (_, pay, title) => {
    const { answerPage, ask, control, countCharges } = await start();
    control.fail({ path: '/packages/buy', lost: 'before' });
    await ask(buy());
    pressAlertButton('OK');
    await ask(pay());
    if (handles.openedLinks.length) {
      await answerPage('success');
      await ask(setAppState('background'), setAppState('active'));
    }
    expect(await countCharges()).toEqual([1, title]);
  });

  test('is charged once when it is sent again, though nobody could say what the rider holds', async () => {
    const { ask, control, countCharges } = await start();
    control.fail({ path: '/vouchers', status: 503, times: 2 });
    control.fail({ path: '/packages/buy', lost: 'after' });
    await ask(buy());
    expect(openAlert()?.title).toBe('Payment processing');
    pressAlertButton('OK');
    await ask(buy());
    expect(await countCharges()).toEqual([1, 'Successful']);
  });

  test('is charged once when the next press never leaves the phone', async () => {
    const { ask, control, countCharges, setReachable } = await start();
    control.fail({ path: '/vouchers', status: 503, times: 2 });
    control.fail({ path: '/packages/buy', lost: 'after' });
    await ask(buy());
    expect(openAlert()?.title).toBe('Payment processing');
    pressAlertButton('OK');
    const flight = startFlightMode();
    setReachable(false);
    await ask(buy());
    while (openAlert()) pressAlertButton('OK');
    flight.mockRestore();
    setReachable(true);
    await ask(buy());
    expect(control.received('POST /packages/buy')).toHaveLength(2);
    expect(await countCharges()).toEqual([1, 'Successful']);
  });

  test('is told when the bank confirms it, though the operator could not say at once what the rider holds', async () => {
    const { answerPage, ask, control, countCharges } = await start();
    control.fail({ method: 'GET', path: '/vouchers', status: 502 });
    await ask(push('SOFORT'));
    await ask(leftBank('approved'));
    await answerPage('success');
    await ask();
    expect(await countCharges()).toEqual([1, 'Package buy successful']);
  });

  test('is told after a long sleep, though the first look on waking fails', async () => {
    const { answerPage, ask, control } = await start();
    await ask(push('SOFORT'));
    await ask(leftBank('approved'));
    await answerPage('success');
    jest.setSystemTime(Date.now() + 60 * 60_000);
    control.fail({ method: 'GET', path: '/vouchers', status: 502 });
    await pass(2 * 60_000);
    expect(openAlert()?.title).toBe('Package buy successful');
  });

  test.each([
    ['while the app looks', 2000, false, ['Successful']],
    ['before the app looks, and is refused,', 1000, true, ['Error', 'Package buy successful']],
  ])('and that is paid by card %s how the visit to the bank ended is told once', async (...row) => {
    const [, wait, isAtBank, told] = row;
    const { answerPage, ask, control, countCharges, dispatch } = await start();
    await ask(push('SOFORT'));
    control.setRules({ bankSeconds: 30 });
    if (isAtBank) await answerPage('pending');
    dispatch(setAppState('background'));
    dispatch(setAppState('active'));
    await pass(wait);
    control.fail({ path: '/packages/buy', delay: 10_000 });
    await ask(buy());
    await ask();
    const titles: unknown[] = [];
    for (let alert = openAlert(); alert; alert = openAlert()) {
      titles.push(alert.title);
      pressAlertButton(alert.buttons[0]?.text ?? '');
    }
    expect(titles).toEqual(told);
    expect((await countCharges())[0]).toBe(1);
  });

  test('is no longer asked for once its time is over', async () => {
    const app = await start();
    await app.ask(push('SOFORT'));
    await leave(app);
    await pass(15 * 60_000);
    app.sent();
    await pass(60 * 60_000);
    expect(app.sent()).toEqual([]);
  });

  test('is charged once by an operator who is still at it, and refuses the next press', async () => {
    const { ask, countCharges, intercept, operator } = await start();
    const late: Request[] = [];
    intercept(async (request) => {
      if (!request.url.endsWith('/packages/buy')) return undefined;
      late.push(new Request(request.url, request));
      if (late.length === 1) throw new TypeError('Network request failed');
      return Response.json({ errorCode: 'P409', userMessage: 'One moment, please.' }, { status: 409 });
    });
    await ask(buy());
    await ask(buy());
    expect(late).toHaveLength(2);
    while (openAlert()) pressAlertButton('OK');
    intercept(null);
    await operator.app.fetch(late[0]!);
    await ask(buy());
    expect(await countCharges()).toEqual([1, 'Successful']);
  });

  test('that the bank then refuses can be bought with another card', async () => {
    const { ask, control, countCharges } = await start();
    control.fail({ path: '/packages/buy', lost: 'before' });
    await ask(buy());
    control.setRules({ declinesCards: true });
    await ask(buy());
    control.setRules({ declinesCards: false });
    while (openAlert()) pressAlertButton('OK');
    await ask(buy());
    expect(await countCharges()).toEqual([1, 'Successful']);
  });

  test.each([
    ['paid', 'success', 'Package buy successful'],
    ['still unpaid', undefined, 'Payment processing'],
  ] as const)('and that a link calls paid is told as %s when it is', async (_, outcome, title) => {
    const { answerPage, ask } = await start();
    await ask(push('SOFORT'));
    if (outcome) await answerPage(outcome);
    await ask(leftBank('approved'), checkPurchases());
    await pass(5000);
    expect(openAlert()?.title).toBe(title);
  });

  test('and for which a screen gives thanks leaves the rider there, also one with an open step', async () => {
    const { answerPage, ask } = await start();
    markOnboardingBlocked();
    await ask(push('SOFORT'));
    await answerPage('success');
    navigate.mockClear();
    await ask(
      leftBank('approved'),
      checkPurchases(() => true),
    );
    expect([openAlert(), navigate.mock.calls]).toEqual([null, []]);
  });

  test('and that the bank confirms during a ride leaves the rider with it, also one with an open step', async () => {
    const { answerPage, ask } = await start('riding');
    markOnboardingBlocked();
    await ask(push('SOFORT'));
    await ask(leftBank('approved'));
    navigate.mockClear();
    await answerPage('success');
    await ask();
    expect([openAlert()?.title, navigate.mock.calls]).toEqual(['Package buy successful', []]);
  });

  test('that was never made is not called paid, whatever a link says', async () => {
    const { ask } = await start();
    await ask(leftBank('approved'), checkPurchases());
    await pass(5000);
    expect(openAlert()).toBeFalsy();
  });

  test.each([
    ['paid', 'success', 'Package buy successful'],
    ['still unpaid', undefined, 'Payment pending'],
  ] as const)('and that is %s is told after the phone has ended the app', async (_, outcome, title) => {
    const { answerPage, ask, control, operator } = await start();
    await ask(push('SOFORT'));
    if (outcome) await answerPage(outcome);
    const reopened = await openApp(operator);
    await reopened.start();
    await pass(10_000);
    expect(openAlert()?.title).toBe(title);
    reopened.dispatch(logoutUser());
    await pass(1000);
    expect(reopened.state().openPurchases).toEqual({});
    expect(control.received('POST /packages/buy')).toHaveLength(1);
  });

  test.each([
    // Only the operator can say that it is paid.
    ['buyPackage?success=true', true],
    ['wallet?success=true', true],
    ['buyRidePass?success=true', true],
    ['buyPackage?success=false', false],
    ['buyPackage', false],
    ['buyPackage?pending', true],
    ['buyPackage?success=false&pending=true', true],
    ['addPayment?success=true', true],
    ['map?success=1', true],
    ['bookings?success=true', true],
  ])('after the link %s is still open: %s', async (link, isOpen) => {
    jest.spyOn(NavigationService, 'whenReady').mockResolvedValue(undefined);
    const { ask, dispatch, state } = await start();
    await ask(push('SOFORT'));
    dispatch(appLoaded());
    await LinkingService.linkRoute(link);
    expect(Object.keys(state().openPurchases)).toEqual(isOpen ? [CODE] : []);
  });
});
