import { createReducer } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import * as map from '#/foundation/actions/map';
import { resetToInitial, stateRestored } from '#/foundation/reset-to-initial';
import { type RequestState, trackRequest } from '#/foundation/slice';
import { initialMapState, type MapState, volatileNames } from '../state';
import { bookingCases } from './bookings';
import type { Builder } from './cases';
import { rentalCases } from './rides';
import { branchCases, directionCases, radarAndPointCases, vehicleCases } from './surroundings';
import { dialogCases, viewCases } from './view';

export const mapReducer = createReducer(initialMapState, (builder) => {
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

type Creator = { type: string };

/** Requests whose answer is kept as it came. */
function plainRequests(builder: Builder) {
  const track = <Member extends keyof MapState>(
    member: Member,
    answer: Exclude<keyof MapState[Member], keyof RequestState<'', ''>> & string,
    ...[request, success, fail]: [Creator, Creator, Creator]
  ) => {
    const select = (state: MapState) => state[member] as RequestState<typeof answer, unknown>;
    trackRequest(builder, { request, success, fail }, select, answer);
  };
  track('getAllVehicles', 'vehicles', map.getAllVehicles, map.getAllVehiclesSuccess, map.getAllVehiclesFail);
  track('setPosition', 'position', map.setPosition, map.setPositionSuccess, map.setPositionFail);
  track('getActiveRadar', 'radar', map.getActiveRadar, map.getActiveRadarSuccess, map.getActiveRadarFail);
  track('postRadarData', 'radar', map.postRadarData, map.postRadarDataSuccess, map.postRadarDataFail);
  track('patchRadarData', 'radar', map.patchRadarData, map.patchRadarDataSuccess, map.patchRadarDataFail);
  track('deleteRadar', 'radar', map.deleteRadar, map.deleteRadarSuccess, map.deleteRadarFail);
  track('bookingVehicle', 'booking', map.bookingVehicle, map.bookingVehicleSuccess, map.bookingVehicleFail);
  track(
    'promotionBranch',
    'polygons',
    map.getPromotionBranch,
    map.getPromotionBranchSuccess,
    map.getPromotionBranchFail,
  );
  track(
    'endRentalHistory',
    'rentalHistory',
    map.endRentalHistory,
    map.endRentalHistorySuccess,
    map.endRentalHistoryFail,
  );
}
