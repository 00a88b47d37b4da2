import { isSignedInSuccess, logoutUser } from '#/foundation/actions/auth';
import type { AppStore } from '#/foundation/store';
import * as networkState from '#/platform/network-state';
import { secureStorage } from '#/platform/secure-storage';
import { type Sent, signIn, startFakeBackend, tokenFor } from '#tests/backend';
import { loadCredentials } from '../credentials/tokens';
import { uploadFileApi } from '../endpoints';
import { Network } from '.';

const NEW = { accessToken: tokenFor(600, 'new'), refreshToken: tokenFor(9000, 'new-refresh') };

type RefreshReply = { status?: number; body?: unknown } | 'no answer';

const isRefresh = ({ service, path }: Sent) => service === 'auth' && path === '/refresh-token';

async function start(refresh: RefreshReply = { body: NEW }) {
  const backend = await startFakeBackend((request) => (isRefresh(request) ? refresh : undefined));
  return {
    ...backend,
    refreshes: () => backend.requests().filter(isRefresh),
    others: () => backend.requests().filter((request) => !isRefresh(request)),
    isLoggedOut: () => backend.actions.some(logoutUser.match),
  };
}

const reachable = (isInternetReachable: boolean | null) =>
  jest
    .spyOn(networkState, 'fetchNetworkState')
    .mockResolvedValue({ type: 'wifi', isConnected: true, isInternetReachable });
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation());
afterEach(() => jest.restoreAllMocks());

/** The bearer that a request went out with, "none", or why it was held back. */
async function outcome(backend: Awaited<ReturnType<typeof start>>) {
  const held = await Network.get('/customers').then(
    () => null,
    (failure) => failure.message,
  );
  const [request] = backend.others();
  return held ?? request?.headers.authorization?.replace(/^Bearer .*\./, '') ?? 'none';
}

describe('the token that a request goes out with', () => {
  const refused = { status: 401, body: { errorCode: 'JWT001' } };
  const cases: [
    name: string,
    seconds: { access: number | null; refresh: number | null },
    state: { authorized?: boolean; online?: boolean | null; refresh?: RefreshReply },
    expected: [outcome: string, refreshes: number, loggedOut: boolean],
  ][] = [
    ['a valid one', { access: 5, refresh: 900 }, {}, ['access', 0, false]],
    ['a valid one, offline', { access: 60, refresh: 900 }, { online: false }, ['access', 0, false]],
    ['a renewed one', { access: -1, refresh: 900 }, {}, ['new', 1, false]],
    [
      'a renewed one, reachability not known yet',
      { access: -1, refresh: 900 },
      { online: null },
      ['new', 1, false],
    ],
    ['a renewed one on a phone whose clock is far ahead', { access: -1, refresh: -1 }, {}, ['new', 1, false]],
    [
      'none when the refresh is refused',
      { access: -1, refresh: 900 },
      { refresh: refused },
      ['none', 1, true],
    ],
    [
      'none when the refresh is refused without a word',
      { access: -1, refresh: 900 },
      { refresh: { status: 401 } },
      ['none', 1, true],
    ],
    [
      'none when a session that is over is refused without a code',
      { access: -1, refresh: -1 },
      { refresh: { status: 403 } },
      ['none', 1, true],
    ],
    [
      'held back by a gateway, still signed in',
      { access: -1, refresh: 900 },
      { refresh: { status: 403, body: '<h1>Forbidden</h1>' } },
      ['Request failed with status code 403', 1, false],
    ],
    ['held back offline', { access: -1, refresh: 900 }, { online: false }, ['Cancel request', 0, false]],
    [
      'held back in a tunnel, still signed in',
      { access: -1, refresh: 900 },
      { refresh: 'no answer' },
      ['Network Error', 1, false],
    ],
    [
      'held back by a broken auth service, still signed in',
      { access: -1, refresh: 900 },
      { refresh: { status: 500 } },
      ['Request failed with status code 500', 1, false],
    ],
    [
      'held back by an unreadable answer, still signed in',
      { access: -1, refresh: 900 },
      { refresh: { body: {} } },
      [expect.any(String) as unknown as string, 1, false],
    ],
    [
      'a rider whose access token is lost',
      { access: null, refresh: 900 },
      { authorized: true },
      ['new', 1, false],
    ],
    [
      'the same, offline',
      { access: null, refresh: 900 },
      { authorized: true, online: false },
      ['none', 0, false],
    ],
    [
      'the same, refused',
      { access: null, refresh: 900 },
      { authorized: true, refresh: refused },
      ['Cancel request due to failed token refresh request', 1, true],
    ],
    [
      'a rider without any token',
      { access: null, refresh: null },
      { authorized: true },
      ['Cancel request due to having invalid refresh token', 0, true],
    ],
    ['nobody signed in', { access: null, refresh: null }, {}, ['none', 0, false]],
  ];

  test.each(cases)('%s', async (_, { access, refresh }, state, [expected, refreshes, loggedOut]) => {
    reachable(state.online === undefined ? true : state.online);
    const backend = await start(state.refresh);
    if (state.authorized) backend.store.dispatch(isSignedInSuccess());
    signIn(backend.store, access, refresh);
    expect(await outcome(backend)).toEqual(expected);
    expect([backend.refreshes().length, backend.isLoggedOut()]).toEqual([refreshes, loggedOut]);
  });
});

