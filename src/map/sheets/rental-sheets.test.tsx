import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { RentalService } from '#/backend/queries';
import { setTenantFeatures } from '#/foundation/actions/auth';
import type { Rental, RentalState } from '#/foundation/records';
import { useGroupRideWatcher } from '#/group-ride/watcher';
import { useActiveRental, useSheetStackContext } from '#/map/sheets';
import { useCleanlinessRatingSync } from '#/map/sheets/cleanliness-rating-sync';
import { useRentalsSync } from '#/map/sheets/rentals-sync';
import { getActiveRentalSuccess, openCleanlinessRatingDialog, pickUpVehicleSuccess } from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
});

const rental = (id: number, state: RentalState) => ({ id, state, vehicle: { id: id * 10 } }) as Rental;

async function start({ isSignedIn = false } = {}) {
  const { store, state, signIn } = await openApp();
  if (isSignedIn) await signIn();
  const drawn: number[][] = [];
  const { result } = await renderHook(
    () => {
      useRentalsSync();
      useCleanlinessRatingSync();
      useGroupRideWatcher();
      drawn.push(useActiveRental().activeRentals.map(({ id }) => id));
      return useSheetStackContext();
    },
    {
      wrapper: ({ children }: PropsWithChildren) => (
        <Provider store={store}>
          <BottomSheetStack>{children}</BottomSheetStack>
        </Provider>
      ),
    },
  );
  const { getActiveRentals, getActiveReservations } = RentalService.endpoints;
  return {
    drawn,
    group: () => state().groupRide,
    sheets: result.current.navigation,
    happens: (action: Parameters<typeof store.dispatch>[0]) => act(async () => void store.dispatch(action)),
    /** What the sheets read: the rides, and the rides with the holds. */
    read: () =>
      [getActiveRentals, getActiveReservations].map((query) =>
        query
          .select()(state())
          .data?.map(({ id }) => id),
      ),
    open: () => result.current.state?.routes.map(({ name, params }) => [name, params]),
  };
}

test('sheets follow the rider’s rides, and the hold’s sheet closes with the hold', async () => {
  const { sheets, happens, read, open } = await start();
  await happens(getActiveRentalSuccess([rental(1, 'ACTIVE'), rental(2, 'RESERVATION')]));
  expect(read()).toEqual([[1], [1, 2]]);
  await act(async () => sheets.navigate('ActiveReservation', { vehicleId: 20 }));
  await happens(getActiveRentalSuccess([rental(2, 'RESERVATION')]));
  expect(read()).toEqual([[], [2]]);
  expect(open()).toHaveLength(1);
  await happens(getActiveRentalSuccess([rental(1, 'ACTIVE')]));
  expect(open()).toBeUndefined();
});

test('a vehicle that is picked up joins the rides that go on', async () => {
  const { happens, read } = await start();
  await happens(getActiveRentalSuccess([rental(1, 'ACTIVE')]));
  await happens(pickUpVehicleSuccess({ id: 5, rental: rental(3, 'ACTIVE') } as never));
  expect(read()).toEqual([
    [1, 3],
    [1, 3],
  ]);
});

test('the rating opens where the operator has the sheets', async () => {
  const { happens, open } = await start();
  await happens(openCleanlinessRatingDialog({ rentalId: 31 }));
  expect(open()).toBeUndefined();
  await happens(setTenantFeatures([{ key: 'new-vehicle-sheet-ui' }]));
  await happens(openCleanlinessRatingDialog());
  expect(open()).toBeUndefined();
  await happens(openCleanlinessRatingDialog({ rentalId: 31 }));
  expect(open()).toEqual([['CleanlinessRating', { rentalId: 31 }]]);
});

test('a list that brings nothing new draws nothing', async () => {
  const { happens, drawn } = await start({ isSignedIn: true });
  const isListed = async (id: number) => {
    drawn.length = 0;
    await happens(getActiveRentalSuccess([rental(id, 'ACTIVE')]));
    // The store answers a little later: it gathers what follows from one answer.
    await act(() => pass(100));
    return drawn;
  };
  await act(() => pass());
  expect(await isListed(1)).toEqual([[1]]);
  expect(await isListed(1)).toEqual([]);
  expect(await isListed(2)).toEqual([[2]]);
});

test('the group hears of each ride that begins and ends', async () => {
  const { happens, group } = await start();
  await happens(setTenantFeatures([{ key: 'new-vehicle-sheet-ui' }]));
  await happens(getActiveRentalSuccess([rental(1, 'ACTIVE')]));
  expect(group().rentalNumbers).toEqual({});
  await happens(getActiveRentalSuccess([rental(2, 'ACTIVE'), rental(1, 'ACTIVE')]));
  expect(group().rentalNumbers).toEqual({ 1: 1, 2: 2 });
  await happens(getActiveRentalSuccess([rental(2, 'ACTIVE')]));
  expect(group().ended.map((one) => one.rental.id)).toEqual([1]);
  await happens(getActiveRentalSuccess([]));
  expect(group()).toMatchObject({ ended: [], rentalNumbers: {} });
});
