import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { beginPurchase } from '#/payment/actions';
import { openApp, pass, uninstallApp } from '#tests/app';
import { ErrorBoundary } from './error-boundary';

let isBroken = false;
function Screen() {
  if (isBroken) throw new Error('No such ride');
  return <Text>Map</Text>;
}

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'error').mockImplementation(() => {});
  await uninstallApp();
});

const tryAgain = () => fireEvent.press(screen.getByText("Alright, let's try again"));

test('a rider leaves the crash screen by its button, and each crash is reported', async () => {
  const { store } = await openApp();
  const reports = () => globalThis.riderApp?.crashReports?.filter(({ level }) => level === 'fatal');
  const draw = () => (
    <Provider store={store}>
      <ErrorBoundary>
        <Screen />
      </ErrorBoundary>
    </Provider>
  );

  isBroken = true;
  const app = await render(draw());
  expect(screen.getByText('Oops, something went wrong!')).toBeTruthy();
  expect(reports()).toHaveLength(1);

  isBroken = false;
  await tryAgain();
  expect(screen.getByText('Map')).toBeTruthy();

  isBroken = true;
  await app.rerender(draw());
  expect(screen.getByText('Oops, something went wrong!')).toBeTruthy();
  expect(reports()).toHaveLength(2);
});

test('when trying again didn’t help, the next press forgets what is stored, but no open purchase', async () => {
  const app = await openApp();
  await app.start();
  await app.signIn();
  await pass(5000);
  const purchase = { packageCode: 'TEN', way: 'card', key: 'k', until: Date.now() + 60_000 };
  app.dispatch(beginPurchase(purchase));
  const rider = () => app.state().auth.getCustomer.customer.id;
  expect(rider()).toBeDefined();

  isBroken = true;
  await render(
    <Provider store={app.store}>
      <ErrorBoundary>
        <Screen />
      </ErrorBoundary>
    </Provider>,
  );
  await tryAgain();
  expect(rider()).toBeDefined();
  await tryAgain();
  expect(rider()).toBeUndefined();
  expect(app.state().openPurchases).toEqual({ TEN: purchase });

  await app.start();
  await pass(5000);
  expect(rider()).toBeDefined();
});
