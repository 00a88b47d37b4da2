import { call, delay, put, select, take } from 'typed-redux-saga';
import { selectPaymentState } from '#/backend/auth/selectors';
import { createTokenWithCheckoutCard, getPaymentKeyApi, postApcoPaymentApi } from '#/backend/endpoints';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { SOURCE_ADDED } from '#/foundation/constants';
import { reportFlowFailure } from '#/foundation/crash-reports/flow-failure';
import { bodyOf } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import { NavigationService } from '#/foundation/navigation';
import { failingWith } from '#/foundation/workflow';
import { showAlert } from '#/platform/alert';
import { encryptCard } from '#/platform/payment-sheets';
import * as payment from './actions';
import { adding, showSources$ } from './add-workflows';
import { trackPaymentMethodAdded } from './analytics';
import { findNewSource$, selectKnownSources } from './lost-answers';
import { tellSourceAdded, tellSourceNotAdded } from './outcomes';
import { reloadCustomer$ } from './products/account';
import { isFromWallet } from './use-navigate-to-add-new-card';

interface Payer {
  userGroupId?: number;
}

const fetchSetup = async (payer?: Payer) => bodyOf(await getPaymentKeyApi(payer));

/** Asks for what a provider's form needs. Until that is there, the rider sees only that something is loading. */
function* awaitSetup$(payer?: Payer) {
  try {
    return yield* call(fetchSetup, payer);
  } catch (error) {
    explainFailure(error);
    throw error;
  }
}

export const getStripeSetup$ = failingWith(
  payment.getStripeSetupFail,
  function* ({ payload }: ReturnType<typeof payment.getStripeSetup>) {
    yield* put(payment.getStripeSetupSuccess(yield* call(awaitSetup$, payload)));
  },
  { flow: 'payment', step: 'setup_intent', provider: 'stripe' },
);

const LOOKS = 10;
/** Milliseconds. */
const PAUSE = 1000;

/** Follows a card that Stripe has taken. The operator hears of it a little later than the app. */
export function* confirmStripePayment$({ payload }: ReturnType<typeof payment.confirmStripePayment>) {
  const { routeName = '', userGroupId } = payload;
  const isAwaited = NavigationService.stayHere();
  const known = yield* select(selectKnownSources, userGroupId);
  let isKnown = false;
  for (let look = 0; look < LOOKS && !isKnown; look++) {
    yield* call(reloadCustomer$);
    isKnown = (yield* select(selectPaymentState)) === SOURCE_ADDED;
    if (!isKnown) yield* delay(PAUSE);
  }
  const isWallet = Boolean(userGroupId) || isFromWallet(routeName);
  if (isKnown || userGroupId) trackPaymentMethodAdded('stripe', isWallet ? 'wallet' : 'signup');
  yield* call(showSources$, isAwaited, routeName, userGroupId);
  if (isWallet) yield* call(showNewSource$, known, userGroupId);
}

/**
 * Loads the list until it shows the new source, which the rider was told to see any second. For riders who could
 * pay before, the customer's record doesn't change with it.
 */
function* showNewSource$(known: string[] = [], userGroupId?: number) {
  const listed = userGroupId ? payment.getBusinessCreditCardsSuccess : payment.getCreditCardsSuccess;
  for (let look = 0; look < 3; look++) {
    yield* take(listed);
    const sources = yield* select(selectKnownSources, userGroupId);
    if (sources?.some((id) => !known.includes(id))) return;
    yield* delay(PAUSE);
    yield* put(userGroupId ? payment.getBusinessCreditCards({ userGroupId }) : payment.getCreditCards());
  }
}

/**
 * Looks up a card for which the sheet has reported an error. Where only the sheet's answer got lost, the operator
 * has the card.
 */
export function* traceStripePayment$({ payload }: ReturnType<typeof payment.traceStripePayment>) {
  const { error, ...wish } = payload;
  const known = yield* select(selectKnownSources, wish.userGroupId);
  if (yield* call(findNewSource$, known, wish.userGroupId)) {
    tellSourceAdded();
    yield* put(payment.confirmStripePayment(wish));
    return;
  }
  const reason = error.code || error.message;
  analytics.track(AnalyticsEvent.PaymentMethodAddFailed, { provider: 'stripe', reason });
  reportFlowFailure(error, { flow: 'payment', step: 'present_sheet', provider: 'stripe' });
  showAlert({ title: error.code, message: error.message });
  NavigationService.leave('AddCreditCard');
}

/**
 * Has the provider turn the card into a token, and tells the rider of a failure. The network client does that only
 * for calls to the operator.
 */
function* makeToken$(make: () => Promise<string>) {
  try {
    return yield* call(make);
  } catch (error) {
    tellSourceNotAdded();
    throw error;
  }
}

function addToken(
  token: string,
  { number }: { number: string },
  { userGroupId, signupContext }: Payer & { signupContext?: boolean },
) {
  const card = number.slice(-4);
  return userGroupId
    ? payment.addBusinessCreditCard({ token, card, userGroupId })
    : payment.addCreditCard({ token, card, signupContext });
}

/**
 * The token as the operator wants it. Its beginning tells how the card was encrypted; only one way has the
 * holder's name inside.
 */
export const toAdyenToken = (encrypted: string, holderName: string) =>
  encrypted.startsWith('adyenan0_1_1$') ? encrypted : `orvanti_adyen200_${encrypted}::${holderName}`;

export const getAdyenToken$ = adding(
  'tokenize_card',
  payment.getAdyenTokenFail,
  function* ({ cardInfo, ...payer }: ReturnType<typeof payment.getAdyenToken>['payload']) {
    const { publicKey = '' } = yield* call(fetchSetup, payer);
    const encrypted = yield* call(makeToken$, () => encryptCard(cardInfo, publicKey));
    yield* put(payment.getAdyenTokenSuccess());
    yield* put(addToken(toAdyenToken(encrypted, cardInfo.holderName), cardInfo, payer));
  },
);

export const getCheckoutToken$ = adding(
  'tokenize_card',
  payment.getCheckoutTokenFail,
  function* ({ cardInfo, ...payer }: ReturnType<typeof payment.getCheckoutToken>['payload']) {
    const { publicKey, url } = yield* call(fetchSetup, payer);
    const token = yield* call(makeToken$, async () => {
      if (!publicKey || !url) throw new Error('The operator names no place for cards');
      const { data } = await createTokenWithCheckoutCard({ url, cardInfo: { ...cardInfo }, publicKey });
      if (!data?.token) throw new Error('The card provider gave no token');
      return data.token;
    });
    yield* put(payment.getCheckoutTokenSuccess());
    yield* put(addToken(token, cardInfo, payer));
  },
);

export const getApcoPayment$ = failingWith(
  payment.getApcoPaymentFail,
  function* ({ payload }: ReturnType<typeof payment.getApcoPayment>) {
    yield* put(payment.getApcoPaymentSuccess(yield* call(awaitSetup$, payload)));
  },
);

export const postApcoPayment$ = failingWith(
  payment.postApcoPaymentFail,
  function* () {
    const { data } = yield* call(postApcoPaymentApi);
    yield* put(payment.postApcoPaymentSuccess(data || {}));
  },
  { flow: 'payment', step: 'apco_payment', provider: 'apcopay' },
);
