import { call, put, select } from 'typed-redux-saga';
import { selectPayment } from '#/backend/auth/selectors';
import { postAsyncPaymentApi } from '#/backend/endpoints';
import { redirection } from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { APAYA, END_ASYNC_PAYMENT, GENERIC_PUSH } from '#/foundation/constants';
import { now } from '#/foundation/dates/clock';
import { writeStoredTime } from '#/foundation/dates/stored-time';
import { bodyOf, reasonOf } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import type { RootState } from '#/foundation/store';
import {
  endPurchase,
  type PaymentPage,
  type postAsyncPayment,
  postAsyncPaymentFail,
  postAsyncPaymentSuccess,
} from '../actions';
import { tellUnopened } from '../outside-page';
import { reloadCustomer$ } from '../products/account';
import { startPurchase$ } from './events';
import { order$ } from './order';
import { askToReturn, tellBought$, tellPending$, visitPage$ } from './pages';

/** The ways of paying whose pages open inside the app. */
const SHOWN_INSIDE = [APAYA, GENERIC_PUSH];

const selectIsAskingBank = ({ payment }: RootState) => payment.postAsyncPayment.inProgress;

/** The rider pays on a page of their bank or wallet, which confirms it some minutes later. */
export function* postAsyncPayment$({ payload }: ReturnType<typeof postAsyncPayment>) {
  const { closeDialog, ...purchase } = payload;
  const { packageCode, pushMethod, info = '' } = purchase;
  const { productType } = yield* call(startPurchase$, purchase, pushMethod?.toLowerCase());
  let isTaken = false;
  try {
    const ordered = yield* order$({
      packageCode,
      way: pushMethod + info,
      isPaidOnPage: true,
      // An answer without a page counts as no answer: nobody could pay.
      send: async (key) => bodyOf(await postAsyncPaymentApi(purchase, key)),
    });
    const answer = 'answer' in ordered ? ordered.answer : {};
    isTaken = true;
    if ('isTold' in ordered) return;
    if ('isApproved' in ordered) {
      yield* tellPending$(packageCode);
      return;
    }
    if ('page' in ordered && !(yield* call(askToReturn))) return;
    const { asyncPaymentMinutesToProcess: minutes } = yield* select(selectPayment);
    yield* call(writeStoredTime, END_ASYNC_PAYMENT, now() + minutes * 60_000);

    // Left open, the dialog would offer to pay once more.
    closeDialog?.();
    if ('isHeld' in ordered) {
      yield* tellBought$();
      return;
    }
    const place = SHOWN_INSIDE.includes(pushMethod) ? 'app' : 'browser';
    const page: PaymentPage = 'page' in ordered ? ordered.page : { address: answer.url ?? '', place };
    if (!page.address) {
      tellUnopened();
      yield* put(endPurchase(packageCode));
      return;
    }
    if ((yield* visitPage$(packageCode, page)) !== 'away' || page.place === 'app') return;
    yield* call(reloadCustomer$);
    yield* put(redirection());
  } catch (error) {
    if (!isTaken) analytics.track(AnalyticsEvent.PurchaseFailed, { productType, reason: reasonOf(error) });
    explainFailure(error);
    const report = { flow: 'payment', step: 'async_payment' } as const;
    yield* put(setError({ error, action: postAsyncPaymentFail, report }));
  } finally {
    // Until here, further presses are ignored: ended earlier, the progress would begin again with one, and never end.
    if (yield* select(selectIsAskingBank)) yield* put(postAsyncPaymentSuccess());
  }
}
