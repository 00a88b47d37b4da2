import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import * as appState from '#/platform/app-state';
import { openApp, pass, uninstallApp } from '#tests/app';
import { SignUpFee } from './fee';
import { SignUpAllPayment } from './method-choice';

const Nothing = () => null;
const listeners = new Set<(state: appState.AppLifecycle) => void>();
jest.spyOn(appState, 'subscribeAppState').mockImplementation((report) => {
  listeners.add(report);
  return () => void listeners.delete(report);
});
const lookElsewhere = () =>
  act(async () => {
    for (const state of ['inactive', 'active'] as const) for (const tell of listeners) tell(state);
    await pass(3000);
  });
const press = (name: string) =>
  act(async () => {
    await fireEvent.press(screen.getByRole('button', { name }));
    await pass(3000);
  });

test('a glance at another app leaves a new rider at the fee until their bank is asked', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
  const app = await openApp();
  await app.start();
  await app.signIn('unpaid');
  await pass(5000);
  await render(
    <Provider store={app.store}>
      <NavigationContainer ref={navigationRef}>
        <AppStack.Navigator>
          <AppStack.Screen name="Map" component={Nothing} />
          <AppStack.Screen name="SignUpAllPayment" component={SignUpAllPayment} />
          <AppStack.Screen name="SignUpFee" component={SignUpFee as never} />
        </AppStack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await act(async () => {
    NavigationService.navigate('SignUpAllPayment');
    await pass(1000);
  });
  await press('Sofort');
  await lookElsewhere();
  expect(navigationRef.getCurrentRoute()?.name).toBe('SignUpFee');
});
