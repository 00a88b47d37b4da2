import type { UnknownAction } from '@reduxjs/toolkit';
import { call, delay, put, select } from 'typed-redux-saga';
import { selectPayment } from '#/backend/auth/selectors';
import { beginChange, endChange } from '#/backend/changes';
import { addApplePayApi, addCreditCardApi } from '#/backend/endpoints';
import { isOnboardingBlocked, resumeOnboarding } from '#/backend/onboarding/session';
import { getCustomer, redirection } from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { PAYMENT_3DS_REDIRECT_CODE, WALLET_PAYMENT_ROUTES } from '#/foundation/constants';
import { reasonOf } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import { NavigationService, navigationRef } from '#/foundation/navigation';
import type { RootState } from '#/foundation/store';
import * as payment from './actions';
import { normalizeProvider, trackPaymentMethodAdded } from './analytics';
import {
  findNewSource$,
  hasReturnedAlone$,
  isLedBack$,
  LINK_DELAY,
  type StoreAnswer,
  selectKnownSources,
  storeSource$,
} from './lost-answers';
import { tellCanceled, tellSourceAdded } from './outcomes';
import { openOutsidePage } from './outside-page';
import { reloadCustomer$ } from './products/account';
import { type AddNewCardParams, isFromWallet } from './use-navigate-to-add-new-card';

/** Whether the rider still is where they asked for the source. */
type IsAwaited = () => boolean;

/** A step on the way to a new source, which the operators' reports hear of when it fails. */
export const adding = <Request>(
  step: string,
  fail: (error: unknown) => UnknownAction,
  add$: (request: Request, provider: string | undefined, isAwaited: IsAwaited) => Generator,
  ownProvider?: string,
) =>
  function* ({ payload }: { payload: Request }) {
    const isAwaited = NavigationService.stayHere();
    const provider = ownProvider ?? normalizeProvider(yield* select(selectPayment));
    try {
      yield* call(add$, payload, provider, isAwaited);
    } catch (error) {
      analytics.track(AnalyticsEvent.PaymentMethodAddFailed, { provider, reason: reasonOf(error) });
      explainFailure(error);
      yield* put(setError({ error, action: fail, report: { flow: 'payment', step, provider } }));
    }
  };

/** Whether the bank wants to see the rider first. Its page leads back with a link. */
function* isLeftToBank$({ status, data }: StoreAnswer) {
  const page = status === PAYMENT_3DS_REDIRECT_CODE && data && data.redirectToUrl;
  if (!page) return false;
  yield* put(payment.addCreditCardRedirect());
  yield* call(openOutsidePage, page);
  return true;
}

/**
 * Leads back to the wallet that the source was added from; a new rider goes on with the sign-up. Riders who have
 * left the form meanwhile aren't called back.
 */
export function* showSources$(isAwaited: IsAwaited, routeName = '', userGroupId?: number) {
  yield* put(userGroupId ? payment.getBusinessCreditCards({ userGroupId }) : payment.getCreditCards());
  if (!isAwaited()) return;
  const wallet = WALLET_PAYMENT_ROUTES.find((route) => route === routeName);
  if (wallet) NavigationService.navigate(wallet);
  else yield* put(redirection());
}

/** The open change that says for whom a card is at the bank. It is stored: phones end the app meanwhile. */
const CARD_AT_BANK = 'card at the bank';
const NEW_RIDER = 'new rider';

/**
 * The link of a bank leads to the rider's own wallet. From there, new riders go on with the sign-up, and a company's
 * card is shown where the company's are.
 */
function* leaveWallet$(payer: string) {
  yield* delay(LINK_DELAY);
  if (!NavigationService.isInFront('Payment')) return;
  if (payer === NEW_RIDER) yield* put(redirection());
  else yield* call(showSources$, () => true, 'BusinessPayment', Number(payer));
}

/** Goes on with a card that was at the bank when the app ended. */
export function* takeUpCard$() {
  const open = yield* select(({ openChanges }: RootState) => openChanges[CARD_AT_BANK]);
  if (!open) return;
  const isLedBack = yield* call(isLedBack$);
  yield* put(endChange(CARD_AT_BANK));
  if (!isLedBack) return;
  if (open.wish === NEW_RIDER) resumeOnboarding();
  yield* call(leaveWallet$, open.wish);
}

