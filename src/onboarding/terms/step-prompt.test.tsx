import { act, renderHook } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { NavigationService, navigationRef } from '#/foundation/navigation';
import * as appState from '#/platform/app-state';
import { getActiveRental } from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';
import { useTermsStepPrompt } from './step-prompt';

const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();
jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
jest.spyOn(navigationRef, 'getCurrentRoute').mockReturnValue({ key: 'map', name: 'Map' });
let tell: (state: appState.AppLifecycle) => void = () => {};
jest.spyOn(appState, 'subscribeAppState').mockImplementation((report) => {
  tell = report;
  return () => {};
});

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
});

async function start(rider?: string) {
  const app = await openApp();
  await app.start();
  await app.signIn(rider);
  // The map asks for the rider's rides, as it does after each start.
  app.dispatch(getActiveRental());
  await pass(1000);
  await renderHook(useTermsStepPrompt, {
    wrapper: ({ children }) => <Provider store={app.store}>{children}</Provider>,
  });
  const become = async (...states: appState.AppLifecycle[]) => {
    navigate.mockClear();
    app.sent();
    await act(async () => {
      for (const state of states) tell(state);
      await pass(1000);
    });
    const isAsked = app.sent().some((call) => call.includes('/onboarding/next-step'));
    return [isAsked, ...navigate.mock.calls.map(([route]) => route)];
  };
  return { ...app, become };
}

test('new terms come up when the rider comes back, and wait for a connection', async () => {
  const { become, operator, setReachable } = await start();
  expect(await become('background', 'active')).toEqual([true]);
  operator.control.publishTerms();
  expect(await become('inactive', 'active')).toEqual([false]);
  expect(await become('background', 'active')).toEqual([true, 'TermsAcceptance']);

  setReachable(false);
  expect(await become('background', 'active')).toEqual([false]);
  setReachable(true);
  expect(await become()).toEqual([true, 'TermsAcceptance']);
});

test('a rider who holds a vehicle is not asked', async () => {
  const { become, operator } = await start('holding');
  operator.control.publishTerms();
  expect(await become('background', 'active')).toEqual([false]);
});
