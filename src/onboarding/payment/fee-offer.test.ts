import type { PaymentSource, ProductPackage } from '#/foundation/records';
import { describeConsent, findFeeOffer } from './fee-offer';

const pack = (code: string, price: number, more: Partial<ProductPackage> = {}) =>
  ({ code, name: code, price, ...more }) as ProductPackage;
const pass = pack('PASS', 10, { signup: true });
const cheap = pack('CHEAP', 10, { signup: true, discounted: true, discountedPrice: 8 });
const credit = pack('CREDIT', 20);

test.each([
  ['the only ride pass', [credit, pass], undefined, ['ASYNC'], undefined, ['PASS', 10, true]],
  ['the first of two', [pass, cheap], undefined, [], undefined, ['PASS', 10, true]],
  [
    'the second of three',
    [pass, cheap, { ...pass, code: 'C' }],
    undefined,
    [],
    undefined,
    ['CHEAP', 8, true],
  ],
  ['the chosen one', [pass, cheap], undefined, [], cheap, ['CHEAP', 8, true]],
  [
    'a package, where the bank can’t pay the fee',
    [pass, credit],
    'SOFORT',
    ['CREDIT_CARD'],
    undefined,
    ['CREDIT', 20, false],
  ],
  [
    'the only package, where there is no ride pass',
    [credit],
    undefined,
    ['ASYNC'],
    undefined,
    ['CREDIT', 20, false],
  ],
  ['nothing, where nothing is sold', [], undefined, ['ASYNC'], undefined, [undefined, undefined, false]],
] as const)('a new rider is offered %s', (_, packages, payment, paymentSources, selected, expected) => {
  const wish = { packages: [...packages], payment, paymentSources: [...paymentSources], selected };
  const { product, price, isSignUp } = findFeeOffer(wish);
  expect([product?.code, price, isSignUp]).toEqual(expected);
});

test.each([
  ['a card', undefined, { type: 'CREDIT_CARD', last4: '4242' }, 'payment method ending in 4242.'],
  [
    'a PayPal account',
    undefined,
    { type: 'PAYPAL', owner: 'ada@rider.example' },
    'default PayPal payment method.',
  ],
  ['Apple Pay', undefined, { type: 'APPLEPAY', last4: '4242' }, 'the wallet on your phone.'],
  ['a bank', 'SOFORT', undefined, 'as soon as we have received the payment.'],
])('who pays the fee with %s reads so', (_, pushMethod, card, end) => {
  expect(describeConsent(pushMethod, card as PaymentSource).slice(-end.length)).toBe(end);
});
