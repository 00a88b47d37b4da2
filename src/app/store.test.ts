/*
 * Opens the whole app on fake timers and checks what its store holds, writes to storage and
 * fetches. A restart is played by calling openApp again with the same operator. Two stored records
 * matter: persist:root with the lasting slices, and persist:open with the open changes. Time moves
 * through pass, so a look into storage comes after it.
 */
import { beginChange, endChange } from '#/backend/changes';
import { OnboardingService } from '#/backend/queries';
import { logoutUser, setInitialRoute } from '#/foundation/actions/auth';
import { setNetInfo } from '#/foundation/state/net-info';
import { addAppListener } from '#/foundation/workflow/listeners';
import { storage } from '#/platform/storage';
import { setModeApp } from '#/rental/actions';
import { type Operator, openApp, pass, uninstallApp } from '#tests/app';

beforeEach(async () => {
  // setImmediate stays real, so code that waits on it goes on without a timer being advanced.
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
  // Something changes every 300 ms, so the state is never quiet. A store that waited for a pause
  // before writing would miss the sign-in in the 2500 ms below, in which about eight turns fall.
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
  // The list is exact: one more slice kept in persist:root fails here.
  expect(Object.keys(JSON.parse(stored)).sort()).toEqual(['_persist', 'auth', 'map']);
  expect(stored).not.toContain('Fernwick-1');
  expect(stored).not.toContain(app.state().credentials.accessToken);

  const reopened = await openApp(app.operator);
  expect(reopened.state().map.appMode).toBe('STATION_BASED');
  // Checked before reopened.start, so the settings have to be there without it.
  expect(reopened.state().auth).toMatchObject({ appLoaded: true, settings: { isDefaultSettings: false } });
  await reopened.start();
  expect(reopened.state().auth).toMatchObject({ appLoaded: true, isAuthorized: true });
});

describe('what is open', () => {
  const change = (subject: string) => beginChange({ subject, wish: 'more', key: subject, at: 1 });
  const left = async (operator?: Operator) =>
    Object.keys((await openApp(operator)).state().openChanges).sort();
  async function start() {
    const app = await openApp();
    await app.start();
    await app.signIn();
    await pass(5000);
    return app;
  }

  test('outlives what other tabs of the browser store', async () => {
    const app = await start();
    // Taken before the changes begin, so writing it back later plays a tab that knows nothing of
    // them.
    const root = (await storage.getItem('persist:root')) ?? '';
    app.dispatch(change('here'));
    app.dispatch(change('over'));
    await pass();
    // Another tab writes all that it knows, and what it has begun itself.
    await storage.setItem('persist:root', root);
    const open = JSON.parse((await storage.getItem('persist:open')) ?? '');
    // This app's state has no elsewhere. The entry survives only if ending over leaves the rest of
    // the record alone.
    open.openChanges.elsewhere = open.openChanges.here;
    await storage.setItem('persist:open', JSON.stringify(open));
    app.dispatch(endChange('over'));
    await pass();
    expect(await left(app.operator)).toEqual(['elsewhere', 'here']);
  });

  test('is forgotten with the rider, also what another tab has begun', async () => {
    const app = await start();
    app.dispatch(change('here'));
    await pass();
    const open = (await storage.getItem('persist:open')) ?? '';
    // Renames the stored change, so the record holds only one that this app did not begin.
    await storage.setItem('persist:open', open.replaceAll('here', 'elsewhere'));
    app.dispatch(logoutUser());
    await pass(5000);
    expect(await left(app.operator)).toEqual([]);
  });

  test.each([
    ['half a record', '{"openChanges":{"he', []],
    ['no record', null, ['earlier']],
  ])('begins with %s', async (_, record, expected) => {
    const { operator } = await start();
    // Earlier versions of the app kept it with the rest.
    const root = JSON.parse((await storage.getItem('persist:root')) ?? '');
    // Values in persist:root are JSON strings themselves, hence the stringify here and again
    // around the whole record.
    const openChanges = JSON.stringify({ earlier: { wish: 'more', key: 'earlier' } });
    await storage.setItem('persist:root', JSON.stringify(record ? root : { ...root, openChanges }));
    await storage.removeItem('persist:open');
    // The record that breaks off is not valid JSON, and the app has to open with an empty list.
    if (record) await storage.setItem('persist:open', record);
    expect(await left(operator)).toEqual(expected);
    // Gives the app time to write, so the second opening shows that the result lasts.
    await pass(5000);
    expect(await left(operator)).toEqual(expected);
  });
});

test('listeners hear of an action after the reducers and before the workflows', async () => {
  const { store, dispatch } = await openApp();
  const heard: unknown[] = [];
  const stop = dispatch(
    addAppListener({
      actionCreator: setInitialRoute,
      // Reads the state and not the action, so 'wallet' shows that the reducer has already run.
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
  // Drops answers fetched during sign-in, so that the query below begins with none.
  dispatch(OnboardingService.util.resetApiState());
  const { getNextStep } = OnboardingService.endpoints;
  const held = () => getNextStep.select()(store.getState());

  setReachable(false);
  const shown = dispatch(getNextStep.initiate());
  await pass();
  // The query has been asked for but has not started, so there is no error either.
  expect(held().isUninitialized).toBe(true);
  setReachable(true);
  await pass();
  expect(held().isSuccess).toBe(true);

  setReachable(false);
  // Offline, a refetch must not replace the data with a failure.
  shown.refetch();
  await pass();
  expect(held()).toMatchObject({ isSuccess: true, data: expect.any(Array) });

  shown.unsubscribe();
});

test('while nobody knows yet whether there is internet, queries start', async () => {
  const { store, dispatch, signIn } = await openApp();
  await signIn();
  dispatch(OnboardingService.util.resetApiState());
  // null is not false: a test for any falsy value would hold this query back.
  dispatch(setNetInfo({ isInternetReachable: null }));
  const { getNextStep } = OnboardingService.endpoints;
  dispatch(getNextStep.initiate());
  await pass();
  expect(getNextStep.select()(store.getState()).isSuccess).toBe(true);
});
