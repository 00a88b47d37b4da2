import { createReducer } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import { resetToInitial, stateRestored } from '#/foundation/reset-to-initial';
import { trackRequest } from '#/foundation/slice';
import { initialMapState, volatileNames } from '../state';
import { bookingCases } from './bookings';
import { type Builder, request } from './cases';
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

/** Requests whose answer is kept as it came. */
function plainRequests(builder: Builder) {
  trackRequest(builder, request('getAllVehicles'), (state) => state.getAllVehicles, 'vehicles');
  trackRequest(builder, request('getPromotionBranch'), (state) => state.promotionBranch, 'polygons');
  trackRequest(builder, request('setPosition'), (state) => state.setPosition, 'position');
  trackRequest(builder, request('bookingVehicle'), (state) => state.bookingVehicle, 'booking');
  trackRequest(builder, request('endRentalHistory'), (state) => state.endRentalHistory, 'rentalHistory');
  trackRequest(builder, request('getActiveRadar'), (state) => state.getActiveRadar, 'radar');
  trackRequest(builder, request('postRadarData'), (state) => state.postRadarData, 'radar');
  trackRequest(builder, request('patchRadarData'), (state) => state.patchRadarData, 'radar');
  trackRequest(builder, request('deleteRadar'), (state) => state.deleteRadar, 'radar');
}