/**
 * Waits for a rider who is at the bank, whose page leads back with a link. Who comes back without one, to the form
 * that they had left, has given up or has lost the link: only the operator knows.
 */
export function* followBank$() {
  const { userGroupId, routeName } = formInFront() ?? {};
  const known = yield* select(selectKnownSources, userGroupId);
  const isSigningUp = isOnboardingBlocked() && !isFromWallet(routeName);
  const payer = userGroupId ? `${userGroupId}` : isSigningUp && NEW_RIDER;
  yield* put(payer ? beginChange({ subject: CARD_AT_BANK, wish: payer, key: '' }) : endChange(CARD_AT_BANK));
  const isAlone = yield* call(hasReturnedAlone$);
  yield* put(endChange(CARD_AT_BANK));
  if (!isAlone) {
    if (payer) yield* call(leaveWallet$, payer);
    return;
  }
  if (!formInFront()) return;
  const isAdded = yield* call(findNewSource$, known, userGroupId);
  if (known && !isAdded) {
    tellCanceled();
    return;
  }
  // Without the list from before, nobody knows: the rider looks for themselves.
  if (isAdded) tellSourceAdded();
  const isAwaited = NavigationService.stayHere();
  yield* call(reloadCustomer$);
  yield* call(showSources$, isAwaited, userGroupId ? 'BusinessPayment' : routeName, userGroupId);
}

/** The screens that riders leave for a page where they add a payment method. */
const FORMS = ['AddCreditCard', 'AddNewPayment'];

const formInFront = () => {
  const route = navigationRef.isReady() ? navigationRef.getCurrentRoute() : undefined;
  return route && FORMS.includes(route.name) ? ((route.params ?? {}) as AddNewCardParams) : undefined;
};

type Payload<Creator extends (...input: never[]) => { payload: unknown }> = ReturnType<Creator>['payload'];

export const addCreditCard$ = adding(
  'add_card',
  payment.addCreditCardFail,
  function* ({ token, card, signupContext }: Payload<typeof payment.addCreditCard>, provider, isAwaited) {
    const answer = yield* storeSource$(addCreditCardApi, { token }, card);
    if (yield* call(isLeftToBank$, answer)) return;
    yield* put(payment.addCreditCardSuccess(answer.data || {}));
    trackPaymentMethodAdded(provider, signupContext ? 'signup' : 'wallet');
    // A new rider sees by the next step that the card was added. All others end on the map, which says nothing of
    // cards.
    if (!signupContext) tellSourceAdded();
    yield* put(getCustomer());
    yield* call(showSources$, isAwaited);
  },
);

export const addBusinessCreditCard$ = adding(
  'add_card_business',
  payment.addBusinessCreditCardFail,
  function* ({ card, ...source }: Payload<typeof payment.addBusinessCreditCard>, provider, isAwaited) {
    const answer = yield* storeSource$(addCreditCardApi, source, card);
    if (yield* call(isLeftToBank$, answer)) return;
    yield* put(payment.addBusinessCreditCardSuccess(answer.data || {}));
    trackPaymentMethodAdded(provider, 'wallet');
    yield* call(showSources$, isAwaited, 'BusinessPayment', source.userGroupId);
  },
);

export const addApplePay$ = adding(
  'add_apple_pay',
  payment.addCreditCardFail,
  function* (
    { routeName, signupContext, ...source }: Payload<typeof payment.addApplePay>,
    provider,
    isAwaited,
  ) {
    const answer = yield* storeSource$(addApplePayApi, source);
    if (yield* call(isLeftToBank$, answer)) return;
    const from = source.userGroupId ? 'BusinessPayment' : (routeName ?? '');
    trackPaymentMethodAdded(provider, isFromWallet(from) ? 'wallet' : 'signup');
    if (!signupContext) tellSourceAdded();
    yield* put(getCustomer());
    yield* call(showSources$, isAwaited, from, source.userGroupId);
  },
  'apple_pay',
);
