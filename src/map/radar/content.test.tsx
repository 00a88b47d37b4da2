import { act, fireEvent, renderAsync, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { ThemeProvider } from '#/design';
import { logoutUser } from '#/foundation/actions/auth';
import { type DevicePosition, getCurrentPosition } from '#/platform/location';
import { openSignedIn, pass, uninstallApp } from '#tests/app';
import { RadarContent } from './content';

jest.mock('#/platform/location', () => ({
  ...jest.requireActual('#/platform/location'),
  getCurrentPosition: jest.fn(async () => Promise.reject(new Error('In a garage'))),
}));

test('a radar whose rider signs out while the phone looks for its place is nobody else’s', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
  const app = await openSignedIn();
  await app.start();
  await renderAsync(
    <Provider store={app.store}>
      <ThemeProvider>
        <RadarContent />
      </ThemeProvider>
    </Provider>,
  );
  let find: (place: DevicePosition) => void = () => {};
  const found = new Promise<DevicePosition>((resolve) => {
    find = resolve;
  });
  jest.mocked(getCurrentPosition).mockReturnValueOnce(found);
  await act(async () => void fireEvent.press(screen.getByTestId('radar-submit-button')));
  app.dispatch(logoutUser());
  await act(() => pass(1000));
  await act(async () => void (await app.signIn('business')));
  await act(async () => find({ latitude: 46.1, longitude: -24.6 } as DevicePosition));
  await act(() => pass(5000));
  expect(app.operator.control.received('POST /radars')).toEqual([]);
});
