import { LinkingService } from '#/app/deep-links';
import { isSignedIn, loginUser, logoutUser, setInitialRoute } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { handles } from '#/platform/browser/handles';
import { getActiveRental } from '#/rental/actions';
import { createOperator, type Operator, openApp, openSignedIn, pass, uninstallApp } from '#tests/app';

jest.useFakeTimers({ doNotFake: ['setImmediate', 'performance'] });
const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();

type App = Awaited<ReturnType<typeof openApp>>;
let operator: Operator;
beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  await uninstallApp();
  navigate.mockClear();
  operator = createOperator({ vehicles: 20 });
});

const shown = (app: App) => {
  const { appLoaded, isAuthorized } = app.state().auth;
  return appLoaded ? (isAuthorized ? 'signed in' : 'signed out') : 'splash';
};

/**
 * What the app has sent, with the categories only once: they come for all branches, and again when the
 * nearest one is known.
 */
const sentOnce = (app: App) => {
  const sent = app.sent().sort();
  return sent.filter((call, place) => call !== 'GET /vehicles/categories' || call !== sent[place - 1]);
};

test('without a rider the app opens on the settings of the operator, and asks for each thing once', async () => {
  operator.control.setSetting('rental', { forceGPS: true });
  const app = await openApp(operator);
  await app.start();
  expect(shown(app)).toBe('signed out');
  expect(app.state().auth.settings.rental).toMatchObject({ forceGPS: true, qr: true });
  expect(sentOnce(app)).toEqual([
    'GET /branches',
    'GET /branches/resolve',
    'GET /physical-stations',
    'GET /resources/messages',
    'GET /settings',
    'GET /termsandconditions',
    'GET /tutorials',
    'GET /v1/tenants/user-api/tenants',
    'GET /vehicles/categories',
  ]);
});

test('with a rider their data is there when the app opens', async () => {
  const app = await openSignedIn(operator);
  await app.start();
  expect(shown(app)).toBe('signed in');
  expect(app.state().auth.getCustomer.customer).toMatchObject({ firstName: 'Demo' });
  // Settings are asked for twice, the second time as this rider's.
  expect(sentOnce(app)).toEqual([
    'GET /balances',
    'GET /branches',
    'GET /branches/resolve',
    'GET /customers',
    'GET /onboarding/next-step',
    'GET /physical-stations',
    'GET /promotions',
    'GET /radars',
    'GET /rentals',
    'GET /rentals/additions',
    'GET /settings',
    'GET /settings',
    'GET /termsandconditions',
    'GET /tutorials',
    'GET /v1/tenants/user-api/tenants',
    'GET /vehicles/categories',
    'POST /userevents',
  ]);
});

const DAY = 24 * 60 * 60 * 1000;

test.each<[string, string, (control: Operator['control']) => void]>([
  [
    'refuses to renew the tokens',
    'signed out',
    ({ fail }) => {
      jest.setSystemTime(Date.now() + DAY);
      fail({ path: '/refresh-token', status: 401, errorCode: 'AUTH302' });
    },
  ],
  [
    'has no settings, and the app has those of yesterday',
    'signed in',
    ({ fail }) => fail({ path: '/settings', status: 500, times: 9 }),
  ],
  [
    'never answers for the settings',
    'signed in',
    ({ fail }) => fail({ path: '/settings', delay: DAY, times: 9 }),
  ],
  [
    'sends a setting that no app can read',
    'signed in',
    ({ setSetting }) => setSetting('booking', { booking: true, properties: null }),
  ],
  [
    'answers with nothing at all',
    'signed in',
    ({ fail }) => {
      for (const path of [
        '/branches',
        '/branches/resolve',
        '/tutorials',
        '/resources/messages',
        '/customers',
        '/rentals',
        '/balances',
      ])
        fail({ path, empty: true });
    },
  ],
  [
    'never answers for branches, texts, the nearest branch and the rider',
    'signed in',
    ({ fail }) => {
      for (const path of ['/branches', '/resources/messages', '/branches/resolve', '/customers'])
        fail({ path, delay: DAY });
    },
  ],
  [
    'loses every other answer',
    'signed in',
    ({ fail }) => {
      for (const path of ['/branches', '/tutorials', '/customers', '/branches/resolve'])
        fail({ path, lost: 'after' });
    },
  ],
])('a rider whose operator %s is %s within half a minute', async (_, expected, trouble) => {
  const app = await openSignedIn(operator);
  trouble(operator.control);
  await app.start();
  await pass(1000);
  await pass(30_000);
  expect(shown(app)).toBe(expected);
  expect(openAlert()?.title).not.toBe('Something Went Wrong');
  expect(app.state().auth).toMatchObject({ inProgress: false, isInitialIsSignedInProgress: false });
});

