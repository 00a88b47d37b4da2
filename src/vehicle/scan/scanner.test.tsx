import { NavigationContainer } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { getTutorialsSuccess } from '#/foundation/actions/auth';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import type { Booking, Rental, Vehicle } from '#/foundation/records';
import { setSelectedBalance } from '#/payment/actions';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { handles } from '#/platform/browser/handles';
import {
  getActivebookingVehicleSuccess,
  getActiveRentalSuccess,
  selectSharingVehicleSuccess,
} from '#/rental/actions';
import { createOperator, type Operator, openApp, pass, uninstallApp } from '#tests/app';
import { vehiclesOf } from '../../../sandbox/fleet/vehicles';
import { reserve } from '../../../sandbox/rides/rides';
import { QRCamera } from '.';
import type { CameraParams } from './params';
import { ScanQrTestID } from './test-ids';

type App = Awaited<ReturnType<typeof openApp>>;

const Nothing = () => null;
const routes = () => navigationRef.getRootState()?.routes.map(({ name }) => name);
/** Holds a code before the camera, which reads it again and again. */
const hold = async (code: string, seconds: number) => {
  for (let second = 0; second < seconds; second++) {
    await act(async () => handles.showCode?.(code));
    await act(() => pass(1000));
  }
};

async function openScanner(
  params?: CameraParams,
  lookAtMap?: (app: App) => void,
  rider?: string,
  operator?: Operator,
) {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp(operator);
  await app.start();
  await app.signIn(rider);
  lookAtMap?.(app);
  await render(
    <Provider store={app.store}>
      <BottomSheetStack>
        <NavigationContainer ref={navigationRef}>
          <AppStack.Navigator>
            <AppStack.Screen name="Map" component={Nothing} />
            <AppStack.Screen name="Camera" component={QRCamera} />
            <AppStack.Screen name="BookingDeposit" component={Nothing} />
            <AppStack.Screen name="FaceTouchId" component={Nothing} />
            <AppStack.Screen name="Tutorial" component={Nothing} />
          </AppStack.Navigator>
        </NavigationContainer>
      </BottomSheetStack>
    </Provider>,
  );
  await act(async () => NavigationService.navigate('Camera', params));
  await act(() => pass(100));
  return app;
}

const booking = { id: 1, state: 'APPROVED', vehicle: { id: 2, code: 'MINE' } } as unknown as Booking;
const ride = { id: 3, state: 'ACTIVE', vehicle: booking.vehicle } as Rental;
const other = { id: 4, state: 'ACTIVE', vehicle: { id: 5, code: 'OTHER' } } as Rental;

test('a code that stays before the camera is judged once, and leads on once', async () => {
  await openScanner({ nextScreens: ['BookingDeposit'] }, ({ dispatch }) =>
    dispatch(getActivebookingVehicleSuccess(booking)),
  );

  await hold('OTHER', 10);
  expect(openAlert()?.title).toBe('Wrong code');
  await act(async () => pressAlertButton('OK'));
  expect(openAlert()).toBeNull();

  await hold('MINE', 3);
  expect(routes()).toEqual(['Map', 'Camera', 'BookingDeposit']);
  await act(async () => NavigationService.navigate('FaceTouchId'));
  await hold('MINE', 5);
  expect(routes()).toEqual(['Map', 'Camera', 'BookingDeposit', 'FaceTouchId']);
});

test.each([
  ['booked', false, getActivebookingVehicleSuccess(booking)],
  ['handed over by an earlier step', true, getActiveRentalSuccess([ride])],
  ['handed over beside another', true, getActiveRentalSuccess([other, ride])],
])(
  'the scan of a vehicle that is %s ends its pick-up, and asks nobody who pays',
  async (_, vehiclePickedUp, found) => {
    const pickUpVehicle = jest.fn();
    const { operator } = await openScanner(
      { nextScreens: [], pickUpVehicle, vehiclePickedUp },
      ({ dispatch }) => dispatch(found),
      'business',
    );
    await hold('MINE', 3);
    expect(openAlert()).toBeNull();
    expect(routes()).toEqual(['Map']);
    expect(pickUpVehicle).toHaveBeenCalledTimes(vehiclePickedUp ? 0 : 1);
    expect(operator.control.received('POST /rentals')).toEqual([]);
  },
);

test('who goes back from the introduction can scan again', async () => {
  await openScanner({ withInsurance: true }, ({ dispatch, operator }) => {
    const [vehicle] = vehiclesOf(operator.control.tenant());
    dispatch(selectSharingVehicleSuccess(vehicle as unknown as Vehicle));
  });
  await hold('ABCD', 3);
  expect(routes()).toEqual(['Map', 'Camera', 'Tutorial']);
  await act(async () => NavigationService.back());
  await act(() => pass(100));
  expect(screen.getByTestId(ScanQrTestID.enterCodeButton)).toBeTruthy();
});

test.each([
  ['in the vehicle’s sheet, where the scanner doesn’t ask', false],
  ['with the hold that the code starts', true],
])('who pays was chosen %s', async (_, isHeld) => {
  const operator = createOperator({ vehicles: 20 });
  const { control } = operator;
  control.setSetting('user.accounts', { businessAccounts: { active: isHeld, showInWallet: false } });
  control.setSetting('rental', { qrUnlock: true });
  const [vehicle] = vehiclesOf(control.tenant());
  if (isHeld) reserve(control.rider('business@fernwick.example')!, vehicle!);
  const choose = ({ dispatch }: App) => {
    dispatch(getTutorialsSuccess([]));
    dispatch(selectSharingVehicleSuccess(vehicle as unknown as Vehicle));
    dispatch(setSelectedBalance('business'));
  };
  await openScanner({ withInsurance: true }, choose, 'business', operator);
  await hold(vehicle!.code, 4);
  await act(() => pass(5000));
  expect(openAlert()).toBeNull();
  const [sent] = control.received(isHeld ? 'POST /rentals/*/operation' : 'POST /rentals');
  expect(sent?.body).toMatchObject(
    isHeld ? { operationType: 'START' } : { type: 'BUSINESS', userGroupCode: 'WHEEL1' },
  );
});

test('what keeps the rider from renting a scanned vehicle is asked for', async () => {
  const { operator } = await openScanner();
  const [vehicle] = vehiclesOf(operator.control.tenant());
  await hold(vehicle!.code, 3);
  expect(routes()).toEqual(['Map']);
  const [{ query } = {}] = operator.control.received('GET /rentals/requirements');
  expect(query).toMatchObject({ vehicleCategoryId: String(vehicle?.categoryId) });
});

test('a vehicle that is found after the rider has closed the scanner changes nothing', async () => {
  const { operator, state, dispatch } = await openScanner();
  const [late, chosen] = vehiclesOf(operator.control.tenant()) as unknown as Vehicle[];
  operator.control.fail({ path: '/vehicles/code/*', delay: 5000 });
  await hold(late!.code, 3);
  await act(async () => NavigationService.back());
  await act(async () => dispatch(selectSharingVehicleSuccess(chosen!)));
  await act(() => pass(10_000));
  expect(state().map.selectedSharingVehicle.id).toBe(chosen!.id);
});

test('who has a booking to pick up can take a look at another vehicle by its code', async () => {
  const { operator, state } = await openScanner(undefined, ({ dispatch }) =>
    dispatch(getActivebookingVehicleSuccess(booking)),
  );
  const [free] = vehiclesOf(operator.control.tenant());
  await hold(free!.code, 5);
  expect(openAlert()).toBeNull();
  expect(routes()).toEqual(['Map']);
  expect(state().map.selectedSharingVehicle.id).toBe(free!.id);
});
