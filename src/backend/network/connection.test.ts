import { createReservationApi, getBranchApi, uploadFileApi } from '#/backend/endpoints';
import { editCustomer, getAppSettingsByKeySuccess, logoutUser } from '#/foundation/actions/auth';
import { setClock } from '#/foundation/dates/clock';
import { openAlert } from '#/platform/alert';
import { secureStorage } from '#/platform/secure-storage';
import { storage } from '#/platform/storage';
import { getActiveRental } from '#/rental/actions';
import { createOperator, type Operator, openApp, pass, uninstallApp } from '#tests/app';
import { Network } from '.';

const HOUR = 60 * 60 * 1000;

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});
afterEach(() => jest.restoreAllMocks());

async function openFor(name: string) {
  const app = await openApp(createOperator({ vehicles: 20 }));
  await app.start();
  await app.signIn(name);
  return { ...app, ...app.operator.control };
}

test.each<[string, (operator: Operator) => unknown]>([
  ['', () => pass(HOUR)],
  [' by the clock of the operator, which the phone is behind', ({ clock }) => clock.advance(HOUR)],
])(
  'twenty requests that find the access token run out%s renew it once, and all are answered',
  async (_, run) => {
    const { operator, received } = await openFor('demo');
    await run(operator);
    const answers = Promise.all(Array.from({ length: 20 }, () => getBranchApi()));
    await pass();
    expect((await answers).every(({ data }) => data.length > 0)).toBe(true);
    expect(received('POST /refresh-token')).toHaveLength(1);
    expect(openAlert()).toBeNull();
  },
);

test('after a tunnel the rider is still signed in, and sees what has happened meanwhile', async () => {
  const { dispatch, state, setReachable, rider, endRides, received } = await openFor('riding');
  expect(state().map.allRentals).toHaveLength(1);

  setReachable(false);
  await pass(HOUR);
  dispatch(getActiveRental());
  await pass();
  expect(state().map.allRentals).toHaveLength(1);
  // The ride ends from another phone.
  endRides(rider('riding@fernwick.example')!);

  setReachable(true);
  await pass(2000);
  expect(state().map.allRentals).toEqual([]);
  expect(state().auth).toMatchObject({ appLoaded: true, isAuthorized: true });
  expect(received('POST /refresh-token')).toHaveLength(1);
  expect(openAlert()).toBeNull();
});

test('a ride that waits too long for the sign-in to be renewed is never asked for', async () => {
  const app = await openFor('demo');
  await pass(HOUR);
  app.intercept(async ({ url }) => {
    if (url.endsWith('/refresh-token')) await new Promise((resolve) => setTimeout(resolve, 25_000));
    return undefined;
  });
  const started = createReservationApi({ startRentalState: 'ACTIVE', vehicleId: 1 }).catch(() => 'told');
  await pass(30_000);
  expect(await started).toBe('told');
  expect(app.received('POST /rentals')).toEqual([]);
});

test('what one rider asked for is never asked again as the next rider, nor troubles them', async () => {
  const app = await openFor('demo');
  let refuse = () => {};
  app.intercept(({ method }) => {
    if (method !== 'PATCH') return Promise.resolve(undefined);
    const refusal = { errorCode: 'JWT001', userMessage: 'Please sign in again.' };
    return new Promise((resolve) => {
      refuse = () => resolve(Response.json(refusal, { status: 401 }));
    });
  });
  app.dispatch(editCustomer({ firstName: 'Demo', lastName: 'Of The First' }));
  await pass();
  app.dispatch(logoutUser());
  await pass();
  await app.signIn('riding');
  app.intercept(null);
  refuse();
  await pass(5000);
  expect(app.received('PATCH /customers')).toEqual([]);
  expect([app.state().auth.isAuthorized, openAlert()]).toEqual([true, null]);
});

const page = () => new Response('<html>Welcome to our guest network</html>', { status: 403 });
const isRefresh = ({ url }: Request) => url.endsWith('/refresh-token');

