/*
 * Fills the selected vehicle in steps and reads the price of a ride. A tap is stored as it is,
 * then replaced by the loaded record, which comes from the rental for a vehicle on hold and from
 * the shared vehicle query otherwise. Both loaders read the selection back from the store to keep
 * a chosen rate, so the first write has to come before them. Failures leave through the
 * `failingWith` wrappers.
 */
import { call, put, select } from 'typed-redux-saga';
import { getPricingOptionsApi, getRentalByIdApi } from '#/backend/endpoints';
import { askForSurroundings, loadSelectedVehicle } from '#/backend/queries';
import { REWARDED } from '#/foundation/constants';
import { bodyOf } from '#/foundation/failure';
import type { Rental } from '#/foundation/records';
import { dispatch } from '#/foundation/store';
import { failingWith } from '#/foundation/workflow';
import {
  getPricingInfoFail,
  getRewardStationsByBranchId,
  type selectSharingVehicle,
  selectSharingVehicleFail,
  selectSharingVehicleSuccess,
  setRentalPricing,
} from './actions';
import { isHeldOrRunning, isRental } from './ride-records';
import { selectRental, selectSelectedVehicle } from './selectors';
import { getIntersectableBranches$ } from './surroundings/intersecting-branches';

/** Shows a tapped vehicle at once with what is known, then with its price, additions and rewards. */
export const selectSharingVehicle$ = failingWith(
  selectSharingVehicleFail,
  function* ({ payload }: ReturnType<typeof selectSharingVehicle>) {
    const tapped = payload || {};
    const rental = yield* select(selectRental);
    if (!tapped.id) {
      yield* put(selectSharingVehicleSuccess({}));
      // With a rental at hand the areas are left as they are; without one, a null branch lifts the
      // limit to a single vehicle's areas.
      if (!rental.id) yield* call(getIntersectableBranches$, { branchId: null });
      return;
    }
    yield* put(selectSharingVehicleSuccess(tapped));

    // The ids must match as well: another vehicle tapped during a hold is loaded as a free one.
    const isHeld = isRental(rental) && rental.state === 'RESERVATION' && rental.vehicle?.id === tapped.id;
    const vehicle = yield* isHeld ? loadHeldVehicle$(rental) : loadFreeVehicle$(tapped.id);
    // Benefits are taken from the tap and override those of the loaded record; without them the
    // vehicle ends up with none.
    const { benefit = '', benefits = [] } = tapped;
    yield* put(selectSharingVehicleSuccess({ ...vehicle, benefit, benefits }));

    const { branchId, rewardStationIds = [] } = vehicle;
    if (rewardStationIds.length && benefits.includes(REWARDED) && !isHeldOrRunning(rental)) {
      const stations = rewardStationIds;
      yield* put(getRewardStationsByBranchId({ branchId, vehicleId: vehicle.id, stations }));
    }
  },
);

/** Shares the question with the vehicle's sheet, which also asks for what surrounds the vehicle. */
function* loadFreeVehicle$(vehicleId: number) {
  const { data, error } = yield* call(() => dispatch(loadSelectedVehicle(vehicleId)));
  if (error || !data) throw error;
  const { pricingOptions: _, pricingOption, ...vehicle } = data;
  // Read after the answer has come, so a rate chosen during loading still wins over the default.
  return { ...vehicle, pricingOption: (yield* select(selectSelectedVehicle)).pricingOption ?? pricingOption };
}

/** A vehicle on hold is missing in the list of vehicles: it comes with its rental. */
function* loadHeldVehicle$({ id: rentalId, pricingOption }: Rental) {
  const vehicle = bodyOf({ data: bodyOf(yield* call(getRentalByIdApi, { rentalId })).vehicle });
  // `loadSelectedVehicle` isn't used for a hold, so the surroundings have to be asked for here.
  yield* call(askForSurroundings, vehicle, dispatch);
  // The order is the selection's rate, then the rental's, then the default. The list of options is
  // requested just for the last case.
  const chosen = (yield* select(selectSelectedVehicle)).pricingOption ?? pricingOption;
  if (chosen) return { ...vehicle, pricingOption: chosen };
  const { data: options } = yield* call(getPricingOptionsApi, { vehicleId: vehicle.id });
  const usual = (options || []).find((option) => option.defaultForCategoryAndBranch === true);
  return { ...vehicle, pricingOption: usual };
}

/** What the ride costs so far. */
export const getPricingInfo$ = failingWith(getPricingInfoFail, function* () {
  const rental = yield* select(selectRental);
  if (!isRental(rental)) return;
  const { bookingId, vehicle } = bodyOf(yield* call(getRentalByIdApi, { rentalId: rental.id }));
  // The state comes from the store, the booking and the price from the fresh answer. An active
  // ride with `bookingId` 9 gives `isBooking: true` beside its pricing fields.
  yield* put(
    setRentalPricing(
      rental.state === 'ACTIVE'
        ? { isBooking: Boolean(bookingId), ...vehicle?.pricing }
        : { isBooking: true },
    ),
  );
});
