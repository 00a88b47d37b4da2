import { getCustomer, isSignedIn } from '#/foundation/actions/auth';
import { setModeApp } from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

test('one failed answer at the sign-in, and the app gets to know its rider all the same', async () => {
  const app = await openApp();
  await app.start();
  for (const path of ['/customers', '/balances']) app.operator.control.fail({ path, status: 500 });
  await app.signIn();
  await pass(15_000);
  expect(app.state().auth.getCustomer.customer.id).toBeUndefined();
  await pass(60_000);
  const { customer } = app.state().auth.getCustomer;
  expect(customer).toMatchObject({ firstName: 'Demo', balances: expect.anything() });
});

test('an operator who was away is found again, and left alone once everything is there', async () => {
  const app = await openApp();
  app.intercept(async () => new Response('', { status: 503 }));
  await app.start();
  await pass(60_000);
  app.intercept(null);
  await pass(5 * 60_000);
  const { auth, map } = app.state();
  expect([auth.appLoaded, auth.settings.isDefaultSettings, map.branch.length > 0]).toEqual([
    true,
    false,
    true,
  ]);
  await app.signIn('riding');
  await pass(60_000);
  app.sent();
  await pass(10 * 60_000);
  expect(app.sent()).toEqual([]);
});

test('what was made up for lets nobody wait longer after the next loss', async () => {
  const app = await openApp();
  await app.start();
  await app.signIn();
  for (let loss = 0; loss < 4; loss++) {
    await pass(50_000);
    app.operator.control.fail({ path: '/customers', status: 500 });
    app.dispatch(getCustomer());
    await pass(1000);
    app.sent();
    await pass(50_000);
    expect(app.sent()).toContain('GET /customers');
  }
});

test.each([
  ['demo', 'STATION_BASED', 'makes up for a lost answer', '/customers'],
  ['riding', 'FREE_FLOATING', 'comes back to the foreground', undefined],
])(
  'where stations come first, "%s" begins with %s and stays among the vehicles when the app %s',
  async (rider, mode, _, path) => {
    const app = await openApp();
    app.operator.control.setSetting('booking', { booking: true, properties: { default: 'STATION_BASED' } });
    await app.start();
    if (path) app.operator.control.fail({ path, status: 500 });
    await app.signIn(rider);
    await pass(15_000);
    expect(app.state().map.appMode).toBe(mode);
    app.dispatch(setModeApp('FREE_FLOATING'));
    if (!path) app.dispatch(isSignedIn());
    await pass(60_000);
    expect(app.state().auth.getCustomer.customer.id).toBeDefined();
    expect(app.state().map.appMode).toBe('FREE_FLOATING');
  },
);
