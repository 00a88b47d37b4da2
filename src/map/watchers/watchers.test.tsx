import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { logoutUser, setTenantFeatures } from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import type { Rental, RentalState } from '#/foundation/records';
import { useSheetStackContext } from '#/map/sheets';
import { useRentalsSync } from '#/map/sheets/rentals-sync';
import {
  cancelReservationFail,
  getActiveRentalSuccess,
  getIntersectableBranchesSuccess,
  openLinkedVehicle,
  selectSharingVehicleSuccess,
  setModeApp,
} from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';
import { MapWatchers } from '.';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
});

const fromNow = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString();
const rental = (id: number, state: RentalState, endTime?: string) =>
  ({ id, state, endTime, startTime: fromNow(-60), vehicle: { id: id * 10 } }) as Rental;

async function start({ hasSheets = true } = {}) {
  const app = await openApp();
  await app.start();
  await app.signIn();
  app.dispatch(setTenantFeatures(hasSheets ? [{ key: 'new-vehicle-sheet-ui' }] : []));
  const track = jest.spyOn(analytics, 'track');
  const openVehicle = jest.fn();
  const { result } = await renderHook(
    () => {
      useRentalsSync();
      return useSheetStackContext();
    },
    {
      wrapper: ({ children }: PropsWithChildren) => (
        <Provider store={app.store}>
          <BottomSheetStack>
            <MapWatchers openVehicle={openVehicle} />
            {children}
          </BottomSheetStack>
        </Provider>
      ),
    },
  );
  const wait = (milliseconds = 100) => act(() => pass(milliseconds));
  await wait();
  return {
    ...app,
    openVehicle,
    wait,
    sheets: result.current.navigation,
    async happens(action: Parameters<typeof app.dispatch>[0]) {
      await act(async () => void app.dispatch(action));
      await wait();
    },
    open: () => result.current.state?.routes.map(({ name, params }) => [name, params]),
    expiries: () => track.mock.calls.filter(([event]) => event === 'vehicle_hold_expired').length,
  };
}

test('a hold opens its sheet, and closes it once its time is over, also when it was extended', async () => {
  const { happens, open, wait, expiries } = await start();
  await happens(getActiveRentalSuccess([rental(1, 'RESERVATION', fromNow(5))]));
  expect(open()).toEqual([['ActiveReservation', { vehicleId: 10 }]]);
  await happens(getActiveRentalSuccess([rental(1, 'RESERVATION', fromNow(10))]));
  await wait(7000);
  expect([open()?.length, expiries()]).toEqual([1, 0]);
  await wait(4000);
  expect([open(), expiries()]).toEqual([undefined, 1]);
});

test.each([
  ['no vehicle', {}, [undefined, null]],
  ['the held vehicle', { id: 10 }, [undefined, null]],
  ['another vehicle', { id: 30 }, [30, 2]],
])('a hold runs out while the rider looks at %s', async (_, vehicle, shown) => {
  const { happens, wait, state } = await start();
  await happens(getActiveRentalSuccess([rental(1, 'RESERVATION', fromNow(5))]));
  await happens(selectSharingVehicleSuccess(vehicle));
  await happens(getIntersectableBranchesSuccess({ intersectableBranches: [], branchId: 2 }));
  await wait(6000);
  const { selectedSharingVehicle, selectedVehicleBranchId } = state().map;
  expect([selectedSharingVehicle.id, selectedVehicleBranchId]).toEqual(shown);
});

test('a ride beside a hold that runs out is not forgotten', async () => {
  const { happens, open, wait, state } = await start();
  await happens(getActiveRentalSuccess([rental(1, 'RESERVATION', fromNow(5)), rental(2, 'ACTIVE')]));
  await wait(6000);
  expect(state().map.allRentals.map(({ id }) => id)).toEqual([2]);
  expect(open()).toEqual([['ActiveRental', { rentalId: null }]]);
});

test('a hold that could not be given back has its sheet again', async () => {
  const { happens, open, sheets } = await start();
  await happens(getActiveRentalSuccess([rental(1, 'RESERVATION', fromNow(500))]));
  await act(async () => sheets.dismissAll());
  await happens(setError({ error: new Error('no answer'), action: cancelReservationFail }));
  expect(open()).toEqual([['ActiveReservation', { vehicleId: 10 }]]);
});

test('a ride opens its sheet; after it comes the hold, or the map', async () => {
  const { happens, open } = await start();
  const hold = rental(2, 'RESERVATION', fromNow(500));
  await happens(getActiveRentalSuccess([rental(1, 'ACTIVE'), hold]));
  expect(open()).toEqual([['ActiveRental', { rentalId: null }]]);
  await happens(getActiveRentalSuccess([hold]));
  expect(open()).toEqual([['ActiveReservation', { vehicleId: 20 }]]);
  await happens(getActiveRentalSuccess([rental(3, 'ACTIVE')]));
  await happens(getActiveRentalSuccess([]));
  expect(open()).toBeUndefined();
});

test('a group has its overview, also when the ride that was looked at has ended', async () => {
  const { happens, open, sheets } = await start();
  await happens(getActiveRentalSuccess([rental(1, 'ACTIVE'), rental(2, 'ACTIVE')]));
  expect(open()).toEqual([['ActiveRental', { view: 'all' }]]);
  await act(async () => sheets.navigate('ActiveRental', { rentalId: 2 }));
  await happens(getActiveRentalSuccess([rental(1, 'ACTIVE'), rental(3, 'ACTIVE')]));
  expect(open()).toEqual([['ActiveRental', { view: 'all' }]]);
});

test('of two links the last opens its vehicle, and none does during a ride', async () => {
  const { happens, openVehicle, dispatch, state, intercept, wait } = await start();
  intercept(async ({ url }) => {
    const known = url.match(/\/vehicles\/(?:code\/)?(\d+)$/)?.[1];
    return known ? Response.json({ id: Number(known) }) : undefined;
  });
  await happens(setModeApp('STATION_BASED'));
  await act(async () => {
    dispatch(openLinkedVehicle({ vehicleId: 1 }));
    dispatch(openLinkedVehicle({ vehicleCode: '2' }));
  });
  await wait();
  expect(openVehicle.mock.calls.map(([vehicle]) => vehicle.id)).toEqual([2]);
  expect(state().map.appMode).toBe('FREE_FLOATING');
  await happens(openLinkedVehicle({ vehicleCode: 'nonsense' }));
  await happens(getActiveRentalSuccess([rental(1, 'ACTIVE')]));
  await happens(openLinkedVehicle({ vehicleId: 1 }));
  expect(openVehicle).toHaveBeenCalledTimes(1);
});

test('logging out closes every sheet, of both generations', async () => {
  const { happens, open, sheets } = await start({ hasSheets: false });
  await happens(getActiveRentalSuccess([rental(1, 'ACTIVE')]));
  expect(open()).toBeUndefined();
  await act(async () => sheets.navigate('RewardInfo'));
  expect(open()).toHaveLength(1);
  await happens(logoutUser());
  expect(open()).toBeUndefined();
});

test('an operator who has gone back to the older sheets has none of the current ones in their way', async () => {
  const { happens, open } = await start();
  await happens(getActiveRentalSuccess([rental(1, 'ACTIVE'), rental(2, 'ACTIVE')]));
  await happens(setTenantFeatures([]));
  expect(open()).toBeUndefined();
});
