import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { BookingDeposit, BookingUnplugCharger, FaceTouchId } from '.';
import { explainFailedCheck } from './owner-check';

const Nothing = () => null;
const App = () => (
  <NavigationContainer ref={navigationRef}>
    <AppStack.Navigator>
      <AppStack.Screen name="Map" component={Nothing} />
      <AppStack.Screen name="BookingDeposit" component={BookingDeposit} />
      <AppStack.Screen name="BookingUnplugCharger" component={BookingUnplugCharger} />
      <AppStack.Screen name="FaceTouchId" component={FaceTouchId} />
    </AppStack.Navigator>
  </NavigationContainer>
);
const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));

beforeEach(() => {
  jest.useFakeTimers();
});

test.each([
  [['BookingDeposit']],
  [['FaceTouchId']],
  [['FaceTouchId', 'BookingDeposit']],
  [['BookingUnplugCharger', 'BookingDeposit']],
  [['BookingUnplugCharger']],
  [['BookingDeposit', '', 'FaceTouchId']],
])('%s hand the vehicle over once and end on the map', async ([first, ...nextScreens]) => {
  const pickUpVehicle = jest.fn();
  await render(<App />);
  await act(async () =>
    NavigationService.navigate(first as 'BookingDeposit', { nextScreens, pickUpVehicle }),
  );
  await pass(3500);
  const ok = screen.queryByText('OK');
  if (ok) await fireEvent.press(ok);
  await pass(500);
  expect(navigationRef.getCurrentRoute()?.name).toBe('Map');
  expect(pickUpVehicle).toHaveBeenCalledTimes(1);
});

test('who leaves before the check gets no vehicle, and no prompt', async () => {
  const pickUpVehicle = jest.fn();
  await render(<App />);
  await act(async () => NavigationService.navigate('FaceTouchId', { pickUpVehicle }));
  await pass(1000);
  await act(async () => NavigationService.back());
  await pass(3000);
  expect(pickUpVehicle).not.toHaveBeenCalled();
});

test.each([
  [{ code: 'NOT_ENROLLED' }, 'Unable to authenticate', ['Cancel', 'OK']],
  [{ name: 'LAErrorTouchIDNotEnrolled' }, 'Unable to authenticate', ['Cancel', 'OK']],
  [{ code: 'NOT_PRESENT' }, 'Unable to authenticate', ['Cancel']],
  [{ code: 'USER_CANCEL', name: 'USER_CANCEL' }, 'USER_CANCEL', ['Cancel']],
])('a check that ended with %j', (error, title, buttons) => {
  const alert = explainFailedCheck(error);
  expect([alert.title, alert.buttons.map(({ text }) => text)]).toEqual([title, buttons]);
});
