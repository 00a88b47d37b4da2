import { call, put, select } from 'typed-redux-saga';
import { getAllVehiclesApi } from '#/backend/endpoints';
import { recordsOf } from '#/foundation/failure';
import { getCircleContainsOtherCircle, milesToKm } from '#/foundation/places/geometry';
import type { MapRegion } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { failingWith } from '#/foundation/workflow';
import {
  type BatteryRange,
  getAllVehiclesFail,
  getAllVehiclesSuccess,
  setLastLoadedCircleArea,
} from '../actions';
import {
  selectBatteryRange,
  selectFilteredVehicleCategories,
  selectLastLoadedCircleArea,
} from '../selectors';

const REGION_PRECISION = 3;

const roundTo = (value: number, decimals: number) => Math.round(value * 10 ** decimals) / 10 ** decimals;

/**
 * Rounds the region. Regions that look the same on the map become the same, so that lists made for them can be
 * kept.
 */
export const quantizeRegion = (region: MapRegion | null | undefined) =>
  region
    ? {
        latitude: roundTo(region.latitude, REGION_PRECISION),
        longitude: roundTo(region.longitude, REGION_PRECISION),
        rad: roundTo(region.rad, 2),
      }
    : null;

export interface VehicleFilters {
  categoryIds?: number[] | null;
  batteryRange?: BatteryRange | null;
  excludeStationedVehicles: boolean;
}

/** The query for a region's vehicles; null while the map has shown no region. */
export function buildVehiclesQuery(
  region: MapRegion | null | undefined,
  { categoryIds, batteryRange, excludeStationedVehicles }: VehicleFilters,
) {
  if (!region || !(region.rad > 0)) return null;
  return {
    lat: region.latitude,
    lng: region.longitude,
    rad: region.rad,
    excludeStationedVehicles,
    ...(Array.isArray(categoryIds) && { categoryId: categoryIds }),
    ...(batteryRange && batteryRange.min > 0 && { minStateOfCharge: batteryRange.min }),
    ...(batteryRange && batteryRange.max < 100 && { maxStateOfCharge: batteryRange.max }),
  };
}

const nothingLoaded: MapRegion = { latitude: 0, longitude: 0, rad: 0 };

/** Whether the vehicles of the last search cover the region. */
export const isCovered = (region: MapRegion, loaded: MapRegion) =>
  region.rad <= loaded.rad * 2 &&
  getCircleContainsOtherCircle(
    loaded.latitude,
    loaded.longitude,
    region.latitude,
    region.longitude,
    milesToKm(loaded.rad),
    milesToKm(region.rad),
  );

/** Loads the vehicles of the region in view, unless they are there. */
export const getAllVehicles$ = failingWith(
  getAllVehiclesFail,
  function* (request?: { payload?: { forceFetch?: boolean } }) {
    const region = yield* select(({ map }: RootState) => map.regionInfo);
    const loaded = yield* select(selectLastLoadedCircleArea);
    const query = buildVehiclesQuery(region, {
      categoryIds: yield* select(selectFilteredVehicleCategories),
      batteryRange: yield* select(selectBatteryRange),
      excludeStationedVehicles: true,
    });
    if (!query || (!request?.payload?.forceFetch && isCovered(region, loaded))) {
      yield* put(getAllVehiclesSuccess(yield* select(({ map }: RootState) => map.getAllVehicles.vehicles)));
      return;
    }
    // Nothing counts as loaded until the answer is here: a search that fails or is cut short is made again.
    yield* put(setLastLoadedCircleArea(nothingLoaded));
    const vehicles = recordsOf(yield* call(getAllVehiclesApi, query));
    yield* put(getAllVehiclesSuccess(vehicles));
    yield* put(setLastLoadedCircleArea({ ...region, rad: region.rad * 2 }));
  },
);
