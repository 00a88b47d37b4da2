import { call, delay, put, type SagaGenerator } from 'typed-redux-saga';
import { buyPackageApi, getConstraintVouchersApi, type PaymentAnswer } from '#/backend/endpoints';
import { getCustomer } from '#/foundation/actions/auth';
import { toFailure } from '#/foundation/failure';
import { strings } from '#/foundation/translations';
import { showAlert } from '#/platform/alert';
import { isLost } from '../lost-answers';
import type { Purchase } from '../products/packages';
import { getConstraintVouchers } from '../products/vouchers';

// An answer that got lost says nothing about the money. The operator's books do: they show what the rider holds.

/** How many the rider holds of what is bought, as the operator says. */
export type Count = () => Promise<number>;

/** Packages and ride passes leave a voucher with the rider, one for each purchase. */
export const vouchersOf =
  (packageCode: string): Count =>
  async () => {
    const { data } = await getConstraintVouchersApi();
    return (data || []).filter(({ voucherableCode }) => voucherableCode === packageCode).length;
  };

/** Undefined while nobody can say. */
export function* countHeld$(count: Count): SagaGenerator<number | undefined> {
  try {
    return yield* call(count);
  } catch {
    return undefined;
  }
}

const LOOKS = 3;
/** Milliseconds. */
const PAUSE = 1000;

/** Whether the rider holds more than before. */
export function* isBought$(count: Count, before?: number): SagaGenerator<boolean> {
  if (before === undefined) return false;
  for (let look = 0; look < LOOKS; look++) {
    if (look) yield* delay(PAUSE);
    const held = yield* countHeld$(count);
    if (held !== undefined && held > before) return true;
  }
  return false;
}

/**
 * Sends what costs money. Null when its answer got lost and the rider holds what was bought. A lost answer that is
 * thrown may still have been a purchase: `tellPending$` says so.
 */
export function* buyOnce$<Answer>(send: () => Promise<Answer>, count: Count): SagaGenerator<Answer | null> {
  const before = yield* countHeld$(count);
  try {
    return yield* call(send);
  } catch (error) {
    if (isLost(error) && (yield* isBought$(count, before))) return null;
    throw toFailure(error);
  }
}

/** The wallet will show it when it arrives. */
export function* tellPending$() {
  showAlert({ title: strings('Packages.buyPendingTitle'), message: strings('Packages.buyPendingMessage') });
  yield* put(getCustomer());
  yield* put(getConstraintVouchers());
}

/** Buys a package or ride pass with a stored card or a token. */
export function* sendPurchase$(
  purchase: Purchase,
): SagaGenerator<{ status: number; data: PaymentAnswer | '' }> {
  try {
    const answer = yield* buyOnce$(() => buyPackageApi({ ...purchase }), vouchersOf(purchase.packageCode));
    return answer ?? { status: 201, data: '' };
  } catch (error) {
    if (isLost(error)) yield* tellPending$();
    throw error;
  }
}
