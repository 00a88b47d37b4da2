import { put, type SagaGenerator, select } from 'typed-redux-saga';
import { selectPayment } from '#/backend/auth/selectors';
import { isOnboardingBlocked } from '#/backend/onboarding/session';
import { now } from '#/foundation/dates/clock';
import { toFailure } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import { uuid } from '#/platform/crypto';
import { beginPurchase, endPurchase, leaveOpen, type PaymentPage } from '../actions';
import { isLost } from '../lost-answers';
import { countHeld$, isBought$, sendOnce$, vouchersOf } from './books';
import { selectOpenPurchase } from './open-purchases';

interface Order<Answer extends object> {
  packageCode: string;
  /** How the rider wants to pay. */
  way: string;
  /** Whether each try is another payment to the operator, which can't have the key of the last, as with Apple's tokens. */
  isNewEachTime?: boolean;
  /** The purchase can't be paid without the page that the answer names. */
  isPaidOnPage?: boolean;
  send(key: string): Promise<Answer>;
}

/**
 * How often to look, a second apart, before a payment without an answer is replaced by one in another way: the first may
 * still be under way, and both would be charged.
 */
const LOOKS_BEFORE_ANOTHER = 12;

/**
 * `isHeld`: the rider has it already. `isTold`: they have also read so just now. `isApproved`: a bank is about to confirm it.
 * `page`: it can still be paid where the rider was sent before.
 */
type Ordered<Answer> =
  { answer: Answer } | { isHeld: true } | { isTold: true } | { isApproved: true } | { page: PaymentPage };

/**
 * Sends a purchase. Where the last one of the same thing is still open, that one goes on. A rider who has chosen
 * another way to pay gets a new one, with which the operator closes the last.
 */
export function* order$<Answer extends object>(order: Order<Answer>): SagaGenerator<Ordered<Answer>> {
  const { packageCode, way, isNewEachTime, isPaidOnPage, send } = order;
  const count = vouchersOf(packageCode);
  const open = yield* select(selectOpenPurchase, packageCode);
  const isSameWay = open?.way === way && !isNewEachTime;
  const looks = open?.way && !open.page && !isSameWay ? LOOKS_BEFORE_ANOTHER : 1;
  const isHeld = open && (yield* isBought$(count, open.held, looks));
  // A look after the visit to the bank may have been faster.
  if (open && !(yield* select(selectOpenPurchase, packageCode))) return { isTold: true };
  if (isHeld) {
    yield* put(endPurchase(packageCode));
    return { isHeld };
  }
  const { asyncPaymentMinutesToProcess: minutes } = yield* select(selectPayment);
  const left = open ? open.until - now() : 0;
  // By a clock that was set back, the purchase would stay open for days.
  const isInTime = left > 0 && left <= minutes * 60_000;
  if (isInTime && open?.isApproved) return { isApproved: true };
  const goesOn = open && isSameWay && (isInTime || !open.page);
  if (goesOn && open.page) return { page: open.page };

  const key = goesOn ? open.key : uuid();
  const held = open?.held ?? (yield* countHeld$(count));
  const until = now() + minutes * 60_000;
  const isOfNewRider = open?.isOfNewRider || isOnboardingBlocked();
  yield* put(beginPurchase({ packageCode, way, key, held, until, isOfNewRider, isSending: true }));
  try {
    const answer = yield* sendOnce$(() => send(key), count, held);
    if (answer) return { answer };
    yield* put(endPurchase(packageCode));
    return { isHeld: true };
  } catch (error) {
    if (isPaidOnPage || !isLost(error)) {
      // An open purchase stays open, and is looked up first the next time. A refusal holds for its key, so the
      // next press gets another. Of a press that never left the phone the operator knows nothing: the key stays.
      const isRefused = goesOn && !toFailure(error).isUnsent;
      yield* put(open ? beginPurchase(isRefused ? { ...open, way: '' } : open) : endPurchase(packageCode));
      // A bank may still confirm it, and whoever looked for that may have stopped at this press.
      if (open) yield* put(leaveOpen(packageCode));
      explainFailure(error);
    }
    throw error;
  }
}
