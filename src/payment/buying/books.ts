import { call, delay, race, type SagaGenerator } from 'typed-redux-saga';
import { getConstraintVouchersApi } from '#/backend/endpoints';
import { listOf, toFailure } from '#/foundation/failure';
import { askInTime$, PATIENCE } from '#/foundation/workflow/guide';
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

const LOOKS = 3;
/** Milliseconds between two looks. */
const PAUSE = 1000;

/**
 * Looks until the number says something, for as long as the rider can wait with a button that can't be pressed. A
 * failed look says nothing: the next one may tell.
 */
function* look$(count: Count, looks: number, isTelling: (held: number) => boolean) {
  function* lookOn$() {
    for (let look = 0; look < looks; look++) {
      if (look) yield* delay(PAUSE);
      try {
        const held = yield* call(count);
        if (isTelling(held)) return held;
      } catch {}
    }
    return undefined;
  }
  const limit = Math.max(PATIENCE.look, looks * PAUSE);
  return (yield* race({ held: call(lookOn$), late: delay(limit) })).held;
}

/**
 * How many the rider holds; undefined while the operator can't say. Before a purchase it is asked for twice: without
 * it, nobody could tell later that a bank has confirmed.
 */
export const countHeld$ = (count: Count): SagaGenerator<number | undefined> => look$(count, 2, () => true);

/** Whether the rider holds more than before. */
export function* isBought$(count: Count, before?: number, looks = LOOKS): SagaGenerator<boolean> {
  if (before === undefined) return false;
  return (yield* look$(count, looks, (held) => held > before)) !== undefined;
}

/** Sends a purchase. Null when its answer got lost, and the rider holds more than `before` all the same. */
export function* sendOnce$<Answer extends object>(
  send: () => Promise<Answer>,
  count: Count,
  before?: number,
): SagaGenerator<Answer | null> {
  try {
    return yield* askInTime$(send, PATIENCE.answer);
  } catch (error) {
    if (isLost(error) && (yield* isBought$(count, before))) return null;
    throw toFailure(error);
  }
}
