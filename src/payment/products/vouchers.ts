import { createAction, createReducer } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import type { Errors } from '#/foundation/failure';
import type { Voucher } from '#/foundation/records';
import { failureAction, idle, type RequestState, trackRequest } from '#/foundation/state/slice';

declare module '#/foundation/store' {
  interface RootState {
    voucher: VoucherState;
  }
}

export interface Redemption {
  voucherCode: string;
  /** The code pays the sign-up fee: the rider goes on with the onboarding. */
  signUpFee?: boolean;
  source?: 'manual' | 'deeplink';
  /** Who sent the link with the code. */
  ref?: string;
  onSuccessCallback?: () => void;
}

/** Promotions of the rider that can be used now. */
export const getVouchers = createAction<{ page: number } | undefined>('[VOUCHER] get all vouchers');
export const getVouchersSuccess = createAction<Voucher[]>('[VOUCHER] get all vouchers success');
export const getVouchersFail = failureAction('[VOUCHER] get all vouchers fail');
export const redeemVoucher = createAction<Redemption>('[VOUCHER] cancel voucher');
export const redeemVoucherSuccess = createAction<unknown>('[VOUCHER] cancel voucher success');
export const redeemVoucherFail = failureAction('[VOUCHER] cancel voucher fail');
/** All that the rider holds, ride passes as well, used or not. */
export const getConstraintVouchers = createAction('[VOUCHER] get constraint vouchers');
export const getConstraintVouchersSuccess = createAction<Voucher[]>(
  '[VOUCHER] get constraint vouchers success',
);
export const getConstraintVouchersFail = failureAction('[VOUCHER] get constraint vouchers fail');

interface VoucherState {
  getVoucher: RequestState<'voucher', Voucher[]>;
  redeemVoucher: { inProgressRedeem: boolean; errors: Errors };
  /** No list while it loads, and none after a failure. */
  getConstraintVouchers: RequestState<'vouchers', Voucher[] | undefined>;
}
const initial: VoucherState = {
  getVoucher: idle('voucher', []),
  redeemVoucher: { inProgressRedeem: false, errors: {} },
  getConstraintVouchers: idle('vouchers', []),
};

export const voucherReducer = createReducer(initial, (builder) => {
  trackRequest(
    builder,
    [getVouchers, getVouchersSuccess, getVouchersFail],
    (state) => state.getVoucher,
    'voucher',
  );
  trackRequest(
    builder,
    [redeemVoucher, redeemVoucherSuccess, redeemVoucherFail],
    (state) => state.redeemVoucher,
    undefined,
    { mark: 'inProgressRedeem' },
  );
  trackRequest(
    builder,
    [getConstraintVouchers, getConstraintVouchersSuccess, getConstraintVouchersFail],
    (state) => state.getConstraintVouchers,
    'vouchers',
    {
      begin: (state) => void Object.assign(state.getConstraintVouchers, { vouchers: undefined, errors: {} }),
    },
  );
  builder.addCase(logoutUser, () => initial);
});
