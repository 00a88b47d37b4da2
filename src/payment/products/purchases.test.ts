import { NavigationService } from '#/foundation/navigation';
import { buyPackage, getPackages, getRidePasses } from '#/payment/products/packages';
import { getConstraintVouchers, getVouchers, redeemVoucher } from '#/payment/products/vouchers';
import { forgetAlerts, openAlert } from '#/platform/alert';
import { handles } from '#/platform/browser/handles';
import { type Control, createOperator, openApp, pass, uninstallApp } from '#tests/app';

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
  await app.start();
  await app.signIn(rider);
  navigate.mockClear();
  handles.openedLinks.length = 0;
  const { state } = app;
  return {
    ...app,
    control: operator.control,
    async ask(...actions: Parameters<typeof app.dispatch>[0][]) {
      for (const action of actions) app.dispatch(action);
      await pass();
    },
    opened: () => navigate.mock.calls.map(([route]) => route),
    promotions: () => state().voucher.getVoucher.voucher.map(({ voucherableCode }) => voucherableCode),
    held: () => state().voucher.getConstraintVouchers.vouchers?.map(({ voucherableCode }) => voucherableCode),
  };
}
const buy = (packageCode: string, timePass = false) =>
  buyPackage({ packageToBuy: { packageCode, timePass } });

test('a code is worth its credit once', async () => {
  const { ask, promotions, state } = await start();
  await ask(redeemVoucher({ voucherCode: 'welcome' }));
  expect(openAlert()?.message).toBe('Successfully added a voucher');
  expect(promotions()).toEqual(['WELCOME', 'SPRING', 'SOON']);
  expect(state().payment.selectedBalance).toMatchObject({ name: 'default' });
  forgetAlerts();
  await ask(redeemVoucher({ voucherCode: 'welcome' }));
  expect(openAlert()?.message).toMatch(/already used/);
  expect(state().voucher.redeemVoucher.inProgressRedeem).toBe(false);
});

test('a code whose answer got lost is asked for, and counts once', async () => {
  const { ask, control, promotions, state } = await start();
  control.fail({ path: '/vouchers/redeem', lost: 'after' });
  await ask(redeemVoucher({ voucherCode: 'welcome' }), redeemVoucher({ voucherCode: 'welcome' }));
  await pass(5000);
  expect([openAlert()?.message, promotions()[0]]).toEqual(['Successfully added a voucher', 'WELCOME']);
  expect(control.received('POST /vouchers/redeem')).toHaveLength(1);
  expect(state().voucher.redeemVoucher.inProgressRedeem).toBe(false);
});

test.each([
  ['that has arrived is known to be the rider’s own', 'after'],
  ['that never arrived is redeemed, whatever the rider has bought meanwhile,', 'before'],
] as const)('a code %s when it is sent again', async (_, lost) => {
  const { ask, control, intercept, promotions } = await start();
  let isDead = false;
  intercept(async ({ headers, method, url }) => {
    headers.delete('Idempotency-Key');
    if (isDead && method === 'GET' && url.includes('/vouchers'))
      throw new TypeError('Network request failed');
    isDead ||= url.includes('/redeem');
    return undefined;
  });
  control.fail({ path: '/vouchers/redeem', lost });
  await ask(redeemVoucher({ voucherCode: 'welcome' }));
  await pass(10_000);
  expect(openAlert()?.title).toBe('Slow internet connection');

  intercept(async ({ headers }) => void headers.delete('Idempotency-Key'));
  if (lost === 'before') await ask(buy('CREDIT20'));
  forgetAlerts();
  await ask(redeemVoucher({ voucherCode: 'welcome' }));
  expect([openAlert()?.message, promotions()[0]]).toEqual(['Successfully added a voucher', 'WELCOME']);
});

test('a code that never arrived is not called added because the vouchers before it were missing', async () => {
  const { ask, control } = await start();
  control.fail({ method: 'GET', path: '/vouchers', empty: true });
  control.fail({ path: '/vouchers/redeem', lost: 'before' });
  await ask(redeemVoucher({ voucherCode: 'welcome' }));
  await pass(5000);
  expect(openAlert()?.title).toBe('Slow internet connection');
});

test.each([
  ['is told so at the map', [], 'Map', 'Successfully added a voucher'],
  [
    'goes on with the next step, and nothing covers it',
    [{ type: 'profile_name' }],
    'FirstAndLastName',
    undefined,
  ],
])('a new rider whose code pays the fee %s', async (_, body, screen, message) => {
  const { ask, control, opened } = await start();
  forgetAlerts();
  control.fail({ path: '/onboarding/next-step', body });
  await ask(redeemVoucher({ voucherCode: 'welcome', signUpFee: true }));
  expect([opened(), openAlert()?.message]).toEqual([[screen], message]);
});

