import { skipToken } from '@reduxjs/toolkit/query';
import {
  getIntersectableBranchesSuccess,
  getRentalAdditions,
  getRewardStationsByBranchId,
  noIntersectingBranches,
} from '#/foundation/actions/map';
import { REWARDED } from '#/foundation/constants';
import type { PricingOption, Vehicle } from '#/foundation/records';
import { type AppDispatch, getState } from '#/foundation/store';
import { delay } from '#/foundation/values';
import { getQueryString, path } from '../network';
import { askingOnce, baseApi, ownOf } from './base';
import { BranchService } from './branches';
import { VehicleCacheTags } from './cache-tags';
import { PricingService } from './pricing';
import { RentalService } from './rentals';

/** The vehicle that the rider looks at, with its rates. */
export interface SelectedVehicle extends Vehicle {
  /** Missing as long as there is only what the map knows of the vehicle. */
  pricingOptions?: PricingOption[];
  /** The rate in force: the default, until the rider chooses another. */
  pricingOption?: PricingOption;
}

export const VehicleService = baseApi
  .enhanceEndpoints({ addTagTypes: [VehicleCacheTags.SELECTED_VEHICLE] })
  .injectEndpoints({
    endpoints: (build) => ({
      getNearbyVehicles: build.query<Vehicle[], Record<string, unknown>>({
        // Failures are silent here: the list says by itself that it couldn't be loaded, and tries again.
        query: (filter) => ({
          url: `/vehicles?${getQueryString(filter)}`,
          requestParams: { silentErrors: true },
          isList: 'with ids',
        }),
      }),
      getVehicleByCode: build.query<Vehicle, { code: string; silentErrors?: boolean }>({
        query: ({ code, silentErrors }) => ({
          url: path`/vehicles/code/${code}`,
          requestParams: { silentErrors },
        }),
      }),
      getSelectedVehicle: build.query<SelectedVehicle, { vehicleId: number }>({
        async queryFn({ vehicleId }, { dispatch }, _options, send) {
          const { getPricingOptions } = PricingService.endpoints;
          const [answer, rates] = await Promise.all([
            send({ url: path`/vehicles/${vehicleId}` }),
            dispatch(getPricingOptions.initiate({ vehicleId }, { ...askingOnce, forceRefetch: true })),
          ]);
          if (answer.error) return { error: answer.error };
          const pricingOptions = rates.data ?? [];
          const pricingOption = pricingOptions.find((option) => option.defaultForCategoryAndBranch);
          return {
            data: { ...(answer.data as Vehicle), pricingOptions, pricingOption },
            meta: { isPricingMissing: Boolean(rates.error) },
          };
        },
        merge: (held, fresh, { baseQueryMeta }) =>
          baseQueryMeta?.isPricingMissing ? keepRates(held, fresh) : keepChosenRate(held, fresh),
        providesTags: (_vehicle, _failure, { vehicleId }) => [
          { type: VehicleCacheTags.SELECTED_VEHICLE, id: vehicleId },
        ],
        async onQueryStarted(_, { dispatch, queryFulfilled }) {
          const answer = await queryFulfilled.catch(() => null);
          if (answer) askForSurroundings(answer.data, dispatch);
        },
      }),
    }),
  });

export const {
  useGetNearbyVehiclesQuery,
  useGetSelectedVehicleQuery,
  useLazyGetSelectedVehicleQuery,
  useLazyGetVehicleByCodeQuery,
} = VehicleService;

/** Seconds for which all screens that show a vehicle share one answer. */
const FRESH = 5;

/** The vehicle that the rider looks at, with its rates and the one in force. */
export const useSelectedVehicle = (vehicleId?: number | null) =>
  VehicleService.useGetSelectedVehicleQuery(vehicleId == null ? skipToken : { vehicleId }, {
    refetchOnMountOrArgChange: FRESH,
    selectFromResult: ownOf,
  });

