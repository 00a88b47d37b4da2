/*
 * Keeps what the app knows about payments: the sources, the steps to add one, the changes to them,
 * invoices and the balance history. Nearly every part is a request with its progress, errors and
 * often an answer, and trackRequest ties three actions (begin, success, failure) to it. Plain
 * values such as the opened source are set by cases of their own. The workflows put the actions,
 * the components read the state, and a logout brings everything back to the initial state.
 */
import { type ActionReducerMapBuilder, createReducer } from '@reduxjs/toolkit';
import type { PaymentAnswer, PaymentSetup } from '#/backend/endpoints';
import { logoutUser } from '#/foundation/actions/auth';
import { isFailure } from '#/foundation/failure';
import type { BalanceHistoryEntry, Invoice, PaymentSource } from '#/foundation/records';
import {
  idle,
  idleRequest,
  type RequestActions,
  type RequestState,
  trackRequest,
} from '#/foundation/state/slice';
import type { RootState } from '#/foundation/store';
import * as payment from './actions';

declare module '#/foundation/store' {
  // Adds this slice to the type of the whole store by declaration merging, so selectors elsewhere
  // can read it typed.
  interface RootState {
    payment: PaymentState;
  }
}

/**
 * A request that keeps no answer, only its progress and errors.
 */
type Progress = RequestState<never, never>;

export interface PaymentState {
  /** The sign-up fee that was paid outside the app hasn't arrived. */
  failAsyncPayment: boolean;

  // Adding a source
  stripePayment: RequestState<'stripeSetup', PaymentSetup | undefined>;
  getAdyenToken: Progress;
  checkoutPayment: Progress;
  getApcoPayment: RequestState<'response', PaymentSetup>;
  postApcoPayment: RequestState<'response', PaymentAnswer>;
  /**
   * The rider's own addition and the business one are kept apart, but a redirect ends the progress
   * of both.
   */
  addCreditCard: RequestState<'card', PaymentAnswer>;
  addBusinessCreditCard: RequestState<'card', PaymentAnswer>;
  addApplePay: RequestState<'card', PaymentAnswer>;

  // The sources that there are, in both lists the default first
  creditCards: RequestState<'cards', PaymentSource[]>;
  businessCreditCards: RequestState<'businessCards', PaymentSource[]>;
  /**
   * Kept apart from the business request. The hook that offers the changes joins their progress,
   * and the switch on the details screen looks at the errors of both.
   */
  setPaymentDefault: Progress;
  setBusinessPaymentDefault: Progress;
  deletePaymentSource: Progress;
  deleteBusinessPaymentSource: Progress;
  /** The source whose details are open, and whether it is the default. */
  cardDetails: { card: Partial<PaymentSource>; defaultParam: boolean };

  // Paying
  /** Null until the rider or a purchase has chosen. */
  selectedBalance: payment.SelectedBalance | null;
  postAsyncPayment: Progress;
  unpaidInvoices: RequestState<'invoices', Invoice[]>;
  payInvoices: Progress;
  /**
   * The entries of the pages loaded so far, in the order of their arrival, with where to go on and
   * whether there is more.
   */
  balanceHistory: RequestState<'balanceHistoryList', BalanceHistoryEntry[]> & {
    nextPage: number;
    allBalancesFetched: boolean;
  };
}

/** Whether nobody knows yet if the rider has a payment method. */
export const selectIsCardAwaited = ({ payment: { creditCards } }: RootState) =>
  creditCards.inProgress && !creditCards.cards.length;
/** Whether the rider has no payment method. An empty list says so only once it has arrived. */
export const selectLacksCard = ({ payment: { creditCards } }: RootState) =>
  !creditCards.cards.length && !creditCards.inProgress && !isFailure(creditCards.errors);

/** Whether the rider's payment methods couldn't be loaded: there may be some. */
export const selectMissesCards = ({ payment: { creditCards } }: RootState) =>
  !creditCards.cards.length && !creditCards.inProgress && isFailure(creditCards.errors);

/**
 * Serves both as the start and as the value after closing. Later pages are pushed onto a draft of
 * the state, so this object and its empty list stay as they are.
 */
const noHistory = { ...idle('balanceHistoryList', []), nextPage: 0, allBalancesFetched: false };

