/*
 * Plays a purchase through the whole app against a simulated operator, to show that a rider is
 * charged once at most whatever goes wrong. Each row prepares one disturbance, then the same
 * purchase is dispatched twice. At the end the charges, the active passes, the requests received
 * and the message to the rider must agree.
 */
import { setAppState } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import { buyPackage, getRidePasses } from '#/payment/products/packages';
import { openAlert } from '#/platform/alert';
import { handles } from '#/platform/browser/handles';
import { type Control, createOperator, openApp, pass, uninstallApp } from '#tests/app';

const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

/**
 * Losing the request 'before' must leave no charge. Losing it 'after' leaves one, and the rider
 * must still be thanked.
 */
const loses = (lost: 'before' | 'after') => (control: Control) =>
  control.fail({ path: '/packages/buy', lost });
const asksBank = (provider: string) => (control: Control) => {
  control.setSetting('payment.methods', { provider });
  control.setRules({ bankConfirms: true });
};
const thanks = 'RidePassPlan';

// The columns are the name, the operator's setup, the outcome posted to the bank's page, the
// charges and passes expected, and the alert or screen that tells the rider.
test.each([
  ['pressed twice', () => {}, undefined, 1, thanks],
  ['whose answer got lost', loses('after'), undefined, 1, thanks],
  ['that never arrived', loses('before'), undefined, 0, 'Payment processing'],
  [
    'that the bank refuses',
    (control: Control) => control.setRules({ declinesCards: true }),
    undefined,
    0,
    'Error',
  ],
  ['whose page was closed', asksBank('GENERIC_REDIRECT'), undefined, 0, 'Canceled'],
  ['whose page was left unpaid', asksBank('STRIPE'), 'fail', 0, 'Payment pending'],
  ['paid on a page that led nowhere', asksBank('STRIPE'), 'success', 1, 'Package buy successful'],
] as const)('a ride pass %s is paid once or not at all', async (_, prepare, atBank, charges, told) => {
  const operator = createOperator({ vehicles: 20 });
  const { control } = operator;
  prepare(control);
  const app = await openApp(operator);
  await app.start();
  await app.signIn('demo');
  await pass(5000);
  // Starting and signing in may have navigated too, so the records are emptied before the
  // purchase.
  navigate.mockClear();
  handles.openedLinks.length = 0;

  const buy = buyPackage({ packageToBuy: { packageCode: 'DAYPASS', timePass: true } });
  app.dispatch(buy);
  app.dispatch(buy);
  const wait = async () => {
    for (let second = 0; second < 10; second++) await pass(1000);
  };
  await wait();
  if (atBank) {
    const headers = { 'content-type': 'application/x-www-form-urlencoded' };
    const address = handles.openedLinks.at(-1) ?? '';
    await operator.app.request(address, { method: 'POST', headers, body: `outcome=${atBank}` });
    // Nothing leads back from the bank's page, so the rider's return is played as a switch between
    // apps.
    app.dispatch(setAppState('background'));
    app.dispatch(setAppState('active'));
    await wait();
  }
  expect(openAlert()?.title ?? navigate.mock.calls.at(-1)?.[0]).toBe(told);
  app.dispatch(getRidePasses());
  await pass();
  const held = app.state().packages.getRidePasses.ridePasses.filter(({ isActive }) => isActive);
  const paid = control.charges(control.rider('demo@fernwick.example'));
  expect([paid.length, held.length]).toEqual([charges, charges]);
  expect(control.received('POST /packages/buy').length).toBe(1);
  expect(app.state().packages.buyPackage.inProgress).toBe(false);
});
