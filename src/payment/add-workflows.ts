import type { UnknownAction } from '@reduxjs/toolkit';
import { call, put, select } from 'typed-redux-saga';
import { selectPayment } from '#/backend/auth/selectors';
import {
  addApplePayApi,
  addBusinessCreditCardApi,
  addCreditCardApi,
  type PaymentAnswer,
} from '#/backend/endpoints';
import { getCustomer, redirection } from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { PAYMENT_3DS_REDIRECT_CODE, WALLET_PAYMENT_ROUTES } from '#/foundation/constants';
import { reasonOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import * as payment from './actions';
import { normalizeProvider, trackPaymentMethodAdded } from './analytics';
import { openOutsidePage } from './outside-page';

/** A step on the way to a new source, which the operators' reports hear of when it fails. */
export const adding = <Request>(
  step: string,
  fail: (error: unknown) => UnknownAction,
  add$: (request: Request, provider?: string) => Generator,
  ownProvider?: string,
) =>
  function* ({ payload }: { payload: Request }) {
    const provider = ownProvider ?? normalizeProvider(yield* select(selectPayment));
    try {
      yield* call(add$, payload, provider);
    } catch (error) {
      analytics.track(AnalyticsEvent.PaymentMethodAddFailed, { provider, reason: reasonOf(error) });
      yield* put(setError({ error, action: fail, report: { flow: 'payment', step, provider } }));
    }
  };

/** Whether the bank wants to see the rider first. Its page leads back with a link. */
function* isLeftToBank$({ status, data }: { status: number; data: PaymentAnswer | '' }) {
  const page = status === PAYMENT_3DS_REDIRECT_CODE && data && data.redirectToUrl;
  if (!page) return false;
  yield* put(payment.addCreditCardRedirect());
  yield* call(openOutsidePage, page);
  return true;
}

/** Back to the wallet that the source was added from; a new rider goes on with the sign-up. */
export function* showSources$(routeName = '', userGroupId?: number) {
  yield* put(userGroupId ? payment.getBusinessCreditCards({ userGroupId }) : payment.getCreditCards());
  const wallet = WALLET_PAYMENT_ROUTES.find((route) => route === routeName);
  if (wallet) NavigationService.navigate(wallet);
  else yield* put(redirection());
}

type Payload<Creator extends (...input: never[]) => { payload: unknown }> = ReturnType<Creator>['payload'];

export const addCreditCard$ = adding(
  'add_card',
  payment.addCreditCardFail,
  function* ({ token, signupContext }: Payload<typeof payment.addCreditCard>, provider) {
    const answer = yield* call(addCreditCardApi, { token });
    if (yield* call(isLeftToBank$, answer)) return;
    yield* put(payment.addCreditCardSuccess(answer.data || {}));
    trackPaymentMethodAdded(provider, signupContext ? 'signup' : 'wallet');
    yield* put(getCustomer());
    yield* call(showSources$);
  },
);

export const addBusinessCreditCard$ = adding(
  'add_card_business',
  payment.addBusinessCreditCardFail,
  function* (source: Payload<typeof payment.addBusinessCreditCard>, provider) {
    const answer = yield* call(addBusinessCreditCardApi, source);
    if (yield* call(isLeftToBank$, answer)) return;
    yield* put(payment.addBusinessCreditCardSuccess(answer.data || {}));
    trackPaymentMethodAdded(provider, 'wallet');
    yield* call(showSources$, 'BusinessPayment', source.userGroupId);
  },
);

export const addApplePay$ = adding(
  'add_apple_pay',
  payment.addCreditCardFail,
  function* ({ routeName, ...source }: Payload<typeof payment.addApplePay>, provider) {
    const answer = yield* call(addApplePayApi, source);
    if (yield* call(isLeftToBank$, answer)) return;
    const from = source.userGroupId ? 'BusinessPayment' : (routeName ?? '');
    trackPaymentMethodAdded(
      provider,
      WALLET_PAYMENT_ROUTES.some((route) => route === from) ? 'wallet' : 'signup',
    );
    yield* put(getCustomer());
    yield* call(showSources$, from, source.userGroupId);
  },
  'apple_pay',
);