const initial: PaymentState = {
  failAsyncPayment: false,

  stripePayment: idle('stripeSetup', undefined),
  getAdyenToken: idleRequest,
  checkoutPayment: idleRequest,
  getApcoPayment: idle('response', {}),
  postApcoPayment: idle('response', {}),
  addCreditCard: idle('card', {}),
  addBusinessCreditCard: idle('card', {}),
  addApplePay: idle('card', {}),

  creditCards: idle('cards', []),
  businessCreditCards: idle('businessCards', []),
  setPaymentDefault: idleRequest,
  setBusinessPaymentDefault: idleRequest,
  deletePaymentSource: idleRequest,
  deleteBusinessPaymentSource: idleRequest,
  cardDetails: { card: {}, defaultParam: false },

  selectedBalance: null,
  postAsyncPayment: idleRequest,
  unpaidInvoices: idle('invoices', []),
  payInvoices: idleRequest,
  balanceHistory: noHistory,
};

/**
 * The helpers only register their cases on the builder that is passed to them. Redux Toolkit
 * throws when addCase is called twice for one action type, so a new case must not repeat an action
 * that is handled already.
 */
export const paymentReducer = createReducer(initial, (builder) => {
  addingSources(builder);
  changes(builder);
  balanceHistory(builder);

  // The last argument names the field that takes the answer, here the list that the selectors and
  // the cards read.
  trackRequest(
    builder,
    [payment.getCreditCards, payment.getCreditCardsSuccess, payment.getCreditCardsFail],
    (state) => state.creditCards,
    'cards',
  );
  trackRequest(
    builder,
    [
      payment.getBusinessCreditCards,
      payment.getBusinessCreditCardsSuccess,
      payment.getBusinessCreditCardsFail,
    ],
    (state) => state.businessCreditCards,
    'businessCards',
  );
  // No field is named, since only the progress and the errors are of use.
  trackRequest(
    builder,
    [payment.postAsyncPayment, payment.postAsyncPaymentSuccess, payment.postAsyncPaymentFail],
    (state) => state.postAsyncPayment,
  );
  trackRequest(
    builder,
    [payment.requestUnpaidInvoices, payment.requestUnpaidInvoicesSuccess, payment.requestUnpaidInvoicesFail],
    (state) => state.unpaidInvoices,
    'invoices',
  );
  // Values that are set at once, without a request. The logout case returns the initial state
  // instead of changing the draft, so nothing of one rider is left for the next.
  builder
    .addCase(payment.setCardDetails, (state, { payload }) => {
      state.cardDetails = payload;
    })
    .addCase(payment.setSelectedBalance, (state, { payload }) => {
      state.selectedBalance = payload;
    })
    .addCase(payment.setAsyncPaymentStatus, (state, { payload }) => {
      state.failAsyncPayment = payload;
    })
    .addCase(logoutUser, () => initial);
});

type Builder = ActionReducerMapBuilder<PaymentState>;

/**
 * Tracks the requests that lead to a new source. Setups and forms are dropped when the next one is
 * requested, not when it arrives, so a screen can't pick up the old one while it waits or after a
 * failure.
 */
