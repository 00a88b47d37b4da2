/*
 * Runs the docking workflows and their reducer against a backend whose answers each test chooses.
 * The tests dispatch a start action, wait with settle until the work is done, and then look at the
 * state. They cover the renewal of the open station, the merging of prices that are asked for
 * together, and the home station that is written into a rental.
 */
import { getActiveRentalSuccess } from '#/foundation/actions/map';
import type { DockingStation, Rental } from '#/foundation/records';
import { settle } from '#tests/app';
import { startRider } from '#tests/backend';
import {
  getDockingStations,
  getDockingStationVehicleStatus,
  getStationCategoryData,
  setSelectedDockingStation,
} from './docking-stations';

/**
 * Builds only the fields that these tests need, hence the cast.
 */
const station = (id: number, vehicles: number) =>
  ({ id, name: 'Mill Lane', availability: { totalAvailableVehiclesCount: vehicles } }) as DockingStation;

test('the open station shows its newest counts, and closes when it is gone', async () => {
  // The backend function reads this variable at each call, so a new value here changes the next
  // answer.
  let stations = [station(7, 3)];
  const { dispatch, store, leave } = await startRider(() => ({ body: stations }));
  const selected = () => store.getState().docking.selectedDockingStation?.availability;
  const load = async () => {
    dispatch(getDockingStations());
    await settle();
  };
  await load();
  // A load by itself selects nothing.
  expect(selected()).toBeUndefined();
  dispatch(setSelectedDockingStation(station(7, 3)));
  // Station 7 now comes second and has 2 vehicles instead of 3, so the match must go by id and the
  // counts must come from the new list.
  stations = [station(6, 1), station(7, 2)];
  await load();
  expect(selected()).toEqual({ totalAvailableVehiclesCount: 2 });
  stations = [station(6, 1)];
  await load();
  expect(store.getState().docking.selectedDockingStation).toBeNull();
  leave();
});

test('prices of several categories, asked for at once, are all kept and asked for once', async () => {
  const { dispatch, store, called, leave } = await startRider(({ path }) => ({
    body: { id: 1, currency: 'EUR', pricing: { path } },
  }));
  const ask = async (...categories: number[]) => {
    // Nothing is awaited between the dispatches, so both requests are under way together. A
    // workflow that merged into prices read before its call would lose one of the two categories.
    for (const vehicleCategoryId of categories) {
      dispatch(getStationCategoryData({ vehicleCategoryId, vehicleId: vehicleCategoryId * 10 }));
    }
    await settle();
  };
  await ask(1, 2);
  // Category 2 is known by now, so this must end without another call.
  await ask(2);
  const { categoriesData, inProgress } = store.getState().docking.selectedStationCategoriesData;
  expect(Object.keys(categoriesData)).toEqual(['1', '2']);
  // Three questions lead to two calls, and the third still has to end its request, or inProgress
  // would stay true.
  expect([called().length, inProgress]).toEqual([2, false]);
  leave();
});

test('a rented vehicle learns its home station; without rides nothing changes', async () => {
  const { dispatch, map, leave } = await startRider(() => ({ body: { homeStationId: 7 } }));
  const ask = async () => {
    dispatch(getDockingStationVehicleStatus(10));
    await settle();
  };
  // The first round has no rentals in the state, so the backend's answer finds nothing to change.
  await ask();
  expect(map().allRentals).toEqual([]);
  dispatch(getActiveRentalSuccess([{ id: 1, state: 'ACTIVE', vehicle: { id: 10 } } as Rental]));
  await ask();
  // The vehicle id 10 matches the rental's vehicle, so the homeStationId of the answer appears as
  // its endStation.
  expect(map().allRentals[0]?.vehicle?.endStation).toBe(7);
  leave();
});
