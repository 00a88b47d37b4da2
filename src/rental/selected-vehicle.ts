import { call, put, select } from 'typed-redux-saga';
import { getPricingOptionsApi, getRentalByIdApi } from '#/backend/endpoints';
import { loadSelectedVehicle } from '#/backend/queries';
import { REWARDED } from '#/foundation/constants';
import { bodyOf } from '#/foundation/failure';
import type { CurrentRental } from '#/foundation/records';
import { dispatch } from '#/foundation/store';
import { failingWith } from '#/foundation/workflow';
import {
  getPricingInfoFail,
  getRentalAdditions,
  getRewardStationsByBranchId,
  type selectSharingVehicle,
  selectSharingVehicleFail,
  selectSharingVehicleSuccess,
  setRentalPricing,
} from './actions';
import { isHeldOrRunning, isRental } from './ride-records';
import { selectRental, selectSelectedVehicle, selectSelectedVehicleBranchId } from './selectors';
import { getIntersectableBranches$ } from './surroundings/intersecting-branches';

/** Shows a tapped vehicle at once with what is known, then with its price, additions and rewards. */
export const selectSharingVehicle$ = failingWith(
  selectSharingVehicleFail,
  function* ({ payload }: ReturnType<typeof selectSharingVehicle>) {
    const tapped = payload || {};
    const rental = yield* select(selectRental);
    if (!tapped.id) {
      yield* put(selectSharingVehicleSuccess({}));
      if (!rental.id) yield* call(getIntersectableBranches$, { branchId: null });
      return;
    }
    yield* put(selectSharingVehicleSuccess(tapped));

    const vehicle = yield* call(loadVehicle$, tapped.id, rental);
    const { benefit = '', benefits = [] } = tapped;
    yield* put(selectSharingVehicleSuccess({ ...vehicle, benefit, benefits }));

    const { branchId, categoryId: vehicleCategoryId, rewardStationIds = [] } = vehicle;
    if (branchId && vehicleCategoryId) yield* put(getRentalAdditions({ branchId, vehicleCategoryId }));
    if (rewardStationIds.length && benefits.includes(REWARDED) && !isHeldOrRunning(rental)) {
      const stations = rewardStationIds;
      yield* put(getRewardStationsByBranchId({ branchId, vehicleId: vehicle.id, stations }));
    }
    const shownBranchId = yield* select(selectSelectedVehicleBranchId);
    if (tapped.branchId && tapped.branchId !== shownBranchId) {
      yield* call(getIntersectableBranches$, { branchId: tapped.branchId });
    }
  },
);

/** Loads the vehicle with its rate. One on hold is missing in the list of vehicles: it comes with its rental. */
function* loadVehicle$(vehicleId: number, rental: CurrentRental) {
  const { pricingOption: chosen } = yield* select(selectSelectedVehicle);
  if (!isRental(rental) || rental.state !== 'RESERVATION' || rental.vehicle?.id !== vehicleId) {
    // The vehicle's sheet asks for the same.
    const { data, error } = yield* call(() => dispatch(loadSelectedVehicle(vehicleId)));
    if (!data) throw error;
    const { pricingOptions: _, pricingOption: usual, ...vehicle } = data;
    return { ...vehicle, pricingOption: chosen ?? usual };
  }
  const vehicle = bodyOf({ data: bodyOf(yield* call(getRentalByIdApi, { rentalId: rental.id })).vehicle });
  if (chosen ?? rental.pricingOption) return { ...vehicle, pricingOption: chosen ?? rental.pricingOption };
  const { data: options } = yield* call(getPricingOptionsApi, { vehicleId });
  const usual = (options || []).find((option) => option.defaultForCategoryAndBranch === true);
  return { ...vehicle, pricingOption: usual };
}

/** What the ride costs so far. */
export const getPricingInfo$ = failingWith(getPricingInfoFail, function* () {
  const rental = yield* select(selectRental);
  if (!isRental(rental)) return;
  const { bookingId, vehicle } = bodyOf(yield* call(getRentalByIdApi, { rentalId: rental.id }));
  yield* put(
    setRentalPricing(
      rental.state === 'ACTIVE'
        ? { isBooking: Boolean(bookingId), ...vehicle?.pricing }
        : { isBooking: true },
    ),
  );
});
