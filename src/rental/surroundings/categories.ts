import { all, call, put, select } from 'typed-redux-saga';
import { selectClosestBranch } from '#/backend/auth/selectors';
import { vehiclesCategoriesApi } from '#/backend/endpoints';
import { recordsOf } from '#/foundation/failure';
import { failingWith } from '#/foundation/workflow';
import {
  availableFilterCategories,
  getVehiclesCategoriesFail,
  getVehiclesCategoriesSuccess,
} from '../actions';

/** Loads all categories and, unless told otherwise, those that the filter offers around the rider. */
export const getVehiclesCategories$ = failingWith(
  getVehiclesCategoriesFail,
  function* ({ withBranchFilter = true }: { withBranchFilter?: boolean } = {}) {
    const branchId = withBranchFilter ? (yield* select(selectClosestBranch))?.id : undefined;
    const queries = branchId ? [undefined, { branchId }] : [undefined];
    const answers = yield* all(queries.map((query) => call(vehiclesCategoriesApi, query)));
    const [categories, vehicleCategories = categories] = answers.map(recordsOf);
    yield* put(getVehiclesCategoriesSuccess(categories));
    if (withBranchFilter) yield* put(availableFilterCategories({ vehicleCategories }));
  },
);
