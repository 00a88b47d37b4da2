import { call, put, select } from 'typed-redux-saga';
import { selectClosestBranch } from '#/backend/auth/selectors';
import { getConstraintVouchersApi, getPackagesApi, getRidePassesApi } from '#/backend/endpoints';
import { listOf } from '#/foundation/failure';
import { failingWith, watch } from '#/foundation/workflow';
import { endedByLogout } from '#/foundation/workflow/session';
import {
  getPackages,
  getPackagesFail,
  getPackagesSuccess,
  getRidePasses,
  getRidePassesFail,
  getRidePassesSuccess,
  selectPackages,
} from './packages';
import { withVouchers } from './ride-passes';

/** Loads the packages once. Where the operator has no branch there are none. */
const getPackages$ = failingWith(getPackagesFail, function* ({ payload }: ReturnType<typeof getPackages>) {
  const known = yield* select(selectPackages);
  const branch = yield* select(selectClosestBranch);
  const isNeeded = branch && (payload?.forceReload || !known.length);
  const packages = isNeeded ? listOf(yield* call(getPackagesApi, { packagesBranchId: branch.id })) : known;
  yield* put(getPackagesSuccess(packages));
});

export const getRidePasses$ = failingWith(getRidePassesFail, function* () {
  const branch = yield* select(selectClosestBranch);
  if (!branch) {
    yield* put(getRidePassesSuccess([]));
    return;
  }
  const passes = listOf(yield* call(getRidePassesApi, { branchId: branch.id }));
  const { data: vouchers } = yield* call(getConstraintVouchersApi);
  yield* put(getRidePassesSuccess(withVouchers(passes, vouchers || [])));
});

export const packagesRoot$ = endedByLogout(function* () {
  yield* watch('latest', getPackages, getPackages$);
  yield* watch('latest', getRidePasses, getRidePasses$);
});
