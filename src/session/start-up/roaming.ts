import { call, put, select } from 'typed-redux-saga';
import { getBranchResolverApi, getNearestTermsApi } from '#/backend/endpoints';
import {
  checkIsUserInRoamingFail,
  checkIsUserInRoamingSuccess,
  setUserNotInRoaming,
} from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { bodyOf } from '#/foundation/failure';
import type { Branch } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { failingWith } from '#/foundation/workflow';
import { getVehiclesCategories$ } from '#/rental/surroundings/categories';

/** Finds the nearest branch, and whether the rider is away from the ones that bill them. */
export function* checkIsUserInRoaming$(isSignedIn = false) {
  const isKnown = yield* select(({ auth }: RootState) => auth.checkIfUserIsInHomeCountry.isRoamingChecked);
  const isFound = yield* call(findBranches$, isSignedIn);
  // A rider isn't told that they are abroad when no answer has ever come.
  if (!isFound && !isKnown) yield* put(setUserNotInRoaming());
  // The vehicle filter offers the categories of the nearest branch.
  yield* call(getVehiclesCategories$);
}

const findBranches$ = failingWith(checkIsUserInRoamingFail, function* (isSignedIn: boolean) {
  const resolved = bodyOf(yield* call(getBranchResolverApi));
  const { firstBranchHomeBillableBranch: isAtHome, mapPosition, branches } = resolved;
  const closestBranch = branches?.[0] ?? null;
  yield* put(
    checkIsUserInRoamingSuccess({
      isUserInRoaming: isSignedIn && isAtHome !== undefined && !isAtHome,
      firstBillableBranchMapPosition: mapPosition ?? null,
      closestBranch,
      closestBusinessUnitTermsAndConditions: closestBranch && (yield* call(findTerms$, closestBranch)),
    }),
  );
  return true;
});

/** A branch that has published no terms yet is still the nearest one. */
function* findTerms$({ id: branchId }: Branch) {
  try {
    return bodyOf(yield* call(getNearestTermsApi, branchId));
  } catch (error) {
    yield* put(setError({ error }));
    return null;
  }
}
