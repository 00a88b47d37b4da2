import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { NavigationService, navigationRef } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { openApp, uninstallApp } from '#tests/app';
import { SignedIn } from './signed-in';

jest.mock('#/map/screen', () => ({ ...jest.requireActual('#/map/screen'), MapComponent: () => null }));
// The screens are imported at once here: tests can't import on demand.
jest.mock('./late-screens', () => ({ useScreens: () => jest.requireActual('./screens').screens }));

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
});

const openRoutes = () => navigationRef.getRootState()?.routes.map(({ name }) => name);

async function openStack() {
  const { store } = await openApp();
  await render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef}>
        <SignedIn />
      </NavigationContainer>
    </Provider>,
  );
}

test('a text opens under its title and leads back', async () => {
  await openStack();
  const params = { title: 'Where to park', text: 'Only beside the wall.' };
  await act(async () => NavigationService.navigate('TextScreen', params));
  expect(screen.getByText('Only beside the wall.')).toBeTruthy();
  expect(screen.getByText('Where to park')).toBeTruthy();
  await fireEvent.press(screen.getByLabelText('Back'));
  expect(openRoutes()).toEqual(['Map']);
});

test('a screen that breaks leads back to the map, and leaves the other screens alone', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  await openStack();
  // Without its text.
  await act(async () => NavigationService.navigate('TextScreen', undefined as never));
  await fireEvent.press(screen.getByText(strings('Alert.tryAgain')));
  expect(openRoutes()).toEqual(['Map']);
  expect(screen.queryByText(strings('Alert.tryAgain'))).toBeNull();
});

test('the choice of a return station has its header from the stack', async () => {
  await openStack();
  await act(async () => NavigationService.navigate('ReturnStationSelectionScreen'));
  expect(screen.getByText(strings('Booking.returnStationSelectionScreen.title'))).toBeTruthy();
  await fireEvent.press(screen.getByLabelText('Back'));
  expect(openRoutes()).toEqual(['Map']);
});
