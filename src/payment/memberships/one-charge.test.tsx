import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { SubscriptionsService } from '#/backend/queries';
import { NavigationService } from '#/foundation/navigation';
import { useSubscriptions } from '#/payment/memberships/use-subscriptions';
import { openAlert } from '#/platform/alert';
import { type Control, createOperator, openApp, pass, uninstallApp } from '#tests/app';

jest.spyOn(NavigationService, 'navigate').mockImplementation();

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

/** A rider's subscriptions screen: what it offers and does, without its drawing. */
async function openScreen(rider: 'demo' | 'member', prepare: (control: Control) => void = nothing) {
  const operator = createOperator({ vehicles: 20 });
  const { control } = operator;
  const app = await openApp(operator);
  await app.start();
  await app.signIn(rider);
  await pass(5000);
  prepare(control);
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={app.store}>{children}</Provider>;
  const { result, unmount } = renderHook(() => useSubscriptions(), { wrapper });
  const wait = () =>
    act(async () => {
      for (let second = 0; second < 40; second++) await pass(1000);
    });
  await wait();
  const screen = {
    control,
    now: () => result.current,
    async press(...buttons: (() => unknown)[]) {
      act(() => {
        for (const button of buttons) button();
      });
      await wait();
    },
    async refresh() {
      app.dispatch(SubscriptionsService.util.invalidateTags(['UserSubscription']));
      await pass(100);
    },
    choose: (code: string) => act(() => result.current.handleSelectPlan(code)),
    charges: () => control.charges(control.rider(`${rider}@fernwick.example`)).map(({ title }) => title),
    unmount,
  };
  return screen;
}

const nothing = () => {};
const refuses = (control: Control) => control.setRules({ declinesCards: true });
const loses = (path: string, lost: 'before' | 'after' | 'gateway') => (control: Control) =>
  control.fail({ path, lost });
const declined = 'Your bank has refused the payment. (PM111)';
const pending = 'We are processing your payment, please check your wallet later.';

const BUY = '/subscriptions/buy/*';
test.each([
  ['pressed twice', nothing, 1, undefined],
  ['whose answer got lost', loses(BUY, 'after'), 1, undefined],
  ['that a gateway has given up on', loses(BUY, 'gateway'), 1, undefined],
  ['that never arrived', loses(BUY, 'before'), 0, pending],
  ['that the bank refuses', refuses, 0, declined],
] as const)('a membership %s is paid once or not at all', async (_, prepare, charges, told) => {
  const { charges: paid, choose, control, now, press, unmount } = await openScreen('demo');
  expect(now().showBuyButton).toBe(true);
  choose('EVERYDAY');
  prepare(control);
  const { handleConfirmPurchase } = now();
  await press(handleConfirmPurchase, handleConfirmPurchase);
  expect([paid(), openAlert()?.message]).toEqual([Array(charges).fill('Everyday'), told]);
  expect([now().activeCode, now().showBuyButton, now().isBusy]).toEqual([
    charges ? 'EVERYDAY' : undefined,
    !charges,
    false,
  ]);
  unmount();
});

test('a press on "Buy" waits with its button while the rider’s memberships are refreshed', async () => {
  const { choose, control, now, press, refresh, unmount } = await openScreen('demo');
  choose('EVERYDAY');
  act(() => now().handleBuy());
  control.fail({ method: 'GET', path: '/user-subscriptions', delay: 20_000 });
  await act(refresh);
  act(() => void now().handleConfirmPurchase());
  expect([now().purchaseSheetOpen, now().isBusy]).toEqual([true, true]);
  await press();
  expect([now().purchaseSheetOpen, now().isBusy]).toEqual([true, false]);
  await press(now().handleConfirmPurchase);
  expect(control.received('POST /subscriptions/buy/*')).toHaveLength(1);
  unmount();
});