const credentials = (store: AppStore) => {
  const { accessToken, refreshToken } = store.getState().credentials;
  return { accessToken, refreshToken };
};

test('twenty requests and an upload share one refresh, which is kept for the next start', async () => {
  const backend = await start();
  signIn(backend.store, -1, 900);
  const requests = Array.from({ length: 20 }, (_, page) => Network.get('/rentals', { page }));
  const photo = uploadFileApi({
    photoName: 'parking.jpg',
    type: 'image/jpeg',
    uri: 'data:,photo',
    private: true,
  });
  await Promise.all([...requests, photo]);

  expect(backend.refreshes()).toHaveLength(1);
  expect(new Set(backend.others().map(({ headers }) => headers.authorization))).toEqual(
    new Set([`Bearer ${NEW.accessToken}`]),
  );
  expect(credentials(backend.store)).toEqual(NEW);
  expect(await secureStorage.getItem('TOKEN')).toBe(NEW.accessToken);
  expect(await secureStorage.getItem('REFRESHTOKEN')).toBe(NEW.refreshToken);
  expect(Number(await secureStorage.getItem('EXPIRES'))).toBeGreaterThan(Date.now() / 1000);

  const upload = backend.others().find(({ path }) => path.startsWith('/files'));
  expect([upload?.method, upload?.path]).toEqual(['POST', '/files/?public=false']);
  expect(upload?.body).toMatch(/name="multipart"; filename="parking.jpg"\r\nContent-Type: image\/jpeg/);
});

test('each change has a key of its own, which it keeps with a new token; questions have none', async () => {
  let refusals = 1;
  const { store, requests } = await startFakeBackend((request) => {
    if (isRefresh(request)) return { body: NEW };
    return refusals-- > 0 ? { status: 401, body: { errorCode: 'JWT002' } } : undefined;
  });
  signIn(store, 600, 900);
  await Network.post('/bookings');
  await Network.post('/bookings');
  await Network.get('/bookings');
  const sent = requests().filter(({ path }) => path === '/bookings');
  const [first, again, second, question] = sent.map(({ headers }) => headers['idempotency-key']);
  expect(first).toMatch(/^[0-9a-f-]{36}$/);
  expect(again).toBe(first);
  expect(second).toMatch(/^[0-9a-f-]{36}$/);
  expect(second).not.toBe(first);
  expect(question).toBeUndefined();
});

test('who logs out during a refresh stays logged out', async () => {
  let answer: (reply: RefreshReply) => void = () => {};
  const backend = await startFakeBackend((request) =>
    isRefresh(request)
      ? new Promise((resolve) => {
          answer = resolve;
        })
      : undefined,
  );
  signIn(backend.store, -1, 900);
  const waiting = Network.get('/vehicles');
  await new Promise((resolve) => setTimeout(resolve, 20));
  backend.store.dispatch(logoutUser());
  answer({ body: NEW });
  await waiting;
  expect(credentials(backend.store)).toEqual({ accessToken: '', refreshToken: '' });
  expect(backend.requests().at(-1)?.headers).not.toHaveProperty('authorization');
});

test('a request at the start waits for the tokens of the last run', async () => {
  const backend = await start();
  backend.store.dispatch(isSignedInSuccess());
  await secureStorage.setItem('TOKEN', tokenFor(60, 'kept'));
  await secureStorage.setItem('EXPIRES', String(Date.now() / 1000 + 60));
  loadCredentials();
  expect(await outcome(backend)).toBe('kept');
  expect(backend.isLoggedOut()).toBe(false);
});
