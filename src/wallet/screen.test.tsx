import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { openApp, pass, uninstallApp } from '#tests/app';
import { Payment } from './screen';

const Nothing = () => null;

test('a press on "Add payment method" counts also while the list of cards is loaded', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp();
  await app.start();
  await app.signIn();
  await pass(5000);
  let answer = () => {};
  const held = new Promise<undefined>((resolve) => {
    answer = () => resolve(undefined);
  });
  app.intercept(async ({ url }) => (new URL(url).pathname.endsWith('/payment') ? held : undefined));
  await render(
    <Provider store={app.store}>
      <NavigationContainer ref={navigationRef}>
        <AppStack.Navigator>
          <AppStack.Screen name="Payment" component={Payment} />
          <AppStack.Screen name="AddNewPayment" component={Nothing} />
        </AppStack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await act(() => pass(1000));
  await fireEvent.press(screen.getByText('Add payment method'));
  await act(() => pass(1000));
  expect(screen.getByRole('button', { name: 'Add payment method', busy: true })).toBeTruthy();
  expect(NavigationService.isInFront('Payment')).toBe(true);
  await act(async () => {
    answer();
    await pass(1000);
  });
  expect(NavigationService.isInFront('AddNewPayment')).toBe(true);
});
