import { call, delay, race, type SagaGenerator } from 'typed-redux-saga';
import { getConstraintVouchersApi } from '#/backend/endpoints';
import { listOf, toFailure } from '#/foundation/failure';
import { isLost } from '../lost-answers';

// An answer that got lost says nothing about the money. The operator's books do: they show what the rider holds.

/** How many the rider holds of what is bought, as the operator says. */
export type Count = () => Promise<number>;

/** How many vouchers the rider holds for a package or ride pass: each purchase leaves one. */
export const vouchersOf =
  (packageCode: string): Count =>
  async () => {
    const vouchers = listOf(await getConstraintVouchersApi({ silentErrors: true }));
    return vouchers.filter(({ voucherableCode }) => voucherableCode === packageCode).length;
  };

/** Milliseconds for one look. The rider waits meanwhile, with a button that can't be pressed. */
const LIMIT = 6000;

/**
 * How many the rider holds; undefined while the operator can't say. Before a purchase it is asked for twice: without
 * it, nobody could tell later that a bank has confirmed.
 */
export function* countHeld$(count: Count, looks = 2): SagaGenerator<number | undefined> {
  for (let look = 0; look < looks; look++) {
    try {
      const { held } = yield* race({ held: call(count), late: delay(LIMIT) });
      if (held !== undefined) return held;
    } catch {
      // A failed look says nothing: the next one may tell.
    }
  }
  return undefined;
}

const LOOKS = 3;
/** Milliseconds. */
const PAUSE = 1000;

/** Whether the rider holds more than before. */
export function* isBought$(count: Count, before?: number, looks = LOOKS): SagaGenerator<boolean> {
  if (before === undefined) return false;
  for (let look = 0; look < looks; look++) {
    if (look) yield* delay(PAUSE);
    const held = yield* countHeld$(count, 1);
    if (held !== undefined && held > before) return true;
  }
  return false;
}

/** Sends a purchase. Null when its answer got lost, and the rider holds more than `before` all the same. */
export function* sendOnce$<Answer>(
  send: () => Promise<Answer>,
  count: Count,
  before?: number,
): SagaGenerator<Answer | null> {
  try {
    return yield* call(send);
  } catch (error) {
    if (isLost(error) && (yield* isBought$(count, before))) return null;
    throw toFailure(error);
  }
}