test('a version that is too old gets no further than the way to the store', async () => {
  operator.control.setSetting('minimumRequiredAppVersion', {
    androidVersion: '99.0',
    playStoreLink: 'https://store.example/rider',
  });
  const app = await openApp(operator);
  await app.start();
  expect(shown(app)).toBe('splash');
  // The rider comes back from the store without having updated.
  app.dispatch(isSignedIn());
  await pass();
  expect(shown(app)).toBe('splash');
  pressAlertButton('Update');
  expect(handles.openedLinks).toEqual(['https://store.example/rider']);
  expect(openAlert()).toBeNull();
});

test('a rider whose version has become too old sees the map at first, and gets no further', async () => {
  const app = await openSignedIn(operator);
  operator.control.setSetting('minimumRequiredAppVersion', { androidVersion: '99.0' });
  await app.start();
  pressAlertButton('Update');
  await pass();
  expect(openAlert()?.buttons.map(({ text }) => text)).toEqual(['Update']);
  await pass(5000);
  const reopened = await openApp(operator);
  expect(shown(reopened)).toBe('splash');
});

test('a rider on a ride can end it before they have to update', async () => {
  const app = await openSignedIn(operator, 'riding');
  operator.control.setSetting('minimumRequiredAppVersion', { androidVersion: '99.0' });
  await app.start();
  await pass(5000);
  const reopened = await openApp(operator);
  await reopened.start();
  await pass(5000);
  expect([shown(reopened), openAlert()]).toEqual(['signed in', null]);

  operator.control.endRides(operator.control.rider('riding@fernwick.example')!);
  reopened.dispatch(getActiveRental());
  await pass(5000);
  reopened.dispatch(isSignedIn());
  await pass(5000);
  expect(openAlert()?.buttons.map(({ text }) => text)).toEqual(['Update']);
});

test('an app that never had settings offers a restart, and goes on by itself when the network changes', async () => {
  operator.control.fail({ path: '/settings', status: 503, times: 3 });
  const app = await openApp(operator);
  await app.start();
  await pass(1000);
  expect(shown(app)).toBe('splash');
  expect(openAlert()?.buttons.map(({ text }) => text)).toEqual(['Restart App']);
  app.setReachable(true);
  await pass(2000);
  expect(shown(app)).toBe('signed out');
});

test('a rider who is in stays signed in when the operator has no settings for the return to the app', async () => {
  const app = await openApp(operator);
  app.setReachable(false);
  await app.start();
  await pass(1000);
  operator.control.fail({ path: '/settings', status: 500, times: 99 });
  app.setReachable(true);
  app.dispatch(loginUser({ email: 'riding@fernwick.example', password: 'Fernwick-1' }));
  await pass(5000);
  app.dispatch(isSignedIn());
  await pass(5000);
  expect(openAlert()?.buttons.map(({ text }) => text)).toEqual(['Restart App']);
  expect(shown(app)).toBe('signed in');
});

test('a first start without a connection opens the app, which catches up when the connection returns', async () => {
  const app = await openApp(operator);
  app.setReachable(false);
  await app.start();
  await pass(1000);
  expect(shown(app)).toBe('signed out');
  expect(openAlert()).toBeNull();
  app.setReachable(true);
  await pass(1000);
  expect(app.sent()).toEqual([]);
  await pass(1000);
  expect(app.state().auth.settings.isDefaultSettings).toBe(false);
  expect(app.sent().filter((call) => call === 'GET /settings')).toHaveLength(1);
  expect(app.state().map.branch).not.toEqual([]);
});

test('signing out while the rider is still being loaded leaves nothing of them behind', async () => {
  const app = await openSignedIn(operator);
  operator.control.fail({ path: '/customers', delay: 5000 });
  await app.start();
  await pass(1000);
  expect(shown(app)).toBe('signed in');
  app.dispatch(logoutUser());
  await pass(10_000);
  expect(shown(app)).toBe('signed out');
  expect(app.state().auth.getCustomer.customer.id).toBeUndefined();
  expect(app.state().credentials.accessToken).toBe('');
});

test('the link of a push message is followed once the rider is in', async () => {
  const app = await openSignedIn(operator);
  const linkRoute = jest.spyOn(LinkingService, 'linkRoute').mockResolvedValue();
  app.dispatch(setInitialRoute('https://go.fernwick.example/app/wallet?success=true'));
  await app.start();
  expect(linkRoute.mock.calls).toEqual([
    ['https://go.fernwick.example/app/wallet?success=true&initialRoute', 'cold_start'],
  ]);
  app.dispatch(isSignedIn());
  await pass();
  expect(linkRoute).toHaveBeenCalledTimes(1);
});