function addingSources(builder: Builder) {
  /** A setup serves for one source only. */
  const forgetSetup = (state: PaymentState) => {
    // Undefined is also the initial value, so waiting looks the same as never having asked.
    state.stripePayment.stripeSetup = undefined;
  };
  /** A form belongs to one payer, and the last one may have been the business. */
  const forgetForm = (state: PaymentState) => {
    // An empty object, as at the start, so readers needn't deal with a missing response.
    state.getApcoPayment.response = {};
  };
  trackRequest(
    builder,
    [payment.getStripeSetup, payment.getStripeSetupSuccess, payment.getStripeSetupFail],
    (state) => state.stripePayment,
    'stripeSetup',
    { begin: forgetSetup },
  );
  trackRequest(
    builder,
    [payment.getApcoPayment, payment.getApcoPaymentSuccess, payment.getApcoPaymentFail],
    (state) => state.getApcoPayment,
    'response',
    { begin: forgetForm },
  );
  trackRequest(
    builder,
    [payment.postApcoPayment, payment.postApcoPaymentSuccess, payment.postApcoPaymentFail],
    (state) => state.postApcoPayment,
    'response',
  );
  trackRequest(
    builder,
    [payment.getAdyenToken, payment.getAdyenTokenSuccess, payment.getAdyenTokenFail],
    (state) => state.getAdyenToken,
  );
  trackRequest(
    builder,
    [payment.getCheckoutToken, payment.getCheckoutTokenSuccess, payment.getCheckoutTokenFail],
    (state) => state.checkoutPayment,
  );
  trackRequest(
    builder,
    [payment.addCreditCard, payment.addCreditCardSuccess, payment.addCreditCardFail],
    (state) => state.addCreditCard,
    'card',
  );
  trackRequest(
    builder,
    [payment.addBusinessCreditCard, payment.addBusinessCreditCardSuccess, payment.addBusinessCreditCardFail],
    (state) => state.addBusinessCreditCard,
    'card',
  );
  // The redirect action doesn't say who is paying, so both additions stop being in progress. Their
  // cards and errors are left alone: nothing has been added and nothing has failed yet. The setup
  // is forgotten on demand here, with the same function that runs when a new one is requested.
  builder.addCase(payment.clearStripeSetup, forgetSetup).addCase(payment.addCreditCardRedirect, (state) => {
    state.addCreditCard.inProgress = false;
    state.addBusinessCreditCard.inProgress = false;
  });
}

/** Requests whose answer isn't needed. A new one forgets how the last one failed. */
function changes(builder: Builder) {
  // Wraps trackRequest for requests without an answer to keep. Left to itself, trackRequest lets
  // old errors stand when a request begins, so this adds the step that empties them.
  const track = (
    actions: RequestActions<unknown, unknown>,
    select: (state: PaymentState) => PaymentState['payInvoices'],
  ) =>
    trackRequest(builder, actions, select, undefined, {
      begin: (state) => {
        // Without this, a repeated failure could go unnoticed by a component that waits for the
        // errors to change, such as the switch for the default source.
        select(state).errors = {};
      },
    });
  track(
    [payment.setPaymentDefault, payment.setPaymentDefaultSuccess, payment.setPaymentDefaultFail],
    (state) => state.setPaymentDefault,
  );
  track(
    [
      payment.setBusinessPaymentDefault,
      payment.setBusinessPaymentDefaultSuccess,
      payment.setBusinessPaymentDefaultFail,
    ],
    (state) => state.setBusinessPaymentDefault,
  );
  track(
    [payment.deletePaymentSource, payment.deletePaymentSourceSuccess, payment.deletePaymentSourceFail],
    (state) => state.deletePaymentSource,
  );
  track(
    [
      payment.deleteBusinessPaymentSource,
      payment.deleteBusinessPaymentSourceSuccess,
      payment.deleteBusinessPaymentSourceFail,
    ],
    (state) => state.deleteBusinessPaymentSource,
  );
  // Paying invoices doesn't touch the list of unpaid ones, which has its own request.
  track(
    [payment.payUnpaidInvoices, payment.payUnpaidInvoicesSuccess, payment.payUnpaidInvoicesFail],
    (state) => state.payInvoices,
  );
}

function balanceHistory(builder: Builder) {
  // Takes a function in place of a field name, because an answer is added to the list instead of
  // replacing it.
  trackRequest(
    builder,
    [payment.getBalanceHistory, payment.getBalanceHistorySuccess, payment.getBalanceHistoryFail],
    (state) => state.balanceHistory,
    (state, payload: payment.BalancePage) => {
      const { balanceHistory, nextPage, allBalancesFetched } = payload;
      // Appends without looking for duplicates: a page that is delivered twice is listed twice.
      // After 50 entries, a page of 12 makes 62.
      state.balanceHistory.balanceHistoryList.push(...balanceHistory);
      // Both values are those of the latest page, so pages have to be loaded one after another.
      Object.assign(state.balanceHistory, { nextPage, allBalancesFetched });
    },
  );
  builder.addCase(payment.setInitialBalanceHistory, (state) => {
    // Replaces the whole part, progress and errors included, so the next opening starts with an
    // empty list and page 0.
    state.balanceHistory = noHistory;
  });
}