test('neither the page of a guest network nor an answer after half a minute signs the rider out', async () => {
  const app = await openFor('riding');
  const isIn = () => app.state().auth.isAuthorized;
  await pass(HOUR);
  app.intercept(async (request) => (isRefresh(request) ? page() : undefined));
  await expect(getBranchApi()).rejects.toMatchObject({ kind: 'failure' });
  expect(isIn()).toBe(true);

  app.intercept(null);
  app.fail({ path: '/refresh-token', delay: 40_000 });
  const waiting = getBranchApi().catch(({ message }) => message);
  await pass(31_000);
  expect(await waiting).toBe('No new token in time');
  await pass(10_000);
  expect((await getBranchApi()).data).not.toEqual([]);
  expect(isIn()).toBe(true);
});

test('a rider stays signed in when the phone ends the app while the token is renewed', async () => {
  const app = await openFor('riding');
  await pass(HOUR);
  app.fail({ path: '/refresh-token', delay: 10_000 });
  getBranchApi();
  await pass(5000);
  const reopened = await openApp(app.operator);
  await reopened.start();
  await pass(10_000);
  expect(reopened.state().auth).toMatchObject({ isAuthorized: true, appLoaded: true });
  expect(openAlert()).toBeNull();
});

test('after hours on a full phone, which kept no renewed token, the next start knows its rider', async () => {
  const app = await openFor('riding');
  jest.spyOn(console, 'error').mockImplementation();
  for (const kept of [storage, secureStorage])
    jest.spyOn(kept, 'setItem').mockRejectedValue(new Error('No space is left'));
  for (let hour = 0; hour < 12; hour++) {
    await pass(HOUR);
    await getBranchApi();
  }
  const reopened = await openApp(app.operator);
  await reopened.start();
  await pass(10_000);
  const { isAuthorized, getCustomer } = reopened.state().auth;
  expect([isAuthorized, getCustomer.customer.email]).toEqual([true, 'riding@fernwick.example']);
  expect(openAlert()).toBeNull();
});

test('a rider whom the operator signs out is told so', async () => {
  const app = await openFor('demo');
  const userMessage = 'Please sign in again.';
  app.fail({ path: '/refresh-token', status: 401, errorCode: 'AUTH302', userMessage });
  await pass(HOUR);
  const answer = getBranchApi();
  await pass();
  await answer;
  expect(app.state().auth.isAuthorized).toBe(false);
  expect(openAlert()?.message).toBe(userMessage);
});

test('a phone whose clock is ahead renews its token no more often than others', async () => {
  const app = await openFor('demo');
  setClock(() => Date.now() + HOUR);
  await app.signIn();
  for (let call = 0; call < 3; call++) await getBranchApi();
  expect(app.received('POST /refresh-token')).toEqual([]);
});

test.each(['JWT002', 'T100'])(
  'a photo that is refused with %s goes out again with a new token',
  async (errorCode) => {
    const app = await openFor('demo');
    app.fail({ path: '/files', status: 401, errorCode });
    const photo = {
      photoName: 'parking.jpg',
      type: 'image/png',
      uri: 'data:image/png;base64,AAAA',
      private: true,
    };
    const answer = uploadFileApi(photo);
    await pass();
    await answer;
    expect([app.received('POST /files/').length, app.received('POST /refresh-token').length]).toEqual([2, 1]);
  },
);

test('the operator’s time limit for a ride counts from the press, also while the token is renewed', async () => {
  const app = await openFor('demo');
  const limit = { additionalNetworkHandling: true, requestTimeout: 8000 };
  app.dispatch(getAppSettingsByKeySuccess([{ key: 'network.handling', value: limit }]));
  await pass(HOUR);
  app.fail({ path: '/refresh-token', delay: 25_000 });
  const answer = Network.post('/rentals').catch(({ status }) => status);
  await pass(8000);
  expect(app.state().auth.networkRequestError.error).toBe(true);
  expect(await answer).toBeNull();
  await pass(30_000);
  expect(app.received('POST /rentals')).toEqual([]);
});