const SWITCH = '/user-subscriptions/*/switch';
test.each([
  ['pressed twice', nothing, 1, undefined],
  ['whose answer got lost', loses(SWITCH, 'after'), 1, undefined],
  ['that a gateway has given up on', loses(SWITCH, 'gateway'), 1, undefined],
  ['that never arrived', loses(SWITCH, 'before'), 0, pending],
  ['that the bank refuses', refuses, 0, declined],
] as const)('a change of plan %s is paid once or not at all', async (_, prepare, charges, told) => {
  const { charges: paid, choose, control, now, press, unmount } = await openScreen('member');
  choose('EVERYDAY');
  expect(now().showSwitchButton).toBe(true);
  prepare(control);
  const { handleStartNow } = now();
  await press(handleStartNow, handleStartNow);
  expect([paid(), openAlert()?.message]).toEqual([Array(charges).fill('Everyday'), told]);
  expect(now().activeCode).toBe(charges ? 'EVERYDAY' : 'COMMUTER');
  unmount();
});

test('a pending change gives way to another, and taking it back leaves the membership', async () => {
  const { choose, control, now, press, unmount } = await openScreen('member');
  choose('EVERYDAY');
  await press(now().handleNextRenewal);
  expect([now().switchingTargetCode, now().showSwitchButton]).toEqual(['EVERYDAY', false]);

  choose('WEEKENDER');
  await press(now().handleNextRenewal, now().handleNextRenewal);
  expect(now().switchingTargetCode).toBe('WEEKENDER');
  expect(control.received('DELETE /user-subscriptions/*')).toHaveLength(1);

  // A second press, or one whose answer got lost, must not go on to cancel the membership itself.
  control.fail({ method: 'DELETE', path: '/user-subscriptions/*', lost: 'after' });
  await press(now().handleConfirmCancel, now().handleConfirmCancel);
  expect([now().userSubscription?.state, openAlert()]).toEqual(['RENEWING', null]);
  await press(now().handleConfirmCancel);
  expect([now().userSubscription?.state, now().showBuyButton]).toEqual(['CANCELLED', true]);
  unmount();
});

test('who has taken back a change on a dead line, and then ends the membership, has ended it', async () => {
  const { choose, control, now, press, unmount } = await openScreen('member');
  choose('EVERYDAY');
  await press(now().handleNextRenewal);
  control.fail({ method: 'DELETE', path: '/user-subscriptions/*', lost: 'after' });
  control.fail({ method: 'GET', path: '/user-subscriptions', lost: 'before', times: 4 });
  await press(now().handleConfirmCancel);
  expect(openAlert()?.title).toBe('Slow internet connection');
  await press(() => now().retry());
  expect(now().userSubscription?.state).toBe('RENEWING');
  await press(now().handleConfirmCancel);
  expect(now().userSubscription?.state).toBe('CANCELLED');
  unmount();
});

test('who has cancelled a plan that is no longer sold can buy another at once', async () => {
  const old = {
    id: 1,
    state: 'CANCELLED',
    validUntil: '2099-01-01T00:00:00Z',
    subscription: { code: 'OLD' },
  };
  const { now, unmount } = await openScreen('member', (control) =>
    control.fail({ method: 'GET', path: '/user-subscriptions', body: [old], times: 9 }),
  );
  const { userSubscription, showBuyButton, selectedPlan, plans } = now();
  expect([userSubscription?.state, showBuyButton, selectedPlan]).toEqual(['CANCELLED', true, plans[0]]);
  expect(selectedPlan).toBeTruthy();
  unmount();
});

test('who cancels a plan that is no longer sold can buy another at once, without leaving', async () => {
  const { control, now, press, unmount } = await openScreen('member', (control) =>
    control.fail({ method: 'GET', path: '/subscriptions', body: [{ code: 'NEW' }], times: 99 }),
  );
  await press(now().handleConfirmCancel);
  expect(control.received('DELETE /user-subscriptions/*')).toHaveLength(1);
  expect([now().showBuyButton, now().selectedPlanCode]).toEqual([true, 'NEW']);
  unmount();
});

test('nothing is sold while nobody knows what the rider has', async () => {
  const { control, now, press, unmount } = await openScreen('member');
  control.fail({ method: 'GET', path: '/user-subscriptions', status: 503, times: 9 });
  await press(now().handleNextRenewal);
  expect([now().hasFailed, now().showBuyButton, now().showSwitchButton]).toEqual([true, false, false]);
  unmount();
});
