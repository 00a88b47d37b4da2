import * as auth from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import { forgetAlerts, openAlert } from '#/platform/alert';
import { secureStorage } from '#/platform/secure-storage';
import { createOperator, type Operator, openApp, pass, uninstallApp } from '#tests/app';

jest.useFakeTimers({ doNotFake: ['setImmediate', 'performance'] });
const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();

const email = 'demo@fernwick.example';
const password = 'Fernwick-1';
const phoneNumber = '+436641234567';

let operator: Operator;
let app: Awaited<ReturnType<typeof openApp>>;
beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  await uninstallApp();
  navigate.mockClear();
  jest.spyOn(NavigationService, 'stayHere').mockReturnValue(() => true);
  operator = createOperator({ vehicles: 20 });
  app = await openApp(operator);
  await app.start();
  app.sent();
});

const lastScreen = () => navigate.mock.calls.at(-1);

test('a password opens the app with the rider, and the tokens are kept in secure storage alone', async () => {
  app.dispatch(auth.loginUser({ email, password }));
  expect(app.state().credentials.inProgress).toBe(true);
  await pass();
  const { auth: slice, credentials } = app.state();
  expect(slice).toMatchObject({ isAuthorized: true, getCustomer: { customer: { firstName: 'Demo' } } });
  expect(credentials.inProgress).toBe(false);
  expect(await secureStorage.getItem('TOKEN')).toBe(credentials.accessToken);
  expect(JSON.stringify(slice)).not.toContain(credentials.accessToken);
  // The operator's welcome shows once and then leads to the map.
  expect(lastScreen()?.[0]).toBe('Tutorial');
  const asked = operator.state.requests.map(({ path, query }) => path + JSON.stringify(query));
  expect(asked).toEqual([...new Set(asked)]);
  expect(app.sent()).toContain('POST /userevents');
});

test.each<[string, Parameters<Operator['control']['fail']>[0], unknown]>([
  ['a wrong password', { path: '/sign-in-email', status: 401, errorCode: 'AUTH101' }, undefined],
  [
    'an unconfirmed address',
    { path: '/sign-in-email', status: 403, errorCode: 'AUTH108' },
    ['SignUpEmailVerification', { email }],
  ],
  ['a lost connection', { path: '/sign-in-email', lost: 'before' }, undefined],
  ['an answer without tokens', { path: '/sign-in-email', empty: true }, undefined],
  [
    'an answer with something else',
    { path: '/sign-in-email', body: { accessToken: 'x', refreshToken: 'y' } },
    undefined,
  ],
])('%s leaves the form ready for another try', async (_, fault, screen) => {
  operator.control.fail(fault);
  app.dispatch(auth.loginUser({ email, password }));
  await pass();
  expect(app.state().auth.isAuthorized).toBe(false);
  expect(app.state().credentials).toMatchObject({
    inProgress: false,
    accessToken: '',
    errors: { kind: 'failure' },
  });
  expect(JSON.stringify(app.state())).not.toContain(password);
  expect(lastScreen()).toEqual(screen);
});

test.each([
  ['a code', auth.createSignInWithPhone({ phoneNumber })],
  ['a new account', auth.signUpCustomer({ email: 'new@rider.example', password })],
  ['a new password', auth.forgotPasswordUser({ email })],
  ['another name', auth.editCustomer({ firstName: 'Ada' })],
])('who asks for %s on a line that went dead can try again after half a minute', async (_, action) => {
  const isBusy = () => JSON.stringify(app.state().auth).includes('"inProgress":true');
  operator.control.fail({ path: '', delay: 24 * 60 * 60 * 1000 });
  app.dispatch(action);
  await pass();
  expect(isBusy()).toBe(true);
  await pass(30_000);
  expect(isBusy()).toBe(false);
});

const actions = [
  { action: auth.loginUser({ email, password }) },
  { action: auth.createSignInWithPhone({ phoneNumber }) },
  // Nobody may believe that a change was saved.
  { action: auth.editCustomer({ firstName: 'Ada' }), isChange: true },
];
test.each<[string, string, () => Promise<Response>]>([
  ['the page of a gateway', 'Error', async () => new Response('<html>Bad gateway</html>', { status: 502 })],
  ['a page in place of an answer', 'Error', async () => new Response('<html>Welcome</html>')],
  ['no answer', 'Slow internet connection', () => new Promise(() => {})],
])('who waits and gets %s is told once; who has left hears only of a change', async (_, title, play) => {
  let screen = 'form';
  const stayHere = () => {
    const here = screen;
    return () => screen === here;
  };
  jest.spyOn(NavigationService, 'stayHere').mockImplementation(stayHere);
  app.intercept(play);
  for (const { action, isChange } of actions) {
    app.dispatch(action);
    await pass(30_000);
    expect(openAlert()?.title).toBe(title);
    forgetAlerts();

    app.dispatch(action);
    screen += ', then another';
    await pass(30_000);
    expect(openAlert()?.title).toBe(isChange && title);
    forgetAlerts();
  }
});

test('an answer that comes late calls nobody back to what they have left', async () => {
  let isThere = true;
  jest.spyOn(NavigationService, 'stayHere').mockImplementation(() => () => isThere);
  operator.control.fail({ path: '', delay: 20_000 });
  app.dispatch(auth.createSignInWithPhone({ phoneNumber, branchId: 2 }));
  await pass(10_000);
  isThere = false;
  await pass(15_000);
  expect(app.state().auth.createSignInWithPhone.inProgress).toBe(false);
  expect(navigate).not.toHaveBeenCalled();
});

