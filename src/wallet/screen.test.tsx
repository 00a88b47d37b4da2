import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { openApp, pass, uninstallApp } from '#tests/app';
import { Payment } from './screen';

const Nothing = () => null;

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
});

async function start() {
  const app = await openApp();
  await app.start();
  await app.signIn();
  await pass(5000);
  return app;
}

async function openWallet({ store }: Awaited<ReturnType<typeof start>>) {
  await render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef}>
        <AppStack.Navigator>
          <AppStack.Screen name="Payment" component={Payment} />
          <AppStack.Screen name="AddNewPayment" component={Nothing} />
        </AppStack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await act(() => pass(1000));
}

test('a press on "Add payment method" counts also while the list of cards is loaded', async () => {
  const app = await start();
  let answer = () => {};
  const held = new Promise<undefined>((resolve) => {
    answer = () => resolve(undefined);
  });
  app.intercept(async ({ url }) => (new URL(url).pathname.endsWith('/payment') ? held : undefined));
  await openWallet(app);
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

test('who comes back to the wallet sees no card that was removed meanwhile', async () => {
  const app = await start();
  await openWallet(app);
  expect(screen.getByText(/4242/)).toBeTruthy();
  await act(() => NavigationService.navigate('AddNewPayment'));
  app.intercept(async ({ url }) =>
    new URL(url).pathname.endsWith('/payment') ? Response.json([]) : undefined,
  );
  await act(async () => {
    NavigationService.navigate('Payment');
    await pass(1000);
  });
  expect(screen.queryByText(/4242/)).toBeNull();
});
