import { OnboardingService } from '#/backend/queries';
import { setInitialRoute } from '#/foundation/actions/auth';
import { setNetInfo } from '#/foundation/state/net-info';
import { addAppListener } from '#/foundation/workflow/listeners';
import { storage } from '#/platform/storage';
import { setModeApp } from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';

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

test('who has just signed in is kept by a phone whose app never comes to rest', async () => {
  const app = await openApp();
  await app.start();
  let turn = 0;
  setInterval(() => {
    turn += 1;
    app.dispatch(setInitialRoute(`/map?ref=${turn}`));
    app.dispatch(setModeApp(turn % 2 ? 'STATION_BASED' : 'FREE_FLOATING'));
  }, 300);
  await app.signIn();
  await pass(2500);
  expect((await openApp(app.operator)).state().auth.isAuthorized).toBe(true);
});

test('a rider stays signed in over a restart, and what was under way is not restored', async () => {
  const app = await openApp();
  await app.start();
  await app.signIn();
  expect(app.state().auth.isAuthorized).toBe(true);
  app.dispatch(setModeApp('STATION_BASED'));
  await pass(5000);
  const stored = (await storage.getItem('persist:root')) ?? '';
  expect(Object.keys(JSON.parse(stored)).sort()).toEqual([
    '_persist',
    'auth',
    'map',
    'openChanges',
    'openPurchases',
  ]);
  expect(stored).not.toContain('Fernwick-1');
  expect(stored).not.toContain(app.state().credentials.accessToken);

  const reopened = await openApp(app.operator);
  expect(reopened.state().map.appMode).toBe('STATION_BASED');
  expect(reopened.state().auth).toMatchObject({ appLoaded: true, settings: { isDefaultSettings: false } });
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

test('a screen without the internet keeps the answer that it has, and gets a missing one later', async () => {
  const { store, dispatch, signIn, setReachable } = await openApp();
  await signIn();
  dispatch(OnboardingService.util.resetApiState());
  const { getNextStep } = OnboardingService.endpoints;
  const held = () => getNextStep.select()(store.getState());

  setReachable(false);
  const shown = dispatch(getNextStep.initiate());
  await pass();
  expect(held().isUninitialized).toBe(true);
  setReachable(true);
  await pass();
  expect(held().isSuccess).toBe(true);

  setReachable(false);
  shown.refetch();
  await pass();
  expect(held()).toMatchObject({ isSuccess: true, data: expect.any(Array) });

  shown.unsubscribe();
});

test('while nobody knows yet whether there is internet, queries start', async () => {
  const { store, dispatch, signIn } = await openApp();
  await signIn();
  dispatch(OnboardingService.util.resetApiState());
  dispatch(setNetInfo({ isInternetReachable: null }));
  const { getNextStep } = OnboardingService.endpoints;
  dispatch(getNextStep.initiate());
  await pass();
  expect(getNextStep.select()(store.getState()).isSuccess).toBe(true);
});