/** The same for a workflow, with an answer from now. */
export const loadSelectedVehicle = (vehicleId: number) =>
  VehicleService.endpoints.getSelectedVehicle.initiate({ vehicleId }, { ...askingOnce, forceRefetch: true });

/** Asks for a vehicle. Until the answer is there, its sheet shows what the map knows of it. */
export const loadKnownVehicle = (known: Vehicle) => (dispatch: AppDispatch) => {
  const { getSelectedVehicle } = VehicleService.endpoints;
  const arg = { vehicleId: known.id };
  const { data, isLoading: isOnItsWay } = getSelectedVehicle.select(arg)(getState());
  if (data?.pricingOptions) return;
  const value = { ...known, pricingOption: undefined };
  dispatch(VehicleService.util.upsertQueryEntries([{ endpointName: 'getSelectedVehicle', arg, value }]));
  if (!isOnItsWay) dispatch(loadSelectedVehicle(known.id));
  const { branchId, categoryId: vehicleCategoryId } = known;
  if (!branchId || !vehicleCategoryId) return;
  const { getRentalAdditions } = RentalService.endpoints;
  dispatch(getRentalAdditions.initiate({ branchId, vehicleCategoryId }, askingOnce));
};

/**
 * Keeps the rates when they couldn't be fetched this time: the rider must not end up with another one than
 * chosen.
 */
const keepRates = ({ pricingOptions = [], pricingOption }: SelectedVehicle, fresh: SelectedVehicle) => ({
  ...fresh,
  pricingOptions,
  pricingOption,
});

/**
 * Keeps the rate that the rider chose, as the backend offers it now; if it no longer does, the default comes
 * back.
 */
const keepChosenRate = ({ pricingOption: held }: SelectedVehicle, fresh: SelectedVehicle) => ({
  ...fresh,
  pricingOption:
    (held && fresh.pricingOptions?.find(({ priceSettingId }) => priceSettingId === held.priceSettingId)) ??
    fresh.pricingOption,
});

/** Fetches what the map and the vehicle's sheet show besides the vehicle itself. */
export function askForSurroundings(vehicle: Vehicle, dispatch: AppDispatch) {
  const { id, branchId, categoryId, rewardStationIds, benefits } = vehicle;
  const { rental } = getState().map;
  if (!branchId) return;
  if (categoryId) dispatch(getRentalAdditions({ branchId, vehicleCategoryId: categoryId }));

  const holdsVehicle = rental?.state === 'RESERVATION' || rental?.state === 'ACTIVE';
  if (rewardStationIds?.length && benefits?.includes(REWARDED) && !holdsVehicle) {
    dispatch(getRewardStationsByBranchId({ branchId, vehicleId: id, stations: rewardStationIds }));
  }
  askForAreas(id, branchId, dispatch);
}

/** Milliseconds in which a sheet comes up on a slow phone. */
const SHEET_RISES = 500;

/** Whether the rider looks at a vehicle, or has it while they look at none. */
function isAtHand(vehicleId: number) {
  const { selectedSharingVehicle: chosen, allRentals } = getState().map;
  return chosen.id ? chosen.id === vehicleId : allRentals.some(({ vehicle }) => vehicle?.id === vehicleId);
}

/**
 * The map marks out its areas anew for the branch of each vehicle. Whoever waits for the vehicle's sheet has that first,
 * and who has turned away meanwhile sees every area.
 */
async function askForAreas(vehicleId: number, branchId: number, dispatch: AppDispatch) {
  await delay(SHEET_RISES);
  if (!isAtHand(vehicleId) || getState().map.selectedVehicleBranchId === branchId) return;
  const { getIntersectableBranches } = BranchService.endpoints;
  await dispatch(getIntersectableBranches.initiate({ branchId }, { ...askingOnce, forceRefetch: true }));
  const { selectedSharingVehicle: chosen, rental } = getState().map;
  if (!chosen.id && !rental.id) dispatch(getIntersectableBranchesSuccess(noIntersectingBranches));
}
