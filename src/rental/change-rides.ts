import type { SagaGenerator } from 'typed-redux-saga';
import { getActiveRentalApi } from '#/backend/endpoints';
import type { Answer } from '#/backend/network';
import { bodyOf, recordsOf } from '#/foundation/failure';
import type { Rental } from '#/foundation/records';
import { askInTime$, PATIENCE } from '#/foundation/workflow/guide';

/**
 * Sends a change to the rider's rides, which costs money. On a bad line the answer gets lost, or the call comes twice
 * and is refused the second time. So whatever fails is looked up, and only what has not worked fails: the caller tells.
 */
export function* changeRides$<Change extends object>(
  ask: () => Promise<Answer<Change>>,
  findOutcome: (listed: Rental[]) => Change | undefined,
): SagaGenerator<Change> {
  try {
    return bodyOf(yield* askInTime$(ask, PATIENCE.answer));
  } catch (error) {
    const listed = yield* lookUpRentals$();
    const outcome = listed && findOutcome(listed);
    if (outcome) return outcome;
    throw error;
  }
}

/** The rider's holds and rides as the operator has them now; nothing when it can't be reached either. */
export function* lookUpRentals$(): SagaGenerator<Rental[] | undefined> {
  try {
    return recordsOf(yield* askInTime$(getActiveRentalApi, PATIENCE.look));
  } catch {
    return undefined;
  }
}
