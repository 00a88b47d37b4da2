import type { ProductPackage, Voucher } from '#/foundation/records';
import { Network, silently } from '../network';
import { path } from '../network/path';
import type { RequestOptions } from '../network/types';
import type { PaymentAnswer } from './payment';
import type { Fields, Id } from './types';

/** Packages of credit that the branch sells. */
export const getPackagesApi = ({ packagesBranchId }: { packagesBranchId: Id }) =>
  Network.get<ProductPackage[]>(path`/packages?branchId=${packagesBranchId}&hasValue=true`);
export const getRidePassesApi = ({ branchId }: { branchId: Id }) =>
  Network.get<ProductPackage[]>(path`/packages?branchId=${branchId}&hasValue=false`);
/** Buys a package. The key stands for one purchase: whatever comes with it again is charged once. */
export const buyPackageApi = (purchase: Fields, key?: string) =>
  Network.post<PaymentAnswer>('/packages/buy', purchase, { key, ...silently });
/** Buys a package through the rider's banking app, which confirms the payment later. */
export const postAsyncPaymentApi = (purchase: Fields, key?: string) =>
  Network.post<{ url?: string }>('/packages/buy?push', purchase, { key, ...silently });
export const getVouchers = ({ page, promotionBranchId }: { page: number; promotionBranchId: Id }) =>
  Network.get<Voucher[]>(path`/vouchers?branchId=${promotionBranchId}&page=${page}&size=30&active`);
export const redeemVoucher = (
  { voucherCode, promotionBranchId }: { voucherCode: string; promotionBranchId: Id },
  options?: RequestOptions,
) =>
  Network.post<Voucher>(
    path`/vouchers/redeem?branch=${promotionBranchId}&code=${voucherCode}`,
    undefined,
    options,
  );
/** The vouchers that come with ride passes. */
export const getConstraintVouchersApi = (options?: RequestOptions) =>
  Network.restClient<Voucher[]>('/vouchers?constraint', 'get', undefined, undefined, options);
