import { call, put } from 'typed-redux-saga';
import { getIntersectableBranchesApi } from '#/backend/endpoints';
import { listOf } from '#/foundation/failure';
import { failingWith } from '#/foundation/workflow';
import { getIntersectableBranchesFail, getIntersectableBranchesSuccess } from '../actions';

/** With these the map draws every branch. */
export const noIntersectingBranches = { intersectableBranches: [], branchId: null };

/** The map draws only the branches that overlap the vehicle's. */
export const getIntersectableBranches$ = failingWith(
  getIntersectableBranchesFail,
  function* ({ branchId }: { branchId: number | null }) {
    if (!branchId) {
      yield* put(getIntersectableBranchesSuccess(noIntersectingBranches));
      return;
    }
    const intersectableBranches = listOf(yield* call(getIntersectableBranchesApi, branchId));
    yield* put(getIntersectableBranchesSuccess({ intersectableBranches, branchId }));
  },
);
