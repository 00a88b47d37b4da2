import { deepStrictEqual } from 'node:assert';
import { leaveAndReturn } from './away';
import { signInByPhone } from './by-phone';
import { untilInOrder } from './calls';
import { journey, type Scene, until } from './journey';

const untilAsked = ({ operator }: Scene, call: string) =>
  until(`${call} comes`, () => operator.control.received(call).length > 0);

const openLoaded = async (scene: Scene) => {
  await scene.signIn();
  await scene.open();
  await scene.page.getByTestId('city-map').waitFor();
  await untilAsked(scene, 'GET /rentals/additions');
  // A return during the start would change nothing, and on a busy machine its last steps take their time.
  await scene.page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 2000)));
  scene.operator.state.requests.length = 0;
};

journey('Who signs in by a code is known before the nearest branch is looked for', async (scene) => {
  const { operator } = scene;
  await signInByPhone(scene, operator.control.rider('demo@fernwick.example')?.customer.phone);
  await untilInOrder(
    operator,
    'POST /sign-in-phone-number',
    ['GET /customers', 'GET /rentals', 'GET /settings', 'GET /promotions'],
    ['GET /branches/resolve', 'GET /onboarding/next-step'],
  );
});

async function signInByPassword({ page, operator, open }: Scene, name: string) {
  operator.control.setSetting('logins', { phone: false });
  await open('/login');
  await page.getByTestId('auth-login-button').tap();
  await page.getByTestId('auth-email-input').fill(`${name}@fernwick.example`);
  await page.getByTestId('auth-next-button').tap();
  await page.getByTestId('auth-password-input').fill('Fernwick-1');
  await page.getByTestId('auth-next-button').tap();
}

journey('Who signs in by a password sees the map at once, and the rest follows', async (scene) => {
  const { operator } = scene;
  await signInByPassword(scene, 'demo');
  await untilInOrder(
    operator,
    'POST /sign-in-email',
    ['GET /branches/resolve'],
    ['GET /customers', 'GET /settings', 'GET /onboarding/next-step'],
  );
});

journey(
  'The operator hears when a rider leaves the app, and later returns bring everything',
  async (scene) => {
    const { page, operator } = scene;
    await openLoaded(scene);
    const events = () => operator.control.received('POST /userevents').map(({ query }) => query.type);
    await leaveAndReturn(page);
    await untilAsked(scene, 'GET /customers');
    deepStrictEqual(events(), ['APP_INACTIVATE']);

    operator.state.requests.length = 0;
    await leaveAndReturn(page);
    await untilAsked(scene, 'GET /rentals');
    await untilAsked(scene, 'GET /vehicles');
    await untilAsked(scene, 'GET /customers');
    deepStrictEqual(events(), ['APP_INACTIVATE', 'APP_ACTIVATE']);
  },
);

journey('Who comes back a day later is still signed in', async (scene) => {
  const { page, operator, expectErrors } = scene;
  // Calls that the map makes just then may still carry the old token.
  expectErrors(/401/);
  await openLoaded(scene);
  const control = await page.context().newPage();
  await control.goto('/control');
  await control.getByRole('button', { name: 'A day on' }).click();
  await leaveAndReturn(page);
  await untilAsked(scene, 'GET /customers');
  deepStrictEqual(operator.control.received('POST /refresh-token').length, 1);
});

journey('A refusal is told once, and its button leads to the way out', async (scene) => {
  const { page, operator, expectErrors } = scene;
  expectErrors(/403|409|429/);
  await openLoaded(scene);
  const alert = page.getByRole('alertdialog');
  const refuse = async (status: number, errorCode: string, userMessage: string) => {
    operator.control.fail({ path: '/customers', status, errorCode, userMessage });
    await leaveAndReturn(page);
  };
  // The app makes this call by itself: the rider hears only of refusals that they can settle.
  await refuse(429, 'RATE_LIMITED', 'Slow down.');
  await untilAsked(scene, 'GET /customers');
  await refuse(409, 'U134', 'Please pay first.');
  await alert.getByText('Please pay first. (U134)').waitFor();
  await alert.getByText('OK').last().tap();
  await page.getByRole('heading', { name: 'Invoices' }).waitFor();
});

journey('An account that is used on another phone is signed out here', async (scene) => {
  const { page, operator, expectErrors } = scene;
  await openLoaded(scene);
  expectErrors(/401/);
  // The operator refuses a new token as well.
  operator.control.fail({
    path: '/customers',
    status: 401,
    errorCode: 'U106.1',
    userMessage: 'Bye.',
    times: 2,
  });
  await leaveAndReturn(page);
  await page.getByTestId('splash-screen').waitFor();
  await page.getByTestId('city-map').waitFor();
  await page.getByRole('alertdialog').getByText('Bye. (U106.1)').waitFor();
  await untilAsked(scene, 'GET /resources/messages');
  deepStrictEqual(
    await page.evaluate(() => Object.keys(localStorage).filter((key) => key.startsWith('rider-secure:'))),
    [],
  );
});

journey('All tabs of a browser have the same rider, or none', async (scene) => {
  const { page, operator } = scene;
  Object.assign(operator.control.rider('member@fernwick.example')!.customer, { firstName: 'Bertha' });
  await openLoaded(scene);
  const other = await page.context().newPage();
  await other.goto(page.url());
  await other.getByTestId('map-menu-button').waitFor();

  await page.bringToFront();
  await page.getByTestId('map-menu-button').tap();
  await page.getByRole('button', { name: 'Skip' }).tap();
  const signedOut = other.waitForEvent('load');
  await page.getByTestId('side-menu-sign-out-button').tap();
  await signedOut;
  await other.getByTestId('map-menu-button').tap();
  await other.getByRole('button', { name: 'Enter your phone number' }).waitFor();

  const signedIn = other.waitForEvent('load');
  await signInByPassword(scene, 'member');
  await signedIn;
  await other.bringToFront();
  await other.getByTestId('map-menu-button').tap();
  await other.getByRole('button', { name: 'Skip' }).tap();
  await other.getByRole('button', { name: 'Bertha Rider' }).waitFor();
});

journey('"Back" doesn’t bring back who has signed out', async (scene) => {
  const { page } = scene;
  await openLoaded(scene);
  // A page that the browser has put aside doesn't hear what others write; neither does the one that writes.
  const isAnew = page.waitForEvent('load');
  await page.evaluate(() => {
    for (const key of Object.keys(localStorage)) {
      if (key.startsWith('rider-secure:')) localStorage.removeItem(key);
    }
    dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  });
  await isAnew;
  await page.getByTestId('map-menu-button').tap();
  await page.getByRole('button', { name: 'Enter your phone number' }).waitFor();
});
