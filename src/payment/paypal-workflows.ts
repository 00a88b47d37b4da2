import { call, put, select } from 'typed-redux-saga';
import { selectPayment } from '#/backend/auth/selectors';
import { getPaypalApi } from '#/backend/endpoints';
import { END_ASYNC_PAYMENT } from '#/foundation/constants';
import { now } from '#/foundation/dates/clock';
import { writeStoredTime } from '#/foundation/dates/stored-time';
import { bodyOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import { failingWith } from '#/foundation/workflow';
import * as payment from './actions';
import { openOutsidePage } from './outside-page';

/** Opens the page on which the rider connects their PayPal account. It leads back with a link. */
export const openPaypal$ = failingWith(
  payment.openPaypalFail,
  function* ({ payload }: ReturnType<typeof payment.openPaypal>) {
    const { url } = bodyOf(yield* call(getPaypalApi, payload));
    // The link leads to the rider's own wallet, and the company's account is in another.
    if (payload?.userGroupId) yield* put(payment.addCreditCardRedirect());
    if (!(yield* call(openOutsidePage, url))) throw new Error('The page of PayPal did not open');
  },
  { flow: 'payment', step: 'open_paypal', provider: 'paypal' },
);

/** Leads a new rider on who is back from PayPal. */
export function* processPaypalCard$() {
  // The screen that opens names the same number of minutes.
  const { asyncPaymentMinutesToProcess: minutes } = yield* select(selectPayment);
  yield* call(writeStoredTime, END_ASYNC_PAYMENT, now() + minutes * 60_000);
  NavigationService.navigate('SignUpProcessed');
}
