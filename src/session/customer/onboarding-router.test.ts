import { setOnboardingSelection } from '#/backend/onboarding/session';
import { editCustomer, redirection } from '#/foundation/actions/auth';
import { analytics } from '#/foundation/analytics';
import { NavigationService } from '#/foundation/navigation';
import { checkPurchases, leftBank, postAsyncPayment } from '#/payment/actions';
import { openAlert } from '#/platform/alert';
import { handles } from '#/platform/browser/handles';
import { createOperator, type Operator, openApp, openSignedIn, pass, uninstallApp } from '#tests/app';

jest.useFakeTimers({ doNotFake: ['setImmediate', 'performance'] });
const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();

let operator: Operator;
beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  await uninstallApp();
  navigate.mockClear();
  operator = createOperator({ vehicles: 20 });
});

const openFor = async (name?: string) => {
  const app = await openSignedIn(operator, name);
  navigate.mockClear();
  return app;
};
const steps = (...types: string[]) => types.map((type) => ({ type }));
const path = '/onboarding/next-step';

test.each([
  ['nothing', [], 'Map', undefined],
  ['only what others check', steps('business_join', 'verification_license'), 'Map', undefined],
  ['the terms', steps('terms_and_conditions'), 'TermsAcceptance', { step: { type: 'terms_and_conditions' } }],
  [
    'the terms among others',
    steps('profile_name', 'terms_and_conditions'),
    'TermsAcceptance',
    { step: { type: 'terms_and_conditions' } },
  ],
  ['a name', steps('profile_name'), 'FirstAndLastName', { step: { type: 'profile_name' } }],
  ['the fee', steps('payment_signup_fee'), 'SignUpFee', { step: { type: 'payment_signup_fee' } }],
  ['a payment method', steps('payment_add'), 'SignUpAllPayment', { step: { type: 'payment_add' } }],
  [
    'steps of two groups',
    steps('profile_name', 'payment_add'),
    'OnboardingStepSelection',
    { steps: steps('profile_name', 'payment_add') },
  ],
])('when %s is open the rider comes to the right screen', async (_, body, screen, params) => {
  const app = await openFor();
  operator.control.fail({ path, body });
  app.dispatch(redirection());
  await pass();
  expect(navigate.mock.calls).toEqual([params ? [screen, params] : [screen]]);
});

test('a group that the rider chose opens its step at once, wherever that stands', async () => {
  const app = await openFor();
  setOnboardingSelection('payment');
  operator.control.setSetting('payment.methods', { obligatory: true });
  await app.start();
  operator.control.fail({ path, body: steps('profile_name', 'payment_add') });
  app.dispatch(redirection());
  await pass();
  expect(navigate.mock.calls).toEqual([
    ['AddCreditCard', { routeName: 'Map', step: { type: 'payment_add' } }],
  ]);
});

test('a new payment method that the rider chose comes before the fee', async () => {
  const app = await openFor();
  setOnboardingSelection('payment', 'payment_add');
  await app.start();
  operator.control.fail({ path, body: steps('profile_name', 'payment_signup_fee', 'payment_add') });
  app.dispatch(redirection());
  await pass();
  expect(navigate.mock.calls).toEqual([['SignUpAllPayment', { step: { type: 'payment_add' } }]]);
});

test('a rider whose steps cannot be asked for goes on to the map', async () => {
  const app = await openFor();
  operator.control.fail({ path, status: 500 });
  app.dispatch(redirection());
  await pass();
  expect(navigate.mock.calls).toEqual([['Map']]);
});

test('an unchecked licence holds the rider before the map', async () => {
  operator.control.setSetting('navigation', { verification: true, veriff: true });
  const app = await openFor('licence');
  app.dispatch(redirection());
  await pass();
  expect(navigate.mock.calls).toEqual([['DrivingLicense', { onboarding: true }]]);
});

test('saving a step says so only when no other step follows, and is counted once', async () => {
  const app = await openFor('new');
  const track = jest.spyOn(analytics, 'track').mockReset();
  app.dispatch(redirection());
  await pass();
  app.dispatch(editCustomer({ firstName: 'Ada', lastName: 'Rider' }));
  await pass();
  expect(navigate.mock.calls.map(([screen]) => screen)).toEqual(['FirstAndLastName', 'Phone']);
  expect(openAlert()).toBeNull();

  app.dispatch(editCustomer({ phone: '+436641112223' }));
  await pass();
  expect(navigate).toHaveBeenLastCalledWith('Map');
  expect(openAlert()?.message).toBe('You have edited your profile successfully');
  expect(track.mock.calls).toEqual([
    ['signup_step_completed', { step: 'profile_name', skipped: false }],
    ['signup_step_completed', { step: 'profile_phone', skipped: false }],
    ['registration_completed'],
  ]);
});

test.each([
  ['while the phone has ended the app', 'success'],
  ['a while later', 'pending'],
])('a sign-up fee that the bank confirms %s completes the registration', async (_, outcome) => {
  let app = await openFor('fee');
  await app.start();
  app.dispatch(redirection());
  await pass(1000);
  app.dispatch(postAsyncPayment({ packageCode: 'SIGNUP', pushMethod: 'SOFORT' }));
  await pass(1000);
  const headers = { 'content-type': 'application/x-www-form-urlencoded' };
  const bank = handles.openedLinks.at(-1) ?? '';
  await operator.app.request(bank, { method: 'POST', headers, body: `outcome=${outcome}` });
  if (outcome === 'success') {
    app = await openApp(operator);
    await app.start();
  } else {
    app.dispatch(leftBank('approved'));
  }
  const track = jest.spyOn(analytics, 'track');
  for (let second = 0; second < 90; second++) await pass(1000);
  expect(track.mock.calls.filter(([event]) => event === 'registration_completed')).toHaveLength(1);
  expect(navigate.mock.calls.at(-1)?.[0]).toBe('Tutorial');
});

test.each([
  ['while the app asks for the next step', 1, 'Tutorial'],
  ['after the app has led them on', 20, 'Map'],
])('a new rider whom their bank leads to the wallet %s is led on from there', async (_, seconds, next) => {
  let screen = 'SignUpFee';
  const stayHere = () => {
    const here = screen;
    return () => screen === here;
  };
  const stubs = [
    jest.spyOn(NavigationService, 'stayHere').mockImplementation(stayHere),
    jest.spyOn(NavigationService, 'isInFront').mockImplementation((name) => screen === name),
  ];
  const app = await openFor('fee');
  await app.start();
  app.dispatch(redirection());
  await pass(1000);
  app.intercept(async () => void (await new Promise((answer) => setTimeout(answer, 2000))));
  handles.openedLinks.length = 0;
  app.dispatch(postAsyncPayment({ packageCode: 'SIGNUP', pushMethod: 'SOFORT' }));
  while (!handles.openedLinks.length) await pass(500);
  await pass(1500);
  const headers = { 'content-type': 'application/x-www-form-urlencoded' };
  await operator.app.request(handles.openedLinks[0]!, { method: 'POST', headers, body: 'outcome=success' });
  for (let second = 0; second < seconds; second++) await pass(1000);
  screen = 'Payment';
  navigate.mockClear();
  app.dispatch(leftBank('approved'));
  app.dispatch(checkPurchases());
  for (let second = 0; second < 30; second++) await pass(1000);
  expect(navigate.mock.calls.at(-1)?.[0]).toBe(next);
  for (const stub of stubs) stub.mockRestore();
});
