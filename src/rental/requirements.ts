import { all, call, put, select } from 'typed-redux-saga';
import { getRentalRequirementsApi } from '#/backend/endpoints';
import { listOf } from '#/foundation/failure';
import { failingWith } from '#/foundation/workflow';
import {
  getRentalRequirements,
  getRentalRequirementsFail,
  getRentalRequirementsSuccess,
  type RequirementsQuery,
} from './actions';
import {
  selectCachedRentalRequirements,
  selectSelectedVehicle,
  selectSelectedVehicleBranchId,
} from './selectors';

/** What the rider still has to do before a vehicle of this category can be rented here. */
export const getRentalRequirements$ = failingWith(
  getRentalRequirementsFail,
  function* ({ payload }: ReturnType<typeof getRentalRequirements>) {
    const {
      branchId = null,
      vehicleCategoryId: categoryId = null,
      bookingStartTime = null,
      bookingEndTime = null,
      userGroupCode = null,
    } = payload;
    const request = {
      branchId,
      vehicleCategoryId: categoryId,
      bookingStartTime,
      bookingEndTime,
      userGroupCode,
    };
    const requirementsArray = listOf(yield* call(getRentalRequirementsApi, request));
    yield* put(getRentalRequirementsSuccess({ requirementsArray, categoryId, request }));
  },
);

/** Asks again for all known requirements: accepted terms are one less. */
export function* refreshRentalRequirementsAfterTermsAccepted$() {
  const known = yield* select(selectCachedRentalRequirements);
  const requests: RequirementsQuery[] = known
    .map(({ request }) => request)
    .filter(({ branchId, vehicleCategoryId }) => branchId && vehicleCategoryId);

  const vehicle = yield* select(selectSelectedVehicle);
  const vehicleCategoryId = vehicle.categoryId;
  const branchId = vehicle.branchId || (yield* select(selectSelectedVehicleBranchId));
  const isKnown = requests.some((request) => request.vehicleCategoryId === vehicleCategoryId);
  if (vehicleCategoryId && branchId && !isKnown) requests.push({ branchId, vehicleCategoryId });

  yield* all(
    requests.map((request) =>
      put(
        getRentalRequirements(
          request.branchId,
          request.vehicleCategoryId,
          request.bookingStartTime,
          request.bookingEndTime,
          request.userGroupCode,
        ),
      ),
    ),
  );
}
