import { deepStrictEqual } from 'node:assert';
import { leaveAndReturn } from './away';
import { callsTo, expectOrder } from './calls';
import { journey, type Scene, until } from './journey';

const seeMap = async ({ page }: Scene) => {
  await page.getByTestId('splash-screen').waitFor();
  await page.getByTestId('city-map').waitFor();
};

const expectNoAlert = async ({ page }: Scene) => {
  if (await page.getByRole('alertdialog').isVisible()) throw new Error('An alert that nobody needs');
};

const untilAsked = ({ operator }: Scene, call: string) =>
  until(`${call} comes`, () => operator.control.received(call).length > 0);

/** Waits until the app has written down what it has learned, which it does a moment later. */
const untilKept = ({ page }: Scene) =>
  page.waitForFunction(() =>
    /isDefaultSettings\W+false/.test(localStorage.getItem('rider:persist:root') ?? ''),
  );

journey('The first start asks for each thing once, and for nobody’s account', async (scene) => {
  const { page, operator, open } = scene;
  const services: string[] = [];
  page.on('request', (request) => {
    const [, service = ''] = new URL(request.url()).pathname.split('/');
    if (['directory', 'auth', 'core'].includes(service)) services.push(service);
  });
  await open();
  await seeMap(scene);
  await untilAsked(scene, 'GET /vehicles');
  // With the vehicles the map is there, and goes on to ask by itself.
  operator.state.requests.length = callsTo(operator).indexOf('GET /vehicles') + 1;
  deepStrictEqual(services.slice(0, 3), ['directory', 'auth', 'core']);
  deepStrictEqual(callsTo(operator).length, new Set(callsTo(operator)).size + 2);
  expectOrder(
    operator,
    'GET /v1/tenants/user-api/tenants',
    'GET /settings',
    ['GET /resources/messages', 'GET /branches', 'GET /vehicles/categories', 'GET /tutorials'],
    'GET /physical-stations',
    'GET /branches/resolve',
    'GET /termsandconditions',
    // One of these asks for all categories, the other for those of the nearest branch.
    ['GET /vehicles/categories', 'GET /vehicles/categories'],
    'GET /vehicles',
  );
});

journey('A rider comes back after the access token has run out', async (scene) => {
  const { page, operator, signIn, open } = scene;
  await signIn('riding');
  await open();
  await seeMap(scene);
  await untilKept(scene);
  await page.evaluate(() => localStorage.setItem('rider-secure:EXPIRES', '1'));
  operator.state.requests.length = 0;
  await page.reload();
  await page.getByTestId('city-map').waitFor();
  // Behind the map the whole start runs, the ride first of all.
  for (const call of [
    'GET /rentals',
    'GET /settings',
    'GET /branches/resolve',
    'GET /customers',
    'GET /balances',
    'GET /onboarding/next-step',
    'GET /rentals/additions',
  ])
    await untilAsked(scene, call);
  const calls = callsTo(operator);
  deepStrictEqual(calls.filter((call) => call === 'POST /refresh-token').length, 1);
  if (calls.indexOf('GET /rentals') > calls.indexOf('GET /settings')) throw new Error('The ride comes late');
});

journey('A rider whose session the operator has ended finds the app of a visitor', async (scene) => {
  const { page, operator, signIn, open, expectErrors } = scene;
  await signIn();
  await page.addInitScript(() => localStorage.setItem('rider-secure:EXPIRES', '1'));
  operator.control.fail({
    path: '/refresh-token',
    status: 401,
    errorCode: 'AUTH303',
    userMessage: 'Bye.',
  });
  expectErrors(/401/);
  await open();
  await seeMap(scene);
  await page.getByRole('alertdialog').getByText('OK').last().tap();
  await page.getByTestId('map-menu-button').tap();
  await page.getByText('Sign up or login with your phone number').waitFor();
});

journey('A version that is too old leads to the store, each time anew', async (scene) => {
  const { page, operator, open, expectErrors } = scene;
  operator.control.setSetting('minimumRequiredAppVersion', { androidVersion: '99.0' });
  // Leaving the app is reported, and refused: nobody is signed in.
  expectErrors(/userevents/);
  await open();
  const alert = page.getByRole('alertdialog', { name: 'Notification' });
  await alert.getByText('Please update the app').waitFor();
  const [store] = await Promise.all([page.waitForEvent('popup'), alert.getByText('Update').last().tap()]);
  await store.close();
  await alert.waitFor({ state: 'hidden' });
  await leaveAndReturn(page);
  await alert.waitFor();
  await page.getByTestId('splash-screen').waitFor();
});

journey('Without any settings the app offers a restart, with those of yesterday it starts', async (scene) => {
  const { page, operator, open, expectErrors, picture } = scene;
  const fail = () => operator.control.fail({ path: '/settings', status: 500, times: 3 });
  expectErrors(/500/);
  fail();
  await open();
  await page
    .getByText('We were unable to connect to the internet and initialize the app, please restart the app.')
    .waitFor();
  await picture('no settings');
  await page.getByRole('button', { name: 'Restart App' }).tap();
  await seeMap(scene);
  await untilKept(scene);

  fail();
  await page.reload();
  await seeMap(scene);
  await expectNoAlert(scene);
});

journey('A first start without a connection opens the map, and the settings follow', async (scene) => {
  const { page, operator, open, expectErrors } = scene;
  expectErrors(/ERR_INTERNET_DISCONNECTED|Failed to fetch/);
  await open();
  await page.context().setOffline(true);
  await page.getByTestId('city-map').waitFor();
  await expectNoAlert(scene);
  deepStrictEqual(callsTo(operator), []);
  await page.context().setOffline(false);
  await untilAsked(scene, 'GET /settings');
  await untilAsked(scene, 'GET /vehicles');
});

journey(
  'In a language that runs from right to left the layout turns, and stays so',
  async (scene) => {
    const { page, open, picture } = scene;
    const isTurned = () => document.documentElement.dir === 'rtl';
    await open();
    await page.waitForFunction(isTurned);
    await seeMap(scene);
    await picture('from right to left');
    await page.reload();
    await seeMap(scene);
    if (!(await page.evaluate(isTurned))) throw new Error('The layout has turned back');
  },
  { locale: 'ar-EG' },
);
