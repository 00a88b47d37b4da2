import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { selectPayment } from '#/backend/auth/selectors';
import { now } from '#/foundation/clock';
import { uuid } from '#/platform/crypto';
import { beginPurchase, endPurchase } from '../actions';
import { isLost } from '../lost-answers';
import { countHeld$, isBought$, sendOnce$, vouchersOf } from './books';
import { type PaymentPage, selectOpenPurchase } from './open-purchases';

interface Order<Answer> {
  packageCode: string;
  /** How the rider wants to pay. Without it this press can't be repeated, as with Apple's tokens. */
  way?: string;
  send(key: string): Promise<Answer>;
}

/** `isHeld`: the rider has it already. `page`: it can still be paid where the rider was sent before. */
type Ordered<Answer> = { answer: Answer } | { isHeld: true } | { page: PaymentPage };

/**
 * Sends a purchase. Where the last one of the same thing is still open, that one goes on: whichever of the two the
 * bank confirms at last, there is only one to pay.
 */
export function* order$<Answer>({ packageCode, way, send }: Order<Answer>): SagaGenerator<Ordered<Answer>> {
  const count = vouchersOf(packageCode);
  const open = yield* select(selectOpenPurchase, packageCode);
  if (open && (yield* isBought$(count, open.held, 1))) {
    yield* put(endPurchase(packageCode));
    return { isHeld: true };
  }
  if (open?.page) return { page: open.page };

  const { asyncPaymentMinutesToProcess: minutes } = yield* select(selectPayment);
  const key = open && way && open.way === way ? open.key : uuid();
  const held = open?.held ?? (yield* countHeld$(count));
  yield* put(beginPurchase({ packageCode, way: way ?? '', key, held, until: now() + minutes * 60_000 }));
  try {
    const answer = yield* sendOnce$(() => send(key), count, held);
    if (answer) return { answer };
    yield* put(endPurchase(packageCode));
    return { isHeld: true };
  } catch (error) {
    if (!isLost(error)) yield* put(endPurchase(packageCode));
    throw error;
  }
}
