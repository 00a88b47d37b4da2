import { navigateToCustomTutorial } from '#/backend/tutorials';
import { logoutUser, redirection } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { postAsyncPayment } from '#/payment/actions';
import { openAlert } from '#/platform/alert';
import { handles } from '#/platform/browser/handles';
import { secureStorage } from '#/platform/secure-storage';
import { storage } from '#/platform/storage';
import { openApp, pass, uninstallApp } from '#tests/app';

const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'error').mockImplementation();
  await uninstallApp();
});
afterEach(() => jest.mocked(storage.setItem).mockRestore());

const fill = () =>
  jest.spyOn(storage, 'setItem').mockRejectedValue(new Error('No space is left on the phone'));

async function openOnFullPhone() {
  const app = await openApp();
  await app.start();
  await app.signIn();
  await pass(5000);
  fill();
  navigate.mockClear();
  handles.openedLinks.length = 0;
  return app;
}

test.each(['FIRST_RENTAL', 'MENU'] as const)(
  'the tutorial for %s comes once and holds nobody up',
  async (trigger) => {
    await openOnFullPhone();
    const tutorials = [{ id: 9, trigger: [trigger], slides: [{ title: 'Hello' }] }];
    const open = () => navigateToCustomTutorial(tutorials, trigger, false, NavigationService);
    expect([await open(), await open()]).toEqual([true, false]);
  },
);

test('a rider is led on, gets to their bank, and leaves nothing behind', async () => {
  const { dispatch } = await openOnFullPhone();
  dispatch(redirection());
  await pass(5000);
  expect(navigate).toHaveBeenLastCalledWith('Map');

  dispatch(postAsyncPayment({ packageCode: 'CREDIT20', pushMethod: 'SOFORT' }));
  await pass(5000);
  expect(handles.openedLinks).toHaveLength(1);

  expect(await storage.getItem('persist:root')).toContain('demo@');
  dispatch(logoutUser());
  await pass(5000);
  expect(await storage.getItem('persist:root')).toBeNull();
});

test('who signs out hears when the phone is too full to forget them, and is gone once there is room', async () => {
  const app = await openOnFullPhone();
  const full = () => Promise.reject(new Error('No space is left on the phone'));
  const stuck = (['removeItem', 'clear'] as const).map((name) =>
    jest.spyOn(secureStorage, name).mockImplementation(full),
  );
  app.dispatch(logoutUser());
  await pass(10_000);
  expect(openAlert()?.message).toContain('Your phone is full.');
  expect(await secureStorage.getItem('REFRESHTOKEN')).not.toBeNull();

  for (const one of stuck) one.mockRestore();
  await pass(10_000);
  expect(await secureStorage.getItem('REFRESHTOKEN')).toBeNull();
});

test('the first start speaks as the operator wishes', async () => {
  const app = await openApp();
  fill();
  app.intercept(async ({ url }) =>
    url.includes('/resources/messages')
      ? Response.json({ 'Map.cancel': { value: 'Never mind' } })
      : undefined,
  );
  await app.start();
  expect(strings('Map.cancel')).toBe('Never mind');
});
