import { call, delay, put, type SagaGenerator } from 'typed-redux-saga';
import { buyPackageApi, getConstraintVouchersApi, type PaymentAnswer } from '#/backend/endpoints';
import { getCustomer } from '#/foundation/actions/auth';
import { toFailure } from '#/foundation/failure';
import { strings } from '#/foundation/translations';
import { showAlert } from '#/platform/alert';
import { isLost } from '../lost-answers';
import type { Purchase } from './packages';
import { getConstraintVouchers } from './vouchers';

const LOOKS = 3;
/** Milliseconds. */
const PAUSE = 1000;

/** Each purchase leaves a voucher with the rider. Undefined while nobody can say. */
function* countBought$(packageCode: string): SagaGenerator<number | undefined> {
  try {
    const { data } = yield* call(getConstraintVouchersApi);
    return (data || []).filter(({ voucherableCode }) => voucherableCode === packageCode).length;
  } catch {
    return undefined;
  }
}

/** Sends a purchase. When its answer gets lost, the rider's vouchers tell whether it was made. */
export function* sendPurchase$(
  purchase: Purchase,
): SagaGenerator<{ status: number; data: PaymentAnswer | '' }> {
  const before = yield* countBought$(purchase.packageCode);
  try {
    return yield* call(() => buyPackageApi({ ...purchase }));
  } catch (error) {
    if (!isLost(error)) throw toFailure(error);
    for (let look = 0; look < LOOKS; look++) {
      if (look) yield* delay(PAUSE);
      const after = yield* countBought$(purchase.packageCode);
      if (before !== undefined && after !== undefined && after > before) return { status: 201, data: '' };
    }
    // It may still arrive: the wallet will show it.
    showAlert({ title: strings('Packages.buyPendingTitle'), message: strings('Packages.buyPendingMessage') });
    yield* put(getCustomer());
    yield* put(getConstraintVouchers());
    throw toFailure(error);
  }
}
