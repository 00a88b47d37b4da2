import { call, put, select } from 'typed-redux-saga';
import { selectClosestBranch, selectNavigation, selectPackageSettings } from '#/backend/auth/selectors';
import { sendChange } from '#/backend/changes';
import {
  getConstraintVouchersApi,
  getRidePassesApi,
  getVouchers as getVouchersApi,
  redeemVoucher as redeemVoucherApi,
} from '#/backend/endpoints';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { listOf, reasonOf } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import type { Voucher } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { failingWith, watch } from '#/foundation/workflow';
import { endedByLogout, leadOn$ } from '#/foundation/workflow/session';
import { showAlert } from '#/platform/alert';
import { countHeld$ } from '../buying/books';
import { reloadCustomer$, selectOwnBalance$ } from './account';
import {
  getConstraintVouchers,
  getConstraintVouchersFail,
  getConstraintVouchersSuccess,
  getVouchers,
  getVouchersFail,
  getVouchersSuccess,
  redeemVoucher,
  redeemVoucherFail,
  redeemVoucherSuccess,
} from './vouchers';

/** The rider's branch, or the one that the operator has set for riders who are nowhere near. */
function* selectPromotionBranchId$() {
  const closest = yield* select(selectClosestBranch);
  return closest?.id ?? (yield* select(selectPackageSettings)).promotionBranchId;
}

/** Leaves out ride passes, which have screens of their own. When they can't be told apart, everything is shown. */
function* withoutRidePasses$(vouchers: Voucher[]) {
  const branch = yield* select(selectClosestBranch);
  if (!(yield* select(selectNavigation))?.ridePasses || !branch) return vouchers;
  try {
    const passes = listOf(yield* call(getRidePassesApi, { branchId: branch.id }));
    const codes = passes.map(({ code }) => code);
    return vouchers.filter(({ voucherableCode }) => !voucherableCode || !codes.includes(voucherableCode));
  } catch {
    return vouchers;
  }
}

const getVouchers$ = failingWith(getVouchersFail, function* ({ payload }: ReturnType<typeof getVouchers>) {
  const promotionBranchId = yield* call(selectPromotionBranchId$);
  const answer = yield* call(getVouchersApi, { page: payload?.page ?? 0, promotionBranchId });
  yield* put(getVouchersSuccess(yield* call(withoutRidePasses$, listOf(answer))));
});

const getConstraintVouchers$ = failingWith(getConstraintVouchersFail, function* () {
  const vouchers = listOf(yield* call(getConstraintVouchersApi));
  yield* put(getConstraintVouchersSuccess(yield* call(withoutRidePasses$, vouchers)));
});

const countVouchers = async () => listOf(await getConstraintVouchersApi({ silentErrors: true })).length;

/**
 * Redeems a code. When the answer got lost, the rider holds one voucher more if it has worked. Who presses again may
 * also have bought one meanwhile: the books count only once the operator has refused the code, or is silent again.
 */
function* redeem$(voucherCode: string) {
  const promotionBranchId = yield* call(selectPromotionBranchId$);
  const held = yield* call(countHeld$, countVouchers);
  let isSent = false;
  return yield* call(() =>
    sendChange<Voucher | null>({
      subject: 'voucher code',
      wish: voucherCode,
      known: held === undefined ? undefined : [held],
      async send(options) {
        isSent = true;
        return (await redeemVoucherApi({ voucherCode, promotionBranchId }, options)).data;
      },
      find: async ([before = Number.POSITIVE_INFINITY]) =>
        isSent && (await countVouchers()) > before ? null : undefined,
    }),
  );
}

function* redeemVoucher$({ payload }: ReturnType<typeof redeemVoucher>) {
  const { voucherCode, signUpFee, source = 'manual', onSuccessCallback } = payload;
  const context = signUpFee ? 'signup_fee' : 'promotions';
  try {
    yield* call(selectOwnBalance$);
    analytics.track(AnalyticsEvent.VoucherCodeSubmitted, { source, context });
    yield* put(redeemVoucherSuccess(yield* call(redeem$, voucherCode)));
    onSuccessCallback?.();
    analytics.track(AnalyticsEvent.PromotionVoucherRedeemed, { context });
    if (signUpFee) {
      yield* call(reloadCustomer$);
      if (!(yield* call(leadOn$))) return;
    }
    showAlert({ title: strings('Alert.success'), message: strings('Alert.addedVoucher') });
    yield* put(getVouchers({ page: 0 }));
  } catch (error) {
    analytics.track(AnalyticsEvent.VoucherRedemptionFailed, { reason: reasonOf(error), context });
    explainFailure(error);
    yield* put(setError({ error, action: redeemVoucherFail }));
  } finally {
    // A press while the rider was being led on has set the progress again, and nothing else would end it.
    if (yield* select(({ voucher }) => voucher.redeemVoucher.inProgressRedeem)) {
      yield* put(redeemVoucherSuccess(null));
    }
  }
}

export const vouchersRoot$ = endedByLogout(function* () {
  yield* watch('latest', getVouchers, getVouchers$);
  yield* watch('first', redeemVoucher, redeemVoucher$);
  yield* watch('latest', getConstraintVouchers, getConstraintVouchers$);
});
