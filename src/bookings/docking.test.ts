/*
 * Follows a rider through the whole app: open a docking station, load the price of a category,
 * reserve a vehicle there, and see the station's count go down by one. The steps depend on each
 * other, as the station must be selected before its count can be read, and the count must be read
 * before the reservation.
 */
import { getStationCategoryData, setSelectedDockingStation } from '#/bookings/docking-stations';
import { createReservation } from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';

test('the open docking station counts what is left when the rider takes a bike', async () => {
  // setImmediate stays real, so work that waits for it still runs while the other timers are
  // faked.
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
  const { start, signIn, dispatch, state } = await openApp();
  await start();
  await signIn();
  const ask = async (action: Parameters<typeof dispatch>[0]) => {
    dispatch(action);
    await pass();
  };
  const { dockingStations } = state().docking.getDockingStations;
  // The test needs a station with at least one connected vehicle; an empty or missing list of ids
  // is passed over.
  const station = dockingStations.find(
    ({ connectedVehicleExternalIds }) => connectedVehicleExternalIds?.length,
  )!;
  // The entry in the list of external ids is turned into a number, as the actions below take the
  // vehicle id in that form.
  const vehicleId = Number(station.connectedVehicleExternalIds?.[0]);
  // A function, because the selected station is replaced in the state and a stored value would
  // stay old.
  const left = () => state().docking.selectedDockingStation?.availability?.totalAvailableVehiclesCount;

  await ask(setSelectedDockingStation(station));
  const before = left()!;
  // The price must end up under the key of the category asked for, here 2.
  await ask(getStationCategoryData({ vehicleCategoryId: 2, vehicleId }));
  expect(state().docking.selectedStationCategoriesData.categoriesData[2]).toMatchObject({ currency: 'EUR' });
  await ask(createReservation({ startRentalState: 'RESERVATION', vehicleId }));
  expect(left()).toBe(before - 1);
});
