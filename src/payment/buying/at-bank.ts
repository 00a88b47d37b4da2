import { call, put, select } from 'typed-redux-saga';
import { selectPayment } from '#/backend/auth/selectors';
import { postAsyncPaymentApi } from '#/backend/endpoints';
import { redirection } from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { now } from '#/foundation/clock';
import { APAYA, END_ASYNC_PAYMENT, GENERIC_PUSH } from '#/foundation/constants';
import { alertUnexplained } from '#/foundation/error-alert';
import { bodyOf, reasonOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import { writeStoredTime } from '#/foundation/stored-time';
import { payOnPage, type postAsyncPayment, postAsyncPaymentFail, postAsyncPaymentSuccess } from '../actions';
import { openOutsidePage } from '../outside-page';
import { reloadCustomer$ } from '../products/account';
import { buyOnce$, countHeld$, vouchersOf } from './books';
import { startPurchase$ } from './events';
import { tellBought$ } from './pages';

/** Their pages open inside the app. */
const SHOWN_INSIDE = [APAYA, GENERIC_PUSH];

/** The rider pays on a page of their bank or wallet, which confirms it some minutes later. */
export function* postAsyncPayment$({ payload }: ReturnType<typeof postAsyncPayment>) {
  const { closeDialog, ...purchase } = payload;
  const { pushMethod } = purchase;
  const { productType } = yield* call(startPurchase$, purchase, pushMethod?.toLowerCase());
  let isTaken = false;
  try {
    const count = vouchersOf(purchase.packageCode);
    const reply = yield* buyOnce$(() => postAsyncPaymentApi(purchase), count);
    const answer = reply ? bodyOf(reply) : {};
    isTaken = true;
    yield* put(postAsyncPaymentSuccess(answer));
    const { asyncPaymentMinutesToProcess: minutes } = yield* select(selectPayment);
    yield* call(writeStoredTime, END_ASYNC_PAYMENT, now() + minutes * 60_000);

    // Left open, it would offer to pay once more.
    closeDialog?.();
    if (!reply) {
      yield* tellBought$();
      return;
    }
    const page = { packageCode: purchase.packageCode, held: yield* countHeld$(count) };
    if (SHOWN_INSIDE.includes(pushMethod) && answer.url) {
      yield* put(payOnPage({ ...page, isInside: true }));
      NavigationService.navigate('PaymentWebView', { uri: answer.url });
      return;
    }
    if (!(yield* call(openOutsidePage, answer.url))) return;
    yield* put(payOnPage(page));
    yield* call(reloadCustomer$);
    yield* put(redirection());
  } catch (error) {
    if (!isTaken) analytics.track(AnalyticsEvent.PurchaseFailed, { productType, reason: reasonOf(error) });
    alertUnexplained(error);
    const report = { flow: 'payment', step: 'async_payment' } as const;
    yield* put(setError({ error, action: postAsyncPaymentFail, report }));
  }
}
