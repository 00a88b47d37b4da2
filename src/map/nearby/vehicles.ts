import { createSelector } from '@reduxjs/toolkit';
import { skipToken } from '@reduxjs/toolkit/query';
import { useEffect, useMemo } from 'react';
import { shallowEqual } from 'react-redux';
import { selectClosestBranch } from '#/backend/auth/selectors';
import {
  ALL_VEHICLE_CATEGORIES,
  useGetNearbyVehiclesQuery,
  useGetVehicleCategoriesQuery,
} from '#/backend/queries';
import { useAmplitudeEnabled } from '#/components/features';
import { selectUserPosition } from '#/foundation/state/home';
import { type RootState, useAppSelector } from '#/foundation/store';
import { selectBatteryRange, selectFilteredVehicleCategories } from '#/rental/selectors';
import { buildVehiclesQuery, quantizeRegion } from '#/rental/surroundings/vehicles';
import { buildNearbyVehicles, filterVehiclesByType, listVehicleTypes } from './entries';
import { useTrackNearbyVehiclesShown } from './tracking';

/** Milliseconds until a list that couldn't be loaded is asked for again. */
export const RETRY = 10_000;

const selectRiderPosition = (state: RootState) =>
  state.map.isEnabledLocation ? selectUserPosition(state) : null;
export const useHasLocation = () => useAppSelector((state) => selectRiderPosition(state) !== null);

const selectVehiclesQuery = createSelector(
  [({ map }: RootState) => map.regionInfo, selectFilteredVehicleCategories, selectBatteryRange],
  (region, categoryIds, batteryRange) =>
    buildVehiclesQuery(quantizeRegion(region), {
      categoryIds,
      batteryRange,
      excludeStationedVehicles: false,
    }),
);

/** The vehicles in view, nearest first, and the types among which the rider can choose. */
export function useNearbyVehicles(requestedType: string | null, { skip = false } = {}) {
  const position = useAppSelector(selectRiderPosition);
  const filter = useAppSelector(selectVehiclesQuery, shallowEqual);
  const branchId = useAppSelector((state) => selectClosestBranch(state)?.id);
  const isWanted = !skip && position !== null;

  const { data, isError, isLoading, isFetching, isUninitialized, refetch } = useGetNearbyVehiclesQuery(
    isWanted && filter ? filter : skipToken,
    { refetchOnFocus: true },
  );
  const { data: categories } = useGetVehicleCategoriesQuery(ALL_VEHICLE_CATEGORIES);
  const { data: ownCategories } = useGetVehicleCategoriesQuery(branchId ? { branchId } : skipToken);

  useEffect(() => {
    if (!isError) return;
    const retry = setTimeout(refetch, RETRY);
    return () => clearTimeout(retry);
  }, [isError, refetch]);

  const entries = useMemo(
    () => (position ? buildNearbyVehicles(position, data, categories) : []),
    [position, data, categories],
  );
  const types = useMemo(() => listVehicleTypes(ownCategories ?? categories), [ownCategories, categories]);
  const activeType = requestedType !== null && types.includes(requestedType) ? requestedType : null;
  const vehicles = useMemo(() => filterVehiclesByType(entries, activeType), [entries, activeType]);

  // What failed counts as failed until an answer comes, also while it is tried again.
  const isTriedAgain = isFetching && !isLoading && !data;
  return {
    vehicles,
    types,
    activeType,
    isLoading: isWanted && (isLoading || isUninitialized),
    isError: isError || isTriedAgain,
  };
}

interface HomeOptions {
  /** The rider is where the list belongs. */
  isVisible: boolean;
  isSheetEnabled: boolean;
  /** Something else lies over the map. */
  isHidden: boolean;
  filtersApplied: boolean;
}

/** Operators learn how many vehicles their riders find, also those who don't show the list yet. */
export function useMapHomeNearbyVehicles(
  requestedType: string | null,
  { isVisible, isSheetEnabled, isHidden, filtersApplied }: HomeOptions,
) {
  const isTracking = useAmplitudeEnabled();
  const hasLocation = useHasLocation();
  const skip = !isVisible || !(isSheetEnabled || isTracking);
  const nearby = useNearbyVehicles(requestedType, { skip });
  const { vehicles, isLoading, isError } = nearby;
  const isReady = !skip && hasLocation && !isLoading && !isError && !isHidden;
  useTrackNearbyVehiclesShown({ isVisible, isReady, vehicles, filtersApplied });
  return nearby;
}
