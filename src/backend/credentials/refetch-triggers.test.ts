/*
 * Checks that a query is fetched again on the return to the app or of the connection, and not when
 * either is lost. The platform's subscriptions are replaced, so the test itself reports the events
 * and counts the requests that follow.
 */
import * as appState from '#/platform/app-state';
import * as networkState from '#/platform/network-state';
import { startFakeBackend } from '#tests/backend';
import { RentalService } from '../queries/rentals';
import { setupListeners } from './refetch-triggers';

test('what asked for it is fetched again when the rider returns, or the connection does', async () => {
  // Placeholders until setupListeners subscribes, when the mocks put its real callbacks here.
  let report = { app: (_: appState.AppLifecycle) => {}, network: (_: networkState.NetworkState) => {} };
  const end = jest.fn();
  jest.spyOn(appState, 'subscribeAppState').mockImplementation((app) => {
    report = { ...report, app };
    return end;
  });
  jest.spyOn(networkState, 'subscribeNetworkState').mockImplementation((network) => {
    report = { ...report, network };
    return end;
  });
  const { store, requests } = await startFakeBackend(() => ({ body: [] }));
  const stop = setupListeners(store.dispatch);
  const subscriptionOptions = { refetchOnFocus: true, refetchOnReconnect: true };
  // The query must have asked for both triggers and stay subscribed. Its first fetch ends here,
  // before the counting starts.
  await store.dispatch(RentalService.endpoints.getActiveRentals.initiate(undefined, { subscriptionOptions }));

  const fetchesAfter = async (event: () => void) => {
    const before = requests().length;
    event();
    // Leaves a refetch time to reach the fake backend; counted at once, it could be missed.
    await new Promise((resolve) => setTimeout(resolve, 20));
    return requests().length - before;
  };
  const reach = (isConnected: boolean, isInternetReachable: boolean | null) => () =>
    report.network({ type: 'wifi', isConnected, isInternetReachable });

  expect(await fetchesAfter(() => report.app('background'))).toBe(0);
  expect(await fetchesAfter(() => report.app('active'))).toBe(1);
  expect(await fetchesAfter(reach(true, false))).toBe(0);
  expect(await fetchesAfter(reach(false, null))).toBe(0);
  expect(await fetchesAfter(reach(true, null))).toBe(1);
  stop();
  // Both subscriptions share this mock, so two calls stand for one end each.
  expect(end).toHaveBeenCalledTimes(2);
});
