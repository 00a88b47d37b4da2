import { call, put, select, spawn } from 'typed-redux-saga';
import { askInTime$ } from '#/backend/ask-in-time';
import { selectClosestBranch } from '#/backend/auth/selectors';
import { checkConsentOnLaunch$ } from '#/backend/consent';
import { editCustomerApi, getBranchBalanceApi, getCustomerApi } from '#/backend/endpoints';
import {
  type editCustomer,
  editCustomerFail,
  editCustomerSuccess,
  type editCustomerWithoutRedirection,
  getBranchBalanceInfoFail,
  getBranchBalanceInfoSuccess,
  getCustomerFail,
  getCustomerSuccess,
} from '#/foundation/actions/auth';
import { setCrashReportUser } from '#/foundation/crash-reports';
import { bodyOf } from '#/foundation/failure';
import { withAuthorization } from '#/foundation/session';
import { strings } from '#/foundation/translations';
import { failingWith } from '#/foundation/workflow';
import { showAlert } from '#/platform/alert';
import { redirection$ } from './onboarding-router';

export const getCustomerWorker$ = failingWith(getCustomerFail, function* () {
  const customer = bodyOf(yield* call(getCustomerApi));
  if (customer.id) setCrashReportUser(customer.id);
  yield* put(getCustomerSuccess(customer));
  yield* spawn(checkConsentOnLaunch$, customer);
  yield* call(getBranchBalanceInfo$);
  return customer;
});

export const getCustomer$ = withAuthorization(getCustomerWorker$, getCustomerFail);

/** What the rider has left at the nearest branch. */
export const getBranchBalanceInfo$ = failingWith(getBranchBalanceInfoFail, function* () {
  const branch = yield* select(selectClosestBranch);
  if (!branch?.id) return;
  const balances = bodyOf(yield* call(getBranchBalanceApi, { branchId: branch.id }));
  yield* put(getBranchBalanceInfoSuccess(balances));
});

/** Saves, and leads on to the next onboarding step. Only a rider who has none left is told that it worked. */
export const editCustomer$ = failingWith(
  editCustomerFail,
  function* ({ payload }: ReturnType<typeof editCustomer>) {
    const { data } = yield* askInTime$(() => editCustomerApi(payload));
    yield* put(editCustomerSuccess(data));
    yield* call(redirection$);
    if (!Object.hasOwn(payload, 'receiveNewsletter')) {
      showAlert({ title: strings('Alert.success'), message: strings('Alert.editProfile') });
    }
  },
);

export const editCustomerWithoutRedirection$ = failingWith(
  editCustomerFail,
  function* ({ payload }: ReturnType<typeof editCustomerWithoutRedirection>) {
    const { data } = yield* askInTime$(() => editCustomerApi(payload));
    yield* put(editCustomerSuccess(data));
  },
);