test('a ride pass opens with what the rider holds of it, and stands among no other vouchers', async () => {
  const { ask, held, state, control } = await start();
  await ask(buy('DAYPASS', true));
  const ridePass = { code: 'DAYPASS', isActive: true, remainingNumberOfRentals: 12 };
  expect(navigate).toHaveBeenCalledWith('RidePassPlan', {
    ridePass: expect.objectContaining(ridePass),
    ridePassPurchaseSuccess: true,
  });
  expect(state().packages.getRidePasses.ridePasses.map(({ isActive }) => isActive)).toEqual([true, false]);

  const others = ['SPRING', 'SOON', 'WINTER', 'CREDIT20'];
  await ask(getConstraintVouchers());
  expect(held()).toEqual(others);
  control.fail({ path: '/packages', status: 500 });
  await ask(getConstraintVouchers());
  expect(held()).toEqual(['DAYPASS', ...others]);
});

test('packages are fetched once, for the branch nearby', async () => {
  const { ask, control, state } = await start();
  await ask(getPackages());
  await ask(getPackages());
  expect(control.received('GET /packages')).toHaveLength(1);
  await ask(getPackages({ forceReload: true }));
  expect(control.received('GET /packages')).toHaveLength(2);
  await ask(buyPackage({ packageToBuy: { packageCode: 'CREDIT20', branchId: 999 } }));
  const branchId = state().auth.checkIfUserIsInHomeCountry.closestBranch?.id;
  expect(control.received('POST /packages/buy')[0]?.body).toMatchObject({ branchId });
});

test('nobody waits for offers where the operator has no branch', async () => {
  const { ask, state } = await start('demo', (control) =>
    control.fail({ path: '/branches/resolve', times: 9, body: [] }),
  );
  await ask(getPackages(), getRidePasses(), getVouchers());
  const { getPackages: offers, getRidePasses: passes } = state().packages;
  expect([offers.inProgress, offers.packages, passes.inProgress]).toEqual([false, [], false]);
  expect(state().voucher.getVoucher.voucher).not.toEqual([]);
});

const bankAsks = (provider: string) => (control: Control) => {
  control.setSetting('payment.methods', { provider });
  control.setRules({ bankConfirms: true });
};
const unknownStep = (control: Control) =>
  control.fail({ path: '/packages/buy', body: { next_action: { type: 'verify_with_microdeposits' } } });

test.each([
  ['a card that is charged at once', undefined, 0, 'Successful', ['Payment'], 1],
  ['a bank that Stripe sends the rider to', bankAsks('STRIPE'), 1, undefined, [], 0],
  ['a provider whose page is waited for', bankAsks('GENERIC_REDIRECT'), 1, 'Canceled', [], 1],
  ['a step that the app does not know', unknownStep, 0, 'Package buy failed', [], 0],
])('a package is bought with %s', async (_, prepare, links, title, routes, reloads) => {
  const { ask, control, opened, state } = await start('demo', prepare);
  const before = control.received('GET /customers').length;
  await ask(buy('CREDIT20'));
  await pass(3000);
  expect([handles.openedLinks.length, openAlert()?.title, opened()]).toEqual([links, title, routes]);
  expect(control.received('GET /customers').length - before).toBe(reloads);
  expect(state().packages.buyPackage.inProgress).toBe(false);
});

test.each([
  ['was made', 'after', 'Successful', 1],
  ['never arrived', 'before', 'Payment processing', 0],
] as const)(
  'a purchase whose answer is lost and that %s is told, and made no second time',
  async (...row) => {
    const [, lost, title, bought] = row;
    const { ask, control, held, state } = await start();
    const count = () => held()?.filter((code) => code === 'MINUTES100').length;
    control.fail({ path: '/packages/buy', lost });
    await ask(buy('MINUTES100'), buy('MINUTES100'));
    await pass(5000);
    expect([openAlert()?.title, state().packages.buyPackage.inProgress]).toEqual([title, false]);
    await ask(getConstraintVouchers());
    expect(count()).toBe(bought);
  },
);

test('a code that is sent again while the rider is led on leaves no button busy', async () => {
  const { control, dispatch, state } = await start('fee');
  const redeem = redeemVoucher({ voucherCode: 'welcome', signUpFee: true });
  control.fail({ path: '/onboarding/next-step', delay: 5000 });
  dispatch(redeem);
  await pass(2000);
  dispatch(redeem);
  await pass(10_000);
  expect(state().voucher.redeemVoucher.inProgressRedeem).toBe(false);
});

test('who has paid the sign-up fee goes on with the onboarding', async () => {
  const { ask, opened } = await start('fee');
  await ask(getPackages());
  const closeSheet = jest.fn();
  await ask(buyPackage({ packageToBuy: { packageCode: 'SIGNUP' }, onSuccessCallback: closeSheet }));
  expect(closeSheet).toHaveBeenCalledTimes(1);
  expect(opened()).toEqual(['Tutorial']);
});
