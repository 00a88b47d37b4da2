import type { SubscriptionPlan, UserSubscriptionRecord } from '#/foundation/records';
import { benefitsOf, formatPlanPrice } from './plan';
import { standingOf } from './standing';

jest.mock('#/foundation/store', () => ({
  ...jest.requireActual('#/foundation/store'),
  getState: () => ({ auth: { settings: {} } }),
}));

const plan = (more: Partial<SubscriptionPlan>): SubscriptionPlan => ({ code: 'A', currency: 'EUR', ...more });

test.each([
  [{ price: 0 }, '€0.00'],
  [{ value: 5 }, '€5.00'],
  [{ price: '12.5' }, '€12.50'],
])('the price of %j reads %s', (more, text) => expect(formatPlanPrice(plan(more))).toBe(text));

test.each([
  [{ monetary: false, value: 30 }, '30 minutes to ride our vehicles'],
  [{ value: 1 }, '€1 credit to ride our vehicles'],
  [{ value: 20 }, '€20 credits to ride our vehicles'],
  [{ discount: 0.07 }, '7% discount on rides'],
  [{ details: { discountOnPackages: '0.15' } }, '15% off on all packages'],
  [{ rentalRebate: 2 }, '€2 rebate on every ride'],
])('%j speaks for a plan as "%s"', (more, text) =>
  expect(benefitsOf(plan(more)).map((line) => line.join(' '))).toContain(text),
);

const held = (
  state: UserSubscriptionRecord['state'],
  code = 'A',
  target?: string,
): UserSubscriptionRecord => ({
  id: 1,
  state,
  subscription: plan({ code }),
  switchingTarget: target ? plan({ code: target }) : undefined,
});
const plans = ['A', 'B', 'C'].map((code) => plan({ code }));

test.each([
  ['nothing known', undefined, 'A', undefined, ''],
  ['only what has ended', [held('EXPIRED')], 'A', undefined, 'buy'],
  ['a running one behind an ended one', [held('EXPIRED', 'B'), held('RENEWING')], 'A', 'A', ''],
  ['a running one, another plan chosen', [held('RENEWING')], 'B', 'A', 'switch'],
  ['one that was cancelled', [held('CANCELLED')], 'A', undefined, 'buy'],
  ['a change to come', [held('SWITCHING', 'A', 'B')], 'B', 'A', ''],
  ['a change to come, a third plan chosen', [held('SWITCHING', 'A', 'B')], 'C', 'A', 'switch'],
])('with %s', (_, subscriptions, chosen, activeCode, action) => {
  const standing = standingOf(subscriptions, plans, chosen);
  const offered = [standing.showBuyButton && 'buy', standing.showSwitchButton && 'switch'].filter(Boolean);
  expect([standing.activeCode, offered.join()]).toEqual([activeCode, action]);
});
