import { call, delay, put, select } from 'typed-redux-saga';
import {
  isAuthorized,
  selectAppState,
  selectCustomer,
  selectCustomerInProgress,
  selectNavigation,
  selectPOISettings,
  selectRentalSettings,
  selectSettingsInProgress,
} from '#/backend/auth/selectors';
import { scheduleDockingStation } from '#/bookings/docking-stations';
import { getCustomer } from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { APP_STATE_ACTIVE, VERIFF_STATE } from '#/foundation/constants';
import type { RootState } from '#/foundation/store';
import { waitForAction$ } from '#/foundation/workflow/session';
import {
  checkVeriff,
  getActivebookingVehicle,
  getAllVehicles,
  getOCPIStations,
  getPointsOfInterest,
  getRentalFor6sec,
  scheduleGetVehicle,
  setPosition,
} from './actions';
import { getActiveRental$ } from './active-rental';
import { selectRental } from './selectors';
import { getOCPIStations$ } from './surroundings/chargers';
import { getPointsOfInterest$ } from './surroundings/points-of-interest';

/** Milliseconds, each counted from the end of one pass to the start of the next. */
const RENTALS = 6_000;
const VEHICLES = { least: 10_000, usual: 30_000 };
const CHARGERS = 30_000;
const POINTS = { least: 1_000, usual: 30_000 };
const LICENCE = 60_000;

/** Keeps the map's data fresh: everything is fetched now, and again and again while the map is there. */
export function* startDispatchEveryMinutes$() {
  yield* put(getRentalFor6sec());
  yield* put(scheduleGetVehicle());
  yield* put(checkVeriff());
  yield* put(getOCPIStations());
  yield* put(getPointsOfInterest());
  yield* put(scheduleDockingStation());
}

/** Repeats a pass. One that fails is only noted: the next one comes. */
function* repeat$(pause: number, pass$: () => Generator) {
  while (true) {
    try {
      if ((yield* select(selectAppState)) === APP_STATE_ACTIVE) yield* call(pass$);
    } catch (error) {
      console.warn(`${pass$.name} failed`, error);
    }
    yield* delay(pause);
  }
}

export function* getRentalFor6sec$() {
  if (yield* select(isAuthorized)) yield* call(repeat$, RENTALS, refreshRentals$);
}

function* refreshRentals$() {
  const rental = yield* select(selectRental);
  // A booking fetched during a ride would replace the keys of the ridden vehicle's lock.
  if (rental.state !== 'ACTIVE') yield* put(getActivebookingVehicle());
  // The rides are asked for even when the app knows of none: one may have begun elsewhere, or its start may have
  // got lost.
  yield* call(getActiveRental$);
}

export function* scheduleGetVehicle$() {
  const { fetchVehiclesTimeIntervalMilliseconds: wanted } = yield* select(selectRentalSettings);
  yield* call(repeat$, wanted >= VEHICLES.least ? wanted : VEHICLES.usual, refreshVehicles$);
}

function* refreshVehicles$() {
  yield* put(getAllVehicles({ forceFetch: true }));
  yield* put(setPosition());
}

/** Reads the rider's record again and again until it says that the licence, which is checked elsewhere, is done. */
export function* checkVeriff$() {
  try {
    if (!(yield* select(selectNavigation))?.veriff) return;
    yield* call(waitForAction$, selectCustomerInProgress);
    yield* call(waitForAction$, selectSettingsInProgress);
    while ((yield* select(selectCustomer)).licenseVerificationState !== VERIFF_STATE.VERIFIED) {
      yield* put(getCustomer());
      yield* delay(LICENCE);
    }
  } catch (error) {
    yield* put(setError({ error }));
  }
}

export const scheduleGetOCPIStations$ = () => repeat$(CHARGERS, refreshChargers$);

function* refreshChargers$() {
  const position = yield* select(({ map }: RootState) => map.setPosition.position);
  const [lat, lng] = position.split(';');
  if (lat && lng) yield* call(getOCPIStations$, { lat, lng });
}

export function* scheduleGetPOIs$() {
  while (true) {
    const { latitude: lat, longitude: lng } = yield* select(({ map }: RootState) => map.regionInfo);
    const { showingRadius: rad, maxAmount: size, fetchIntervalMs } = yield* select(selectPOISettings);
    const isInFront = (yield* select(selectAppState)) === APP_STATE_ACTIVE;
    if (isInFront && lat && lng) yield* call(getPointsOfInterest$, { lat, lng, rad, size });
    yield* delay(fetchIntervalMs >= POINTS.least ? fetchIntervalMs : POINTS.usual);
  }
}
