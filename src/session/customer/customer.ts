import { call, put, select, spawn } from 'typed-redux-saga';
import { selectClosestBranch } from '#/backend/auth/selectors';
import { sendChange } from '#/backend/changes';
import { checkConsentOnLaunch$ } from '#/backend/consent';
import { editCustomerApi, getBranchBalanceApi, getCustomerApi } from '#/backend/endpoints';
import { unasked } from '#/backend/network';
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
import { bodyOf, listOf } from '#/foundation/failure';
import { strings } from '#/foundation/texts/translations';
import { failingWith } from '#/foundation/workflow';
import { guided } from '#/foundation/workflow/guide';
import { withAuthorization } from '#/foundation/workflow/session';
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

/** Fetches the rider's credit at the nearest branch. */
export const getBranchBalanceInfo$ = failingWith(getBranchBalanceInfoFail, function* () {
  const branch = yield* select(selectClosestBranch);
  if (!branch?.id) return;
  const balances = listOf(yield* call(getBranchBalanceApi, { branchId: branch.id }));
  yield* put(getBranchBalanceInfoSuccess(balances));
});

const save = (changes: Record<string, unknown>) =>
  sendChange({ subject: 'rider', wish: changes, send: (options) => editCustomerApi(changes, options) });

/**
 * Saves the rider's data and leads on to the next onboarding step. Only a rider who has none left is told
 * that saving has worked.
 */
export const editCustomer$ = guided(
  editCustomerFail,
  function* ({ payload }: ReturnType<typeof editCustomer>, guide) {
    const { data } = yield* call(save, payload);
    yield* put(editCustomerSuccess(data));
    // A rider who has closed the form meanwhile isn't led anywhere.
    if (!guide.isAwaited()) return;
    yield* call(redirection$);
    if (!Object.hasOwn(payload, 'receiveNewsletter')) {
      showAlert({ title: strings('Alert.success'), message: strings('Alert.editProfile') });
    }
  },
);

const saveWith = (send: typeof save) =>
  function* ({ payload }: ReturnType<typeof editCustomerWithoutRedirection>) {
    const { data } = yield* call(send, payload);
    yield* put(editCustomerSuccess(data));
  };
const saveForRider$ = guided(editCustomerFail, saveWith(save));
const saveInSilence$ = failingWith(
  editCustomerFail,
  saveWith((changes) => editCustomerApi(changes, unasked)),
);

/**
 * Saves the rider's data without leading on. Nobody waits when it is only the id of the advertisement that
 * brought them.
 */
export const editCustomerWithoutRedirection$ = (action: ReturnType<typeof editCustomerWithoutRedirection>) =>
  Object.hasOwn(action.payload, 'appsflyerId') ? saveInSilence$(action) : saveForRider$(action);
