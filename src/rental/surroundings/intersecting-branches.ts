import { call, put } from 'typed-redux-saga';
import { getIntersectableBranchesApi } from '#/backend/endpoints';
import { recordsOf } from '#/foundation/failure';
import { failingWith } from '#/foundation/workflow';
import { getIntersectableBranchesFail, getIntersectableBranchesSuccess } from '../actions';

/** No selection of branches: the map draws every one. */
export const noIntersectingBranches = { intersectableBranches: [], branchId: null };

/** Finds the branches that overlap the vehicle's; the map draws only those. */
export const getIntersectableBranches$ = failingWith(
  getIntersectableBranchesFail,
  function* ({ branchId }: { branchId: number | null }) {
    if (!branchId) {
      yield* put(getIntersectableBranchesSuccess(noIntersectingBranches));
      return;
    }
    const intersectableBranches = recordsOf(yield* call(getIntersectableBranchesApi, branchId));
    yield* put(getIntersectableBranchesSuccess({ intersectableBranches, branchId }));
  },
);
