import { getAppSettingsByKeySuccess } from '#/foundation/actions/auth';
import { AppsFlyerService } from '#/foundation/analytics/attribution';
import { ConsentService } from '#/foundation/analytics/consent';
import { handles } from '#/platform/browser/handles';
import type { NetworkState } from '#/platform/network-state';
import * as networkState from '#/platform/network-state';
import { startFakeBackend } from '#tests/backend';
import { Network } from '.';

afterEach(() => jest.restoreAllMocks());

test('a request says who asks, and where the rider is only with permission', async () => {
  const { requests } = await startFakeBackend();
  handles.permissions.location = 'granted';
  await Network.get('/vehicles');
  handles.permissions.location = 'denied';
  await Network.get('/vehicles');
  const [allowed, refused] = requests().map(({ headers }) => headers);
  expect(allowed).toMatchObject({
    os: 'Android',
    'app-version': '1.0.0',
    'accept-language': expect.stringMatching(/^[a-z]{2}/),
    'device-position': '48.2;16.4',
  });
  expect(refused).not.toHaveProperty('device-position');
});

test('the attribution id goes along only where the operator uses it and the rider allows it', async () => {
  const { store, requests } = await startFakeBackend();
  jest.spyOn(AppsFlyerService, 'isConfigured').mockReturnValue(true);
  await Network.get('/vehicles');
  const plugins = { key: 'plugins.activated', value: { appsFlyer: true } };
  store.dispatch(getAppSettingsByKeySuccess([plugins]));
  await Network.get('/vehicles');
  jest.spyOn(ConsentService, 'isAllowed').mockReturnValue(false);
  await Network.get('/vehicles');
  expect(requests().map(({ headers }) => headers['appsflyer-id'])).toEqual([
    undefined,
    'browser-installation',
    undefined,
  ]);
});

test.each([
  ['/sign-in-email', 'auth'],
  ['/sign-in-email?x=1', 'core'],
  ['/smart-stations/pois', 'core without front'],
  ['/stations', 'core'],
])('%s goes to the %s service', async (path, service) => {
  const { requests } = await startFakeBackend();
  await Network.get(path);
  expect(requests()[0]).toMatchObject({ path, service });
});

test('an empty record of parameters still ends in "?"; a change without a body sends none', async () => {
  const { requests } = await startFakeBackend();
  await Network.get('/vehicles', {});
  await Network.put('/payment');
  expect(requests().map(({ path, body }) => path + body)).toEqual(['/vehicles?', '/payment']);
});

describe('posting', () => {
  test.each<[NetworkState['type'], boolean]>([
    ['ethernet', true],
    ['vpn', true],
    ['unknown', true],
    ['none', false],
  ])('over "%s": %s', async (type, goesOut) => {
    const state = { type, isConnected: goesOut, isInternetReachable: goesOut };
    jest.spyOn(networkState, 'fetchNetworkState').mockResolvedValue(state);
    const { requests } = await startFakeBackend();
    const result = await Network.post('/sign-in-email').catch((failure) => failure);
    expect(requests()).toHaveLength(goesOut ? 1 : 0);
    if (!goesOut) expect(result).toMatchObject({ status: null, message: 'No network connection' });
  });

  test('a ride that the network holds up tells the rider so until the next one gets through', async () => {
    let isSlow = true;
    const { store, requests } = await startFakeBackend(({ path }) =>
      path === '/rentals' && isSlow ? new Promise(() => {}) : undefined,
    );
    const limit = { additionalNetworkHandling: true, requestTimeout: 30 };
    store.dispatch(getAppSettingsByKeySuccess([{ key: 'network.handling', value: limit }]));
    const isToldOfNetwork = () => store.getState().auth.networkRequestError.error;

    await expect(Network.post('/rentals')).rejects.toMatchObject({ status: null });
    expect(requests()).toHaveLength(1);
    expect(isToldOfNetwork()).toBe(true);
    isSlow = false;
    await Network.post('/rentals');
    expect(isToldOfNetwork()).toBe(false);
  });
});
