import { type AppStore, connectStore } from '#/foundation/store';
import type { AppLifecycle } from '#/platform/app-state/types';
import { createAppStateHandler } from './lifecycle';

/** Gives the actions that the app sends at each change, by type, without the change itself. */
function follow(isStarting = false) {
  const types: string[] = [];
  connectStore({
    dispatch: ({ type, payload }: { type: string; payload?: { type?: string } }) =>
      types.push(payload?.type ?? type),
    getState: () => ({ auth: { isInitialIsSignedInProgress: isStarting } }),
  } as unknown as AppStore);
  const handle = createAppStateHandler('active');
  return async (state: AppLifecycle) => {
    handle(state);
    await new Promise((resolve) => setImmediate(resolve));
    return types.splice(0).filter((type) => !type.includes('set app state'));
  };
}

test('the first return only checks the rider, every later one brings everything up to date', async () => {
  const change = follow();
  expect(await change('inactive')).toEqual([]);
  expect(await change('background')).toEqual(['APP_INACTIVATE']);
  expect(await change('active')).toEqual(['[AUTH] Sign in']);
  expect(await change('background')).toEqual(['APP_INACTIVATE']);
  const whole = [
    '[MAP] check location permission map',
    'APP_ACTIVATE',
    '[MAP] get active rental',
    '[MAP] open active booking dialog',
    '[MAP] get vehicle for user',
    '[AUTH] Sign in',
  ];
  expect(await change('active')).toEqual(whole);
  expect(await change('inactive')).toEqual([]);
  expect(await change('active')).toEqual(whole);
});

test('a start that is still running is not started again', async () => {
  const change = follow(true);
  await change('background');
  expect(await change('active')).toEqual([]);
});
