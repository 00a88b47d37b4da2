/*
 * Checks that a rider sees an alert when the vehicle chosen in a station's list can't be fetched.
 * It starts the app against the sandbox operator, signs in, lets requests for a single vehicle
 * fail, and then renders the list in a navigator of its own with the app's store. It runs once for
 * a lost answer and once for an empty one.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { AppStack, navigationRef } from '#/foundation/navigation';
import { openAlert } from '#/platform/alert';
import { openApp, pass, uninstallApp } from '#tests/app';
import { vehiclesOf } from '../../sandbox/fleet/vehicles';
import { DockingStationVehicleList } from './docking-station-vehicles';

test.each([
  ['gets lost', { lost: 'before' as const }],
  ['is empty', { body: '' }],
])(
  'a rider reads why the vehicle that they chose at a station doesn’t open when the answer %s',
  async (_, fault) => {
    // setImmediate stays real, so callbacks queued with it run without the fake clock being moved.
    jest.useFakeTimers({ doNotFake: ['setImmediate'] });
    jest.spyOn(console, 'warn').mockImplementation();
    await uninstallApp();
    const app = await openApp();
    await app.start();
    await app.signIn();
    await pass(5000);
    const { control } = app.operator;
    const { id } = vehiclesOf(control.tenant()).at(-1)!;
    // The fault is set after the sign-in, so it can't disturb the start of the app.
    control.fail({ path: '/vehicles/*', method: 'GET', ...fault });
    await render(
      <Provider store={app.store}>
        <BottomSheetStack>
          <NavigationContainer ref={navigationRef}>
            <AppStack.Navigator>
              <AppStack.Screen
                name="DockingStationVehicleList"
                component={DockingStationVehicleList}
                initialParams={{ vehicles: [{ id, soc: 80 }], category: { id: 1, name: 'Scooter' } } as never}
              />
            </AppStack.Navigator>
          </NavigationContainer>
        </BottomSheetStack>
      </Provider>,
    );
    // The one row has a charge of 80 and no remaining kilometres, which writeCharge turns into
    // this text.
    await act(async () => void fireEvent.press(screen.getByText('80 %')));
    await act(() => pass(5000));
    expect(openAlert()).toMatchObject({ title: expect.any(String) });
  },
);
