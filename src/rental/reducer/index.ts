import { createReducer, type UnknownAction } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import { FREE_FLOATING } from '#/foundation/constants';
import { resetToInitial, stateRestored } from '#/foundation/state/reset-to-initial';
import { trackRequest } from '#/foundation/state/slice';
import * as map from '../actions';
import { isOnDemand } from '../ride-records';
import { initialMapState, type MapState, volatileNames } from '../state';
import { bookingCases } from './bookings';
import type { Builder } from './cases';
import { rentalCases } from './rides';
import { branchCases, directionCases, radarAndPointCases, vehicleCases } from './surroundings';
import { dialogCases, viewCases } from './view';

const reduce = createReducer(initialMapState, (builder) => {
  plainRequests(builder);
  viewCases(builder);
  dialogCases(builder);
  vehicleCases(builder);
  branchCases(builder);
  directionCases(builder);
  radarAndPointCases(builder);
  rentalCases(builder);
  bookingCases(builder);

  builder
    .addCase(logoutUser, () => initialMapState())
    .addCase(stateRestored, (_, { payload }) =>
      resetToInitial(payload?.map, initialMapState(), volatileNames),
    );
});

/**
 * With a vehicle of the street, the map shows where that may go and be left, whatever led to the stations: a booking, a
 * link, the last visit. Riders couldn't change back by themselves before the ride has ended.
 */
export function mapReducer(before: MapState | undefined, action: UnknownAction): MapState {
  const state = reduce(before, action);
  if (state.appMode === FREE_FLOATING || !isOnDemand(state.rental)) return state;
  return { ...state, appMode: FREE_FLOATING, appModeFocusBookingBranchId: null };
}

/** Requests whose answer is kept as it came. */
function plainRequests(builder: Builder) {
  trackRequest(
    builder,
    [map.getAllVehicles, map.getAllVehiclesSuccess, map.getAllVehiclesFail],
    (state) => state.getAllVehicles,
    'vehicles',
  );
  trackRequest(
    builder,
    [map.getPromotionBranch, map.getPromotionBranchSuccess, map.getPromotionBranchFail],
    (state) => state.promotionBranch,
    'polygons',
  );
  trackRequest(
    builder,
    [map.setPosition, map.setPositionSuccess, map.setPositionFail],
    (state) => state.setPosition,
    'position',
  );
  trackRequest(
    builder,
    [map.bookingVehicle, map.bookingVehicleSuccess, map.bookingVehicleFail],
    (state) => state.bookingVehicle,
    'booking',
  );
  trackRequest(
    builder,
    [map.endRentalHistory, map.endRentalHistorySuccess, map.endRentalHistoryFail],
    (state) => state.endRentalHistory,
    'rentalHistory',
  );
  trackRequest(
    builder,
    [map.getActiveRadar, map.getActiveRadarSuccess, map.getActiveRadarFail],
    (state) => state.getActiveRadar,
    'radar',
  );
  trackRequest(
    builder,
    [map.postRadarData, map.postRadarDataSuccess, map.postRadarDataFail],
    (state) => state.postRadarData,
    'radar',
  );
  trackRequest(
    builder,
    [map.patchRadarData, map.patchRadarDataSuccess, map.patchRadarDataFail],
    (state) => state.patchRadarData,
    'radar',
  );
  trackRequest(
    builder,
    [map.deleteRadar, map.deleteRadarSuccess, map.deleteRadarFail],
    (state) => state.deleteRadar,
    'radar',
  );
}
