import { getAppSettingsByKeySuccess, logoutUser, setIsAlertOpen } from '#/foundation/actions/auth';
import { openReservationExtensionModal } from '#/foundation/actions/map';
import { NavigationService } from '#/foundation/navigation';
import { forgetAlerts, openAlert, pressAlertButton, showAlert } from '#/platform/alert';
import { type Reply, signIn, startFakeBackend } from '#tests/backend';
import { Network } from '.';

beforeEach(forgetAlerts);

const startRefusing = (status: number, body: unknown) => startFakeBackend(() => ({ status, body }));

const BUSY = 'A lot of riders are enjoying our service at the moment. Please try again in a few seconds.';

describe('what the rider sees of a refusal', () => {
  const message = { userMessage: 'Your card was declined.', errorMessage: 'declined' };
  test.each([
    ['a busy backend that says nothing', 503, '', `${BUSY} (503)`],
    ['a rate limit, whatever it says', 429, { ...message, errorCode: 'RATE_LIMITED' }, `${BUSY} (429)`],
    ['a refusal with a message', 403, { ...message, errorCode: 'P1' }, 'Your card was declined. (P1)'],
    ['a message without a code', 400, message, 'Your card was declined.'],
    ['a technical message alone', 400, { errorMessage: 'declined', errorCode: 'P1' }, 'declined (P1)'],
    ['a code that its screen reacts to', 400, { ...message, errorCode: 'AUTH108' }, null],
    ['a code that never shows', 503, { errorCode: 'X001.33' }, null],
    ['a missing token after the logout', 403, { errorCode: 'JWT006' }, null],
    ['a page in place of an answer', 500, '<html>', null],
    ['a success that is no record', 200, 'OK', null],
  ])('%s', async (_, status, body, expected) => {
    await startRefusing(status, body);
    await expect(Network.get('/payment')).rejects.toMatchObject({ kind: 'failure', status });
    expect(openAlert()?.message ?? null).toBe(expected);
  });
});

test('a missing token is told to a rider who has one', async () => {
  const { store } = await startRefusing(403, { errorCode: 'JWT006' });
  signIn(store, 600, 900);
  await Network.get('/payment').catch(() => {});
  expect(openAlert()?.message).toBe(`${BUSY} (403)`);
});

test.each(['', '  ', 'https://files.example/invoice.pdf'])('"%s" is an answer', async (body) => {
  await startFakeBackend(({ path }) => (path === '/invoices/1/download' ? { body } : undefined));
  expect((await Network.get('/invoices/1/download')).data).toBe(body);
});

test('one alert at a time, and its button leads to where the matter is settled', async () => {
  const { store } = await startRefusing(400, { errorCode: 'U134', userMessage: 'Pay first.' });
  const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();
  await Promise.allSettled([Network.get('/rentals'), Network.get('/rentals')]);
  expect(store.getState().auth.isAlertOpen).toBe(true);
  pressAlertButton('OK');
  expect(openAlert()).toBeNull();
  expect(navigate.mock.calls).toEqual([['Invoices']]);
  expect(store.getState().auth.isAlertOpen).toBe(false);
});

test.each<[string, Reply]>([
  ['Slow internet connection', 'no answer'],
  ['Error', { status: 409, body: {} }],
])('"%s" is told once, also after a question that was open already', async (title, reply) => {
  await startFakeBackend(() => reply);
  const lose = () => Network.post('/rentals/1/feedback').catch(() => {});
  showAlert({ title: 'Do you like the app?' });
  await lose();
  pressAlertButton('OK');
  expect(openAlert()?.title).toBe(title);
  await lose();
  pressAlertButton('OK');
  expect(openAlert()).toBeNull();
});

test('of what the app asks for again and again, an outage is told once, and the next one too', async () => {
  let isDown = true;
  const down = { status: 500, body: { userMessage: 'Back in a minute.' } };
  await startFakeBackend(() => (isDown ? down : { body: [] }));
  const told = async (path: string) => {
    await Network.get(path, undefined, { repeated: true }).catch(() => {});
    const text = openAlert()?.message;
    if (text) pressAlertButton('OK');
    return text;
  };
  expect(await told('/vehicles?lat=1')).toBe('Back in a minute.');
  expect([await told('/vehicles?lat=2'), await told('/rentals')]).toEqual([undefined, undefined]);
  isDown = false;
  await told('/vehicles?lat=2');
  await told('/rentals');
  isDown = true;
  expect(await told('/vehicles?lat=2')).toBe('Back in a minute.');
});

test('what the rider can settle is told once, however often the app asks by itself', async () => {
  await startFakeBackend(() => ({
    status: 409,
    body: { errorCode: 'U134', userMessage: 'Please pay first.' },
  }));
  const poll = () => Network.get('/rentals', undefined, { unasked: true }).catch(() => {});
  await poll();
  expect(openAlert()?.message).toContain('Please pay first.');
  pressAlertButton('OK');
  await poll();
  expect(openAlert()).toBeNull();
});

test('a caller that speaks for itself: no alert, but refused terms still count, and who is signed out reads why', async () => {
  const silent = (path: string) =>
    Network.restClient(path, 'get', undefined, undefined, { silentErrors: true }).catch(() => {});
  const { store, actions } = await startFakeBackend(({ path }) =>
    path === '/signed-out'
      ? { status: 401, body: { errorCode: 'U106.1', userMessage: 'Signed in elsewhere.' } }
      : path === '/vehicles/code/A%20B'
        ? { status: 403, body: { errorCode: 'U601' } }
        : undefined,
  );
  await silent('/vehicles/code/A%20B');
  expect(store.getState().termsRefusal.pending).toEqual({
    errorCode: 'U601',
    locator: { vehicleCode: 'A B' },
  });
  expect(openAlert()).toBeNull();
  await silent('/signed-out');
  expect(actions.some(logoutUser.match)).toBe(true);
  expect(openAlert()?.message).toContain('Signed in elsewhere.');
});

test('who is signed out without a reason hears of it, too', async () => {
  await startRefusing(401, { errorCode: 'U106.1' });
  await Network.get('/rentals', undefined, { unasked: true }).catch(() => {});
  expect(openAlert()).toMatchObject({
    title: 'Notification',
    message: expect.stringContaining('signed out'),
  });
});

test('spent reservation time can be bought, also while another alert is open', async () => {
  const { store, actions } = await startRefusing(400, { errorCode: 'R240', userMessage: 'No time left' });
  store.dispatch(setIsAlertOpen({ isOpen: true }));
  await Network.get('/rentals').catch(() => {});
  expect(openAlert()?.buttons.map(({ text }) => text)).toEqual(['Cancel']);
  pressAlertButton('Cancel');

  store.dispatch(getAppSettingsByKeySuccess([{ key: 'reservation.extension', value: { active: true } }]));
  await Network.get('/rentals').catch(() => {});
  pressAlertButton('Buy time');
  expect(actions.some(openReservationExtensionModal.match)).toBe(true);
});

test('a failure holds nothing that must not be stored', async () => {
  const { store } = await startRefusing(400, { errorCode: 'U1' });
  signIn(store, 600, 900);
  const failure = await Network.post('/customers/reset/a%40b.c?signature=s3cret', {
    password: 'hunter2',
  }).catch((error) => error);
  expect(failure).toEqual({
    kind: 'failure',
    status: 400,
    data: { errorCode: 'U1' },
    method: 'POST',
    path: '/customers/reset/{email}',
    message: 'Request failed with status code 400',
  });
});
