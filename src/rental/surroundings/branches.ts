import { call, put, select } from 'typed-redux-saga';
import { selectClosestBranch, selectPackageSettings } from '#/backend/auth/selectors';
import { getBranchApi, getPromotionBranchApi } from '#/backend/endpoints';
import { listOf, recordsOf } from '#/foundation/failure';
import { failingWith } from '#/foundation/workflow';
import { withAuthorization } from '#/foundation/workflow/session';
import {
  getBranchFail,
  getBranchSuccess,
  getPromotionBranchFail,
  getPromotionBranchSuccess,
} from '../actions';

export const getBranch$ = failingWith(getBranchFail, function* () {
  yield* put(getBranchSuccess(recordsOf(yield* call(getBranchApi))));
});

/** The areas around the rider where a ride costs less or more. */
export const getPromotionBranch$ = withAuthorization(
  failingWith(getPromotionBranchFail, function* () {
    const closest = yield* select(selectClosestBranch);
    const { promotionBranchId } = yield* select(selectPackageSettings);
    const answer = yield* call(getPromotionBranchApi, {
      promotionBranchId: closest?.id || promotionBranchId,
    });
    yield* put(getPromotionBranchSuccess(listOf(answer)));
  }),
  getPromotionBranchFail,
);
