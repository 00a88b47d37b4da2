import { call, put } from 'typed-redux-saga';
import { askingOnce, BranchService } from '#/backend/queries';
import { noIntersectingBranches } from '#/foundation/actions/map';
import { dispatch } from '#/foundation/store';
import { failingWith } from '#/foundation/workflow';
import { getIntersectableBranchesFail, getIntersectableBranchesSuccess } from '../actions';

/** Finds the branches that overlap the vehicle's; the map draws only those. */
export const getIntersectableBranches$ = failingWith(
  getIntersectableBranchesFail,
  function* ({ branchId }: { branchId: number | null }) {
    if (!branchId) {
      yield* put(getIntersectableBranchesSuccess(noIntersectingBranches));
      return;
    }
    const { getIntersectableBranches } = BranchService.endpoints;
    // The vehicle's sheet may be asking the same already.
    const query = getIntersectableBranches.initiate({ branchId }, askingOnce);
    const { data: intersectableBranches = [], error } = yield* call(() => dispatch(query));
    if (error) throw error;
    yield* put(getIntersectableBranchesSuccess({ intersectableBranches, branchId }));
  },
);
