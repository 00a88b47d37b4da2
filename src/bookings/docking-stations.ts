/*
 * Keeps the docking stations, the station that is open and the prices of its vehicle categories in
 * one slice of the store. Each of the two loads has a start, a success and a fail action, which
 * trackRequest ties to its own part of the state. The workflows answer the start actions, call the
 * backend and dispatch the results, which the reducer then stores. The open station is a copy of
 * an entry of the list, so each successful load of the list has to renew it as well.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import type { DockingStation, Vehicle } from '#/foundation/records';
import { failureAction, idle, type RequestState, renew, trackRequest } from '#/foundation/state/slice';
import type { RootState } from '#/foundation/store';

/**
 * Adds this slice to the type of the whole state, so that selectors can read `docking` with its
 * type. The key must be the one under which the store mounts dockingReducer.
 */
declare module '#/foundation/store' {
  interface RootState {
    docking: DockingState;
  }
}

/** What a vehicle of each category costs at the selected station. */
export type CategoryPrices = Record<number, Pick<Vehicle, 'pricing' | 'currency'>>;

export const scheduleDockingStation = createAction('[DOCKING_STATIONS] schedule docking stations');
export const getDockingStations = createAction('[DOCKING_STATIONS] get all docking stations');
export const getDockingStationsSuccess = createAction<DockingStation[]>(
  '[DOCKING_STATIONS] get all docking stations success',
);
export const getDockingStationsFail = failureAction('[DOCKING_STATIONS] get all docking stations fail');
/** Payload: the vehicle whose home station is looked for. @public */
export const getDockingStationVehicleStatus = createAction<number | undefined>(
  '[DOCKING_STATIONS] get docking station vehicle status',
);
export const getDockingStationVehicleStatusFail = failureAction(
  '[DOCKING_STATIONS] get docking station vehicle status fail',
);
/** @public */
export const getStationCategoryData = createAction<{ vehicleCategoryId?: number; vehicleId: number }>(
  '[GET_STATION_CATEGORY_DATA] get category data',
);
export const getStationCategoryDataSuccess = createAction<CategoryPrices>(
  '[GET_STATION_CATEGORY_DATA] get category data success',
);
export const getStationCategoryDataFail = failureAction('[GET_STATION_CATEGORY_DATA] get category data fail');
/** The prices were there already, so nothing was loaded. */
export const getStationCategoryDataDone = createAction('[GET_STATION_CATEGORY_DATA] get category data done');
export const setSelectedDockingStation = createAction<DockingStation | null>(
  '[DOCKING_STATIONS] set selected docking station',
);

interface DockingState {
  /**
   * The list starts empty, not undefined, so readers can search it before the first load.
   */
  getDockingStations: RequestState<'dockingStations', DockingStation[]>;
  selectedDockingStation: DockingStation | null;
  selectedStationCategoriesData: RequestState<'categoriesData', CategoryPrices>;
}
const initial: DockingState = {
  getDockingStations: idle('dockingStations', []),
  selectedDockingStation: null,
  selectedStationCategoriesData: idle('categoriesData', {}),
};

export const dockingReducer = createReducer(initial, (builder) => {
  trackRequest(
    builder,
    [getDockingStations, getDockingStationsSuccess, getDockingStationsFail],
    (state) => state.getDockingStations,
    (state, payload: DockingStation[] | undefined) => {
      const stations = payload ?? [];
      // The id is read before the selection is replaced. With nothing selected it is undefined, no
      // station matches, and the selection stays null.
      const selectedId = state.selectedDockingStation?.id;
      // The list must be renewed before the search below, which reads it from the state. With
      // station 7 open, an answer of stations 6 and 7 keeps 7 with its new data, and an answer of
      // only 6 sets null.
      renew(state.getDockingStations, 'dockingStations', stations);
      // The open sheet shows the newest counts, and closes when its station is gone.
      state.selectedDockingStation =
        state.getDockingStations.dockingStations.find(({ id }) => id === selectedId) ?? null;
    },
  );
  // The workflow sends the whole map of prices as the payload, with the earlier categories merged
  // in, not just the new one.
  trackRequest(
    builder,
    [getStationCategoryData, getStationCategoryDataSuccess, getStationCategoryDataFail],
    (state) => state.selectedStationCategoriesData,
    'categoriesData',
  );
  builder
    .addCase(getStationCategoryDataDone, (state) => {
      // The start action has set the request going, so this ends it and leaves the prices as they
      // are.
      state.selectedStationCategoriesData.inProgress = false;
    })
    .addCase(setSelectedDockingStation, (state, { payload }) => {
      state.selectedDockingStation = payload;
    })
    .addCase(logoutUser, () => initial);
});

export const selectStationCategoriesData = ({ docking }: RootState) =>
  docking.selectedStationCategoriesData.categoriesData;
