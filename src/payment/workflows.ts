import { call, put, select } from 'typed-redux-saga';
import { selectPayment } from '#/backend/auth/selectors';
import { END_ASYNC_PAYMENT } from '#/backend/customer/sign-up-fee';
import { getBusinessCreditCardsApi, getCreditCardsApi } from '#/backend/endpoints';
import { now } from '#/foundation/clock';
import { bodyOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import { endedByLogout, withAuthorization } from '#/foundation/session';
import { writeStoredTime } from '#/foundation/stored-time';
import { failingWith, watch } from '#/foundation/workflow';
import * as payment from './actions';

const getCreditCards$ = withAuthorization(
  failingWith(payment.getCreditCardsFail, function* () {
    yield* put(payment.getCreditCardsSuccess(bodyOf(yield* call(getCreditCardsApi))));
  }),
  payment.getCreditCardsFail,
);

const getBusinessCreditCards$ = failingWith(
  payment.getBusinessCreditCardsFail,
  function* ({ payload }: ReturnType<typeof payment.getBusinessCreditCards>) {
    const cards = bodyOf(yield* call(getBusinessCreditCardsApi, payload));
    yield* put(payment.getBusinessCreditCardsSuccess(cards));
  },
);

/** Back from PayPal: the operator hears of the source a little later than the app. */
function* processPaypalCard$() {
  const { asyncPaymentMinutesToProcess: minutes } = yield* select(selectPayment);
  // The screen reads it at once.
  yield* call(writeStoredTime, END_ASYNC_PAYMENT, now() + minutes * 60_000);
  NavigationService.navigate('SignUpProcessed');
}

export const paymentRoot$ = endedByLogout(function* () {
  yield* watch('latest', payment.getCreditCards, getCreditCards$);
  yield* watch('latest', payment.getBusinessCreditCards, getBusinessCreditCards$);
  yield* watch('latest', payment.processPaypalCard, processPaypalCard$);
});
