import { configureStore, createReducer, type UnknownAction } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { appLoaded, isSignedIn, logoutUser } from '#/foundation/actions/auth';
import { type AppStore, connectStore } from '#/foundation/store';
import * as network from '#/platform/network-state';
import { useStart } from './use-start';

const silent = new Promise<network.NetworkState>(() => {});
const known = Promise.resolve({ type: 'wifi' } as network.NetworkState);

async function open(isLoaded: boolean, answer: Promise<network.NetworkState>) {
  jest.useFakeTimers();
  jest.spyOn(network, 'fetchNetworkState').mockReturnValue(answer);
  const beginning = { auth: { appLoaded: isLoaded }, starts: 0 };
  const reducer = createReducer(beginning, (builder) => {
    builder
      .addCase(appLoaded, (state) => ({ ...state, auth: { appLoaded: true } }))
      .addCase(logoutUser, (state) => ({ ...state, auth: { appLoaded: false } }))
      .addCase(isSignedIn, ({ auth, starts }) => ({ auth, starts: starts + 1 }));
  });
  const store = configureStore({ reducer });
  connectStore(store as unknown as AppStore);
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  await renderHook(useStart, { wrapper });
  return {
    send: (action: UnknownAction) => act(async () => void store.dispatch(action)),
    /** Lets so many milliseconds pass and tells how often the start has begun by then. */
    startsAfter: async (milliseconds: number) => {
      await act(() => jest.advanceTimersByTimeAsync(milliseconds));
      return store.getState().starts;
    },
  };
}

test.each([
  ['as soon as the phone knows its network', known, 500],
  ['also on a phone that says nothing about its network', silent, 2500],
])('behind the splash screen the start begins %s', async (_, answer, after) => {
  const { startsAfter } = await open(false, answer);
  expect(await startsAfter(after - 10)).toBe(0);
  expect(await startsAfter(20)).toBe(1);
});

test('it runs once, whenever the map comes, and again after a logout', async () => {
  const { send, startsAfter } = await open(false, silent);
  await send(appLoaded());
  expect(await startsAfter(0)).toBe(1);
  expect(await startsAfter(5000)).toBe(1);
  await send(logoutUser());
  expect(await startsAfter(5000)).toBe(2);
  await send(appLoaded());
  expect(await startsAfter(5000)).toBe(2);
});
