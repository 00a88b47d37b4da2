import { resetClock, setClock } from '#/foundation/dates/clock';
import type { ProductPackage, Voucher } from '#/foundation/records';
import { readPurchase } from '../buying/answer';
import { withVouchers } from './ride-passes';

const page = 'https://bank.example/1';
const stripe = (useStripeSdk: object) => ({ next_action: { type: 'use_stripe_sdk', useStripeSdk } });
const threeD = { type: 'three_d_secure_redirect', stripe_js: page };

test.each([
  ['nothing at all', 200, '', 'paid'],
  ['an empty address', 200, { redirectToUrl: '' }, 'paid'],
  ['a page, though it was created', 201, { redirectToUrl: page }, 'paid'],
  ['a page', 200, { redirectToUrl: page }, 'open'],
  ['a page under its third name', 200, { redirectUrl: '', redirectionUrl: page }, 'open'],
  ['a page of Stripe', 201, stripe(threeD), 'open'],
  ['a step of Stripe without a page', 200, stripe({ ...threeD, stripe_js: '' }), 'unknown'],
  ['another step', 200, { next_action: { type: 'wait' } }, 'unknown'],
] as const)('a purchase answered with %s', (_, status, data, expected) => {
  expect(readPurchase({ status, data }).state).toBe(expected);
});

describe('ride passes', () => {
  const today = Date.parse('2026-03-05T12:00:00Z');
  beforeEach(() => setClock(() => today));
  afterEach(resetClock);

  const passes = ['A', 'B', 'C'].map((code) => ({ code }) as ProductPackage);
  const voucher = (voucherableCode: string, day: number, more: Partial<Voucher> = {}) =>
    ({
      voucherType: 'RIDE_PASS',
      voucherableCode,
      status: 'ACTIVE',
      validUntil: `2026-03-${String(day).padStart(2, '0')}T00:00:00Z`,
      ...more,
    }) as Voucher;
  const shown = (...vouchers: Voucher[]) =>
    withVouchers(passes, vouchers).map(({ code, isActive, validUntil }) =>
      [code, isActive && 'held', validUntil?.slice(8, 10)].filter(Boolean).join(' '),
    );

  test.each([
    ['none held', [], ['A', 'B', 'C']],
    ['one that runs comes first', [voucher('C', 9)], ['C held 09', 'A', 'B']],
    ['one that has run out', [voucher('B', 1)], ['A', 'B 01', 'C']],
    ['a promotion with the same code', [voucher('A', 9, { voucherType: 'PROMOTION' })], ['A', 'B', 'C']],
    ['bought again after it ran out', [voucher('B', 1), voucher('B', 9)], ['B held 09', 'A', 'C']],
    [
      'bought again after it was used up',
      [voucher('B', 20, { status: 'USED_UP' }), voucher('B', 9)],
      ['B held 09', 'A', 'C'],
    ],
  ])('%s', (_, vouchers, expected) => {
    expect(shown(...vouchers)).toEqual(expected);
  });
});
