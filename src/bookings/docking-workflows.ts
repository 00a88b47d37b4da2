/*
 * Loads docking stations, the home station of a rented vehicle and the prices per vehicle
 * category, and dispatches the answers as actions. dockingRoot$ ties each start action to its
 * workflow. The schedule does not load anything itself: it dispatches getDockingStations at
 * intervals, and the watcher for that action does the work. The workflows share the store, and two
 * of them read it again after the backend has answered, so that they build on its current state.
 */
import { call, delay, put, select } from 'typed-redux-saga';
import { isAuthorized, selectAppState } from '#/backend/auth/selectors';
import {
  getDockingStationsApi,
  getDockingStationsVehicleStatusApi,
  getVehicleByIdApi,
} from '#/backend/endpoints';
import { getActiveRentalSuccess } from '#/foundation/actions/map';
import { APP_STATE_ACTIVE } from '#/foundation/constants';
import { bodyOf, recordsOf } from '#/foundation/failure';
import type { RootState } from '#/foundation/store';
import { failingWith, watch } from '#/foundation/workflow';
import { endedByLogout } from '#/foundation/workflow/session';
import {
  getDockingStations,
  getDockingStationsFail,
  getDockingStationsSuccess,
  getDockingStationVehicleStatus,
  getDockingStationVehicleStatusFail,
  getStationCategoryData,
  getStationCategoryDataDone,
  getStationCategoryDataFail,
  getStationCategoryDataSuccess,
  scheduleDockingStation,
  selectStationCategoriesData,
} from './docking-stations';

/**
 * Milliseconds between two rounds of the schedule, so 15 seconds.
 */
const PAUSE = 15_000;

export const getDockingStations$ = failingWith(getDockingStationsFail, function* () {
  yield* put(getDockingStationsSuccess(recordsOf(yield* call(getDockingStationsApi))));
});

function* scheduleDockingStations$() {
  // This is checked once, at the start. A rider who signs in later gets no rounds until the
  // schedule is dispatched again.
  if (!(yield* select(isAuthorized))) return;
  // The loop has no end of its own, so it relies on the watcher and on the logout to stop it.
  while (true) {
    // While the app is not active the round is skipped but the loop goes on, so after a return the
    // next load can take up to 15 seconds. The put does not wait for the stations to arrive.
    if ((yield* select(selectAppState)) === APP_STATE_ACTIVE) yield* put(getDockingStations());
    yield* delay(PAUSE);
  }
}

/** Finds the home station of a rented vehicle, which is brought back there. */
const getDockingStationVehicleStatus$ = failingWith(
  getDockingStationVehicleStatusFail,
  function* ({ payload: vehicleId }: ReturnType<typeof getDockingStationVehicleStatus>) {
    // A missing id, or 0, ends here without a call or a failure.
    if (!vehicleId) return;
    const { homeStationId } = bodyOf(yield* call(getDockingStationsVehicleStatusApi, vehicleId));
    // The rentals are read after the call, so a change during the wait is not overwritten with an
    // older list.
    const rentals = yield* select(({ map }: RootState) => map.allRentals);
    if (!rentals.length) return;
    // The action carries the whole list. Only a rental with this vehicle gets new objects, since
    // state in the store must not be changed in place; the others are passed on as they are.
    yield* put(
      getActiveRentalSuccess(
        rentals.map((rental) =>
          rental.vehicle?.id === vehicleId
            ? { ...rental, vehicle: { ...rental.vehicle, endStation: homeStationId } }
            : rental,
        ),
      ),
    );
  },
);

/** Loads the price of each category at the station. One vehicle of a category tells the price of all. */
const getStationCategoryData$ = failingWith(
  getStationCategoryDataFail,
  function* ({ payload }: ReturnType<typeof getStationCategoryData>) {
    const { vehicleCategoryId, vehicleId } = payload;
    const known = yield* select(selectStationCategoriesData);
    // If the prices hold category 2, a question for category 2 ends here without a call. Without a
    // category there is nothing to look up, so the vehicle is loaded.
    if (vehicleCategoryId && known[vehicleCategoryId]) {
      yield* put(getStationCategoryDataDone());
      return;
    }
    const { pricing, currency } = bodyOf(yield* call(getVehicleByIdApi, { vehicleId }));
    // The prices are read again: other categories may have been answered meanwhile.
    const prices = yield* select(selectStationCategoriesData);
    // With category 1 in the state and an answer for category 2, the payload holds both. Without a
    // category there is no key to store the price under, so the same prices are sent back, and the
    // success still ends the request.
    yield* put(
      getStationCategoryDataSuccess(
        vehicleCategoryId ? { ...prices, [vehicleCategoryId]: { pricing, currency } } : prices,
      ),
    );
  },
);

/**
 * Prices and home stations are watched with 'every', because questions for different categories or
 * vehicles can overlap and each needs its answer. For the list and the schedule only the newest
 * run matters: two schedules side by side would load twice as often.
 */
export const dockingRoot$ = endedByLogout(function* () {
  yield* watch('latest', getDockingStations, getDockingStations$);
  yield* watch('every', getStationCategoryData, getStationCategoryData$);
  yield* watch('every', getDockingStationVehicleStatus, getDockingStationVehicleStatus$);
  yield* watch('latest', scheduleDockingStation, scheduleDockingStations$);
});
