import { call, put, select } from 'typed-redux-saga';
import { selectClosestBranch } from '#/backend/auth/selectors';
import { vehiclesCategoriesApi } from '#/backend/endpoints';
import {
  availableFilterCategories,
  getVehiclesCategoriesFail,
  getVehiclesCategoriesSuccess,
} from '#/foundation/actions/map';
import { bodyOf } from '#/foundation/failure';
import { failingWith } from '#/foundation/workflow';

/** Loads all categories and, unless told otherwise, those that the filter offers around the rider. */
export const getVehiclesCategories$ = failingWith(
  getVehiclesCategoriesFail,
  function* ({ withBranchFilter = true }: { withBranchFilter?: boolean } = {}) {
    const all = bodyOf(yield* call(vehiclesCategoriesApi));
    yield* put(getVehiclesCategoriesSuccess(all));
    if (!withBranchFilter) return;
    const branchId = (yield* select(selectClosestBranch))?.id;
    const vehicleCategories = branchId ? bodyOf(yield* call(vehiclesCategoriesApi, { branchId })) : all;
    yield* put(availableFilterCategories({ vehicleCategories }));
  },
);
