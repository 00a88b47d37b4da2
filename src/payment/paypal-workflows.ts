import { call } from 'typed-redux-saga';
import { END_ASYNC_PAYMENT } from '#/backend/customer/sign-up-fee';
import { getPaypalApi } from '#/backend/endpoints';
import { now } from '#/foundation/clock';
import { bodyOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import { writeStoredTime } from '#/foundation/stored-time';
import { failingWith } from '#/foundation/workflow';
import * as payment from './actions';
import { openOutsidePage } from './outside-page';

/** The page on which the rider connects their account. It leads back with a link. */
export const openPaypal$ = failingWith(
  payment.openPaypalFail,
  function* ({ payload }: ReturnType<typeof payment.openPaypal>) {
    const { url } = bodyOf(yield* call(getPaypalApi, payload));
    if (!(yield* call(openOutsidePage, url))) throw new Error('The page of PayPal did not open');
  },
  { flow: 'payment', step: 'open_paypal', provider: 'paypal' },
);

/** How long the operator may take to hear of the account, in milliseconds. */
const PATIENCE = 10 * 60_000;

/** A new rider is back from PayPal. */
export function* processPaypalCard$() {
  // The screen reads it at once.
  yield* call(writeStoredTime, END_ASYNC_PAYMENT, now() + PATIENCE);
  NavigationService.navigate('SignUpProcessed');
}
