import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { appLoaded } from '#/foundation/actions/auth';
import { analytics } from '#/foundation/analytics';
import { resetClock, setClock } from '#/foundation/dates/clock';
import * as appState from '#/platform/app-state';
import { useAppOpenTracking } from './opens';
import { buildScreenViewedParams, getScreenName } from './screen-views';

const minutes = 60_000;

test('the installation counts once, and a return after half an hour counts as an opening', async () => {
  const track = jest.spyOn(analytics, 'track').mockReturnValue();
  const told = () => track.mock.calls.splice(0).map(([name]) => name);
  let change: (state: appState.AppLifecycle) => void = () => {};
  jest.spyOn(appState, 'subscribeAppState').mockImplementation((report) => {
    change = report;
    return () => {};
  });
  let time = 1_000_000;
  setClock(() => time);
  const store = configureStore({
    reducer: {
      auth: (auth = { appLoaded: false }, action) => (appLoaded.match(action) ? { appLoaded: true } : auth),
    },
  });
  const settle = () => act(async () => void (await new Promise(setImmediate)));
  const away = async (milliseconds: number) => {
    change('background');
    await settle();
    time += milliseconds;
    change('active');
    await settle();
    return told();
  };

  await renderHook(useAppOpenTracking, {
    wrapper: ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>,
  });
  await settle();
  expect(told()).toEqual([]);
  await act(async () => void store.dispatch(appLoaded()));
  await settle();
  expect(told().sort()).toEqual(['app_installed', 'app_opened']);
  expect(await away(29 * minutes)).toEqual([]);
  expect(await away(30 * minutes)).toEqual(['app_opened']);
  resetClock();
});

const inside = (name: string, state?: object) => ({ index: 1, routes: [{ name: 'Map' }, { name, state }] });

test.each([
  [inside('Profile'), 'Profile'],
  [inside('Payment'), 'Wallet'],
  [inside('IdVerificationNavigator', { routes: [{ name: 'VerificationScreen' }] }), 'IdVerification'],
  [inside('Elsewhere', { routes: [{ name: 'VerificationScreen' }] }), 'VerificationScreen'],
])('%j is reported as %s', (state, name) => expect(getScreenName(state as never)).toBe(name));

test('of a screen only plain parameters are told that say nothing about the rider', () => {
  const parameters = { vehicleId: 12, rentalId: { id: 1 }, mode: Number.NaN, email: 'a@b.c', screen: 'x' };
  expect(buildScreenViewedParams('Map', parameters)).toEqual({ vehicleId: 12, screen: 'Map' });
});
