import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { openApp, uninstallApp } from '#tests/app';
import { ErrorBoundary } from './error-boundary';

let isBroken = false;
function Screen() {
  if (isBroken) throw new Error('No such ride');
  return <Text>Map</Text>;
}

test('a rider leaves the crash screen by its button, and each crash is reported', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'error').mockImplementation(() => {});
  await uninstallApp();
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
  await fireEvent.press(screen.getByText("Alright, let's try again"));
  expect(screen.getByText('Map')).toBeTruthy();

  isBroken = true;
  await app.rerender(draw());
  expect(screen.getByText('Oops, something went wrong!')).toBeTruthy();
  expect(reports()).toHaveLength(2);
});
