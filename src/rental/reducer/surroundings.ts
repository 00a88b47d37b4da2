import type { VehicleCategory } from '#/foundation/records';
import { idle, renew, trackRequest } from '#/foundation/state/slice';
import * as map from '../actions';
import { initialMapState } from '../state';
import { type Builder, keep, turn } from './cases';

/** A child category shows itself like its parent, except where it says otherwise. */
const withParentProperties = (categories: VehicleCategory[]) =>
  categories.map((category) => {
    const parent = category.parentId && categories.find(({ id }) => id === category.parentId);
    if (!parent) return category;
    return { ...category, appProperties: { ...parent.appProperties, ...category.appProperties } };
  });

export function vehicleCases(builder: Builder) {
  trackRequest(
    builder,
    [map.getVehiclesCategories, map.getVehiclesCategoriesSuccess, map.getVehiclesCategoriesFail],
    (state) => state.vehiclesCategories,
    (state, payload: VehicleCategory[]) => {
      renew(state.vehiclesCategories, 'categories', withParentProperties(payload));
    },
  );
  builder
    .addCase(map.selectSharingVehicleSuccess, (state, { payload }) => {
      state.selectedSharingVehicle = payload;
      // A ride may have taken the vehicle's sheet away. Its mark would keep the nearby vehicles off the map.
      if (!payload.id) state.isOpenSharingModal = false;
    })
    .addCase(map.updateSelectSharingVehicle, (state, { payload }) => {
      Object.assign(state.selectedSharingVehicle, payload);
    })
    .addCase(map.filterVehicleCategories, (state, { payload }) => {
      state.onDemandFilters.vehicleCategories = payload.vehicleCategories;
    })
    .addCase(map.availableFilterCategories, (state, { payload }) => {
      state.onDemandFilters.availableVehicleCategories = payload.vehicleCategories;
    })
    .addCase(map.setBatteryRange, (state, { payload }) => {
      state.onDemandFilters.batteryRange = payload;
    })
    .addCase(map.setRentalPricing, keep('rentalPricing'))
    .addCase(map.clearRentalPricing, turn('rentalPricing', null));
}

export function branchCases(builder: Builder) {
  builder
    .addCase(map.getBranch, turn('inProgress', true))
    .addCase(map.getBranchSuccess, (state, { payload }) => {
      state.inProgress = false;
      if (Array.isArray(payload)) renew(state, 'branch', payload);
    })
    .addCase(map.getBranchFail, (state, { payload }) => {
      state.inProgress = false;
      state.errors = payload;
    })
    .addCase(map.requestDeletionSuccess, turn('errors', {}))
    .addCase(map.requestDeletionFail, keep('errors'))
    .addCase(map.getIntersectableBranchesSuccess, (state, { payload }) => {
      state.intersectableBranches = payload.intersectableBranches ?? [];
      state.selectedVehicleBranchId = payload.branchId ?? null;
    })
    .addCase(map.getIntersectableBranchesFail, (state) => {
      state.intersectableBranches = [];
      // The areas of the vehicle before it are gone as well, so that they are asked for anew when the rider goes
      // back to it.
      state.selectedVehicleBranchId = null;
    })
    .addCase(map.clearRewardStations, turn('getRewardStations', idle('stations', [])));
  trackRequest(
    builder,
    [
      map.getRewardStationsByBranchId,
      map.getRewardStationsByBranchIdSuccess,
      map.getRewardStationsByBranchIdFail,
    ],
    (state) => state.getRewardStations,
    (state, payload) => {
      state.getRewardStations.stations = payload.rewardStations;
      state.getRewardStations.vehicleId = payload.vehicleId;
    },
  );
}

export function directionCases(builder: Builder) {
  builder
    .addCase(map.getDirection, (state) => {
      state.getDirection.inProgress = true;
    })
    .addCase(map.setDirectionLoading, (state) => {
      state.getDirection.inProgress = true;
      state.getDirection.errors = null;
    })
    .addCase(map.getDirectionSuccess, (state, { payload }) => {
      state.getDirection = {
        direction: payload.direction,
        lastRequestParams: payload.lastRequestParams ?? null,
        inProgress: false,
        errors: null,
        showDirection: true,
      };
    })
    .addCase(map.getDirectionCacheHit, (state) => {
      state.getDirection.inProgress = false;
    })
    // Without a route there are no walking minutes either: they would be those of another vehicle.
    .addCase(map.getDirectionFail, (state, { payload }) => {
      Object.assign(state.getDirection, { inProgress: false, errors: payload, showDirection: false });
      state.duration = 0;
    })
    .addCase(map.getDirectionReset, (state) => {
      state.getDirection = { ...initialMapState().getDirection, showDirection: false };
      state.duration = 0;
    })
    .addCase(map.setDuration, (state, { payload }) => {
      state.duration = payload.duration;
    });
}

export function radarAndPointCases(builder: Builder) {
  builder
    .addCase(map.openRadarModal, (state, { payload }) => {
      state.radar.isOpenRadarModal = payload;
    })
    .addCase(map.openRadarStatusModal, (state, { payload }) => {
      state.radar.isOpenStatusRadar = payload;
    })
    .addCase(map.setRadarData, (state, { payload: { radius, datetime, duration } }) => {
      state.radar.data = { radius: radius / 1000, datetime, duration };
    })
    .addCase(map.setRadarRadius, keep('radarRadius'))

    .addCase(map.getPointsOfInterestSuccess, (state, { payload }) => {
      renew(state.pointsOfInterest, 'pointsData', payload.pointsData);
    })
    .addCase(map.getPointsOfInterestFail, (state, { payload }) => {
      state.pointsOfInterest.errors = payload;
    })
    .addCase(map.selectPointsOfInterest, (state, { payload }) => {
      state.pointsOfInterest.selectedPoint = payload;
      // Who turns to a place, or away from all of them, leaves the charger, too.
      state.OCPIStations.selectedPoint = null;
    })
    .addCase(map.getOCPIStationsSuccess, (state, { payload }) => {
      if (Array.isArray(payload.pointsData)) renew(state.OCPIStations, 'pointsData', payload.pointsData);
    })
    .addCase(map.getOCPIStationsFail, (state, { payload }) => {
      state.OCPIStations.errors = payload;
    })
    .addCase(map.selectOCPIStation, (state, { payload }) => {
      state.OCPIStations.selectedPoint = payload;
    })
    .addCase(map.setOCPIStationPorts, (state, { payload }) => {
      // The rider may have closed the charger, or looks at another one by now.
      if (state.OCPIStations.selectedPoint?.id === payload.id)
        renew(state.OCPIStations, 'selectedPoint', payload);
    });
}
