/*
 * Checks how the scanner handles a code that is read over and over: a wrong one raises a single
 * alert, the right one opens the next screen a single time. The real QRCamera runs in a stack
 * whose other screens are empty, and gets its codes through the showCode handle. The wrong code
 * comes first, so the test also shows that its rejection doesn't block the right one.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import type { Booking } from '#/foundation/records';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { handles } from '#/platform/browser/handles';
import { getActivebookingVehicleSuccess } from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';
import { QRCamera } from '.';

const Nothing = () => null;
/**
 * The whole stack by name, bottom first, so a screen pushed twice would show up twice.
 */
const routes = () => navigationRef.getRootState()?.routes.map(({ name }) => name);
/** As long as a code lies before the camera, it is read again and again. */
const hold = async (code: string, seconds: number) => {
  // One reading per second: hold('OTHER', 10) makes ten readings over ten seconds.
  for (let second = 0; second < seconds; second++) {
    await act(async () => handles.showCode?.(code));
    await act(() => pass(1000));
  }
};

test('a code that stays before the camera is judged once, and leads on once', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp();
  await app.start();
  await app.signIn();
  const booking = { id: 1, state: 'APPROVED', vehicle: { id: 2, code: 'MINE' } };
  app.dispatch(getActivebookingVehicleSuccess(booking as unknown as Booking));
  await render(
    <Provider store={app.store}>
      <BottomSheetStack>
        <NavigationContainer ref={navigationRef}>
          <AppStack.Navigator>
            <AppStack.Screen name="Map" component={Nothing} />
            <AppStack.Screen name="Camera" component={QRCamera} />
            <AppStack.Screen name="BookingDeposit" component={Nothing} />
            <AppStack.Screen name="FaceTouchId" component={Nothing} />
          </AppStack.Navigator>
        </NavigationContainer>
      </BottomSheetStack>
    </Provider>,
  );
  // nextScreens names where the camera leads after the right code.
  await act(async () => NavigationService.navigate('Camera', { nextScreens: ['BookingDeposit'] }));
  await act(() => pass(100));

  // Ten readings, one alert: a single OK has to leave none open.
  await hold('OTHER', 10);
  expect(openAlert()?.title).toBe('Wrong code');
  await act(async () => pressAlertButton('OK'));
  expect(openAlert()).toBeNull();

  await hold('MINE', 3);
  expect(routes()).toEqual(['Map', 'Camera', 'BookingDeposit']);
  // The camera stays mounted beneath the screens above it. A second BookingDeposit on top of
  // FaceTouchId would break the last expectation.
  await act(async () => NavigationService.navigate('FaceTouchId'));
  await hold('MINE', 5);
  expect(routes()).toEqual(['Map', 'Camera', 'BookingDeposit', 'FaceTouchId']);
});