test('what fails after the sign-in takes nothing back', async () => {
  for (const path of ['/customers', '/branches/resolve', '/rentals', '/settings']) {
    operator.control.fail({ path, status: 500, times: 9 });
  }
  app.dispatch(auth.loginUser({ email, password }));
  await pass(2000);
  expect(app.state().auth.isAuthorized).toBe(true);
  expect(app.state().credentials.accessToken).toBeTruthy();
  expect(lastScreen()?.[0]).toBe('Tutorial');
});

test('a code by text message: sent, sent a moment ago, entered', async () => {
  app.dispatch(auth.createSignInWithPhone({ phoneNumber, branchId: 2 }));
  await pass();
  expect(lastScreen()).toEqual(['VerificationCode']);

  navigate.mockClear();
  app.dispatch(auth.createSignInWithPhone({ phoneNumber, branchId: 2 }));
  await pass();
  expect(lastScreen()).toEqual(['VerificationCode']);
  expect(app.state().auth.createSignInWithPhone).toMatchObject({
    inProgress: false,
    errors: { data: { errorCode: 'AUTH203' } },
  });
  expect(openAlert()).toBeNull();

  const code = operator.control.lastMessage(phoneNumber)?.code ?? '';
  app.dispatch(auth.signInWithPhone(phoneNumber, code));
  await pass();
  expect(app.state().auth).toMatchObject({ isAuthorized: true, signInWithPhone: { inProgress: false } });
  expect(lastScreen()?.[0]).toBe('TermsAcceptance');
});

test('a code whose answer got lost still signs in; one that was refused for now is asked about again', async () => {
  app.dispatch(auth.createSignInWithPhone({ phoneNumber, branchId: 2 }));
  await pass();
  const enter = auth.signInWithPhone(phoneNumber, operator.control.lastMessage(phoneNumber)?.code ?? '');
  operator.control.fail({ path: '/sign-in-phone-number', status: 429, errorCode: 'AUTH999' });
  operator.control.fail({ path: '/sign-in-phone-number', lost: 'after' });
  const isInside: boolean[] = [];
  for (const tap of [enter, enter]) {
    app.dispatch(tap);
    await pass(2000);
    isInside.push(app.state().auth.isAuthorized);
  }
  expect(isInside).toEqual([false, true]);
});

test('impatient fingers use up their code and their new address once', async () => {
  app.dispatch(auth.createSignInWithPhone({ phoneNumber, branchId: 2 }));
  await pass();
  const enter = auth.signInWithPhone(phoneNumber, operator.control.lastMessage(phoneNumber)?.code ?? '');
  for (const tap of [enter, enter]) app.dispatch(tap);
  await pass();
  expect([app.state().auth.isAuthorized, openAlert()]).toEqual([true, null]);
  app.dispatch(auth.logoutUser());
  await pass();
  await app.start();

  const signUp = auth.signUpCustomer({ email: 'new@rider.example', password: 'long enough' });
  for (const tap of [signUp, signUp]) app.dispatch(tap);
  await pass();
  expect([lastScreen()?.[0], app.state().auth.signUpCustomer.errors]).toEqual([
    'SignUpEmailVerification',
    {},
  ]);
});

test.each(['AUTH052.3', ''])(
  'a new account of another service is signed up on the way ("%s")',
  async (errorCode) => {
    operator.control.fail({ path: '/social-login', status: 404, errorCode, userMessage: '' });
    app.dispatch(auth.loginGoogle());
    await pass();
    expect(app.state().auth.isAuthorized).toBe(true);
    const sent = app.sent();
    expect(sent.slice(0, 3)).toEqual([
      'POST /social-login',
      'POST /customers/social-sign-up',
      'POST /social-login',
    ]);
  },
);

test.each<[string, Parameters<Operator['control']['fail']>[0], number | null]>([
  ['a lost connection', { path: '/social-login', lost: 'before' }, null],
  ['an operator in trouble', { path: '/social-login', status: 503, errorCode: '' }, 503],
])('%s signs nobody up', async (_, trouble, status) => {
  operator.control.fail(trouble);
  app.dispatch(auth.loginGoogle());
  await pass();
  expect(app.sent()).toEqual(['POST /social-login']);
  expect(app.state().credentials).toMatchObject({ inProgress: false, errors: { status } });
});

test.each([
  ['', 0],
  [', also when the answer gets lost', 1],
])('signing up signs in, and waits for the address to be confirmed%s', async (_, times) => {
  const form = { email: 'new@rider.example', password: 'long enough', newsletterOptions: {} };
  if (times) operator.control.fail({ path: '/customers', method: 'POST', lost: 'after', times });
  app.dispatch(auth.signUpCustomer(form));
  await pass(times ? 40_000 : undefined);
  expect(app.state().auth.signUpCustomer).toMatchObject({ inProgress: false, errors: {} });
  expect(lastScreen()).toEqual(['SignUpEmailVerification', { email: form.email }]);
  expect(JSON.stringify(app.state())).not.toContain(form.password);
});

test('signing out while the rider is being loaded ends all of it', async () => {
  operator.control.fail({ path: '/customers', delay: 3000 });
  app.dispatch(auth.loginUser({ email, password }));
  await pass();
  expect(app.state().auth.isAuthorized).toBe(true);
  app.dispatch(auth.logoutUser());
  await pass(20_000);
  expect(app.state().auth).toMatchObject({ isAuthorized: false, appLoaded: false });
  expect(app.state().auth.getCustomer.customer.id).toBeUndefined();
  expect(navigate).not.toHaveBeenCalled();
  expect(await secureStorage.getItem('REFRESHTOKEN')).toBeNull();

  // The splash screen is back after the logout, and with it a new start.
  await app.start();
  expect(app.state().auth).toMatchObject({ isAuthorized: false, appLoaded: true });
});
