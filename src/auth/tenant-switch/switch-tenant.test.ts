import { act, renderHook } from '@testing-library/react-native';
import { useSwitchTenant } from '#/auth/tenant-switch/switch-tenant';
import { openAlert } from '#/platform/alert';
import { restartApp } from '#/platform/app-state';
import { secureStorage } from '#/platform/secure-storage';
import { storage } from '#/platform/storage';
import { setRegionInfo } from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';

jest.useFakeTimers({ doNotFake: ['setImmediate', 'performance'] });
jest.mock('#/platform/app-state', () => ({
  ...jest.requireActual('#/platform/app-state'),
  restartApp: jest.fn(),
}));

let app: Awaited<ReturnType<typeof openApp>>;
beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  await uninstallApp();
  app = await openApp();
  await app.start();
  await app.signIn();
});

const switchTo = async (...codes: string[]) => {
  const { result } = renderHook(useSwitchTenant);
  for (const code of codes) act(() => void result.current.switchTenant(code));
  await act(() => pass(3000));
  return result;
};

test('the next operator gets nothing of the last one, though the app goes on until it restarts', async () => {
  const larkfield = app.operator.control.tenant('Larkfield');
  await switchTo('1107', '2040');
  expect(restartApp).toHaveBeenCalledTimes(1);
  expect(openAlert()).toMatchObject({ title: 'Success', message: 'You have switched to a new tenant' });

  app.dispatch(setRegionInfo({ latitude: 1, longitude: 2, rad: 3 }));
  await pass(3000);
  expect(await secureStorage.getItem('REFRESHTOKEN')).toBeNull();
  expect(app.state().credentials.accessToken).toBe('');
  expect(await storage.getItem('persist:root')).toBeNull();
  expect(await storage.getItem('activeTenant')).toBe(larkfield.uuid);
  expect(await storage.getItem('activeTenantIsProd')).toBe('false');
});

test.each([
  ['an unknown code', () => {}, '9999'],
  ['no connection', () => app.setReachable(false), '1107'],
])('%s leaves everything as it was', async (_, prepare, code) => {
  prepare();
  const result = await switchTo(code);
  expect(openAlert()).toMatchObject({ title: 'Invalid code', message: 'Please enter a valid code' });
  expect(result.current.isSwitching).toBe(false);
  expect(restartApp).not.toHaveBeenCalled();
  expect(await secureStorage.getItem('REFRESHTOKEN')).toBeTruthy();
  expect(await storage.getItem('persist:root')).toBeTruthy();
});

test('a phone that refuses to forget keeps its operator, and goes on writing', async () => {
  jest.spyOn(secureStorage, 'clear').mockRejectedValueOnce(new Error('locked'));
  const before = await storage.getItem('activeTenant');
  await switchTo('1107');
  expect(openAlert()).toMatchObject({ title: 'Invalid code' });
  expect(await storage.getItem('activeTenant')).toBe(before);
  app.dispatch(setRegionInfo({ latitude: 77, longitude: 2, rad: 3 }));
  await pass(1000);
  expect(await storage.getItem('persist:root')).toContain('77');
});
