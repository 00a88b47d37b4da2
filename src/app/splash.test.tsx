/*
 * Checks on fake timers when the start begins, for a phone that knows its network and for one
 * whose answer never comes.
 */
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { act, render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { isSignedIn } from '#/foundation/actions/auth';
import { type AppStore, connectStore } from '#/foundation/store';
import * as network from '#/platform/network-state';
import { SplashScreen } from './splash';

/**
 * The reducer's whole state is a number, so getState gives the count of isSignedIn actions
 * directly.
 */
const countStarts = (starts = 0, action: UnknownAction) => (isSignedIn.match(action) ? starts + 1 : starts);

test.each([
  ['as soon as the phone knows its network', Promise.resolve({ type: 'wifi' }), 500],
  ['also on a phone that says nothing about its network', new Promise(() => {}), 2500],
])('the start begins %s', async (_, answer, after) => {
  jest.useFakeTimers();
  jest.spyOn(network, 'fetchNetworkState').mockReturnValue(answer as Promise<network.NetworkState>);
  const store = configureStore({ reducer: countStarts });
  connectStore(store as unknown as AppStore);
  await render(
    <Provider store={store}>
      <SplashScreen />
    </Provider>,
  );
  // Stops 10 ms short of the limit, and the next step goes 10 ms past it: 490 and 510 ms, or 2490
  // and 2510.
  await act(() => jest.advanceTimersByTimeAsync(after - 10));
  expect(store.getState()).toBe(0);
  await act(() => jest.advanceTimersByTimeAsync(20));
  expect(store.getState()).toBe(1);
});
