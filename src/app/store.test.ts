import { OnboardingService } from '#/backend/queries';
import { setInitialRoute } from '#/foundation/actions/auth';
import { setModeApp } from '#/foundation/actions/map';
import { addAppListener } from '#/foundation/listeners';
import { setNetInfo } from '#/foundation/state/net-info';
import { storage } from '#/platform/storage';
import { openApp, pass, uninstallApp } from './test-app';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
});

test('a visitor gets the map with the operator’s settings and vehicles', async () => {
  const app = await openApp();
  await app.start();
  const { auth, map } = app.state();
  expect(auth).toMatchObject({ appLoaded: true, isAuthorized: false });
  expect(auth.settings.isDefaultSettings).toBe(false);
  expect(map.branch.length).toBeGreaterThan(0);
});

test('a rider stays signed in over a restart, and what was under way is not restored', async () => {
  const app = await openApp();
  await app.start();
  await app.signIn();
  expect(app.state().auth.isAuthorized).toBe(true);
  app.dispatch(setModeApp('STATION_BASED'));
  await pass(5000);
  const stored = (await storage.getItem('persist:root')) ?? '';
  expect(Object.keys(JSON.parse(stored)).sort()).toEqual(['_persist', 'auth', 'map']);
  expect(stored).not.toContain('Fernwick-1');
  expect(stored).not.toContain(app.state().credentials.accessToken);

  const reopened = await openApp(app.operator);
  expect(reopened.state().map.appMode).toBe('STATION_BASED');
  expect(reopened.state().auth).toMatchObject({ appLoaded: false, settings: { isDefaultSettings: false } });
  await reopened.start();
  expect(reopened.state().auth).toMatchObject({ appLoaded: true, isAuthorized: true });
});

test('listeners hear of an action after the reducers and before the workflows', async () => {
  const { store, dispatch } = await openApp();
  const heard: unknown[] = [];
  const stop = dispatch(
    addAppListener({
      actionCreator: setInitialRoute,
      effect: () => {
        heard.push(store.getState().auth.initialRoute);
      },
    }),
  ) as unknown as () => void;
  dispatch(setInitialRoute('wallet'));
  stop();
  dispatch(setInitialRoute('bookings'));
  expect(heard).toEqual(['wallet']);
});

test('offline, a query is not noted as started, and everything else passes', async () => {
  const { store, dispatch, signIn } = await openApp();
  await signIn();
  dispatch(OnboardingService.util.resetApiState());
  const ask = async (isInternetReachable: boolean | null) => {
    dispatch(setNetInfo({ isInternetReachable }));
    dispatch(OnboardingService.endpoints.getNextStep.initiate(undefined, { forceRefetch: true }));
    await pass();
    return Object.keys(store.getState().onboarding.queries).length;
  };
  expect(await ask(null)).toBe(0);
  expect(await ask(false)).toBe(0);
  expect(await ask(true)).toBe(1);
});
