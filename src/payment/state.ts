import { type ActionReducerMapBuilder, createReducer } from '@reduxjs/toolkit';
import type { PaymentAnswer, PaymentSetup } from '#/backend/endpoints';
import { logoutUser } from '#/foundation/actions/auth';
import type { BalanceEntry, Invoice, PaymentSource } from '#/foundation/records';
import { idle, idleRequest, type RequestState, requestsOf, trackRequest } from '#/foundation/slice';
import * as payment from './actions';

declare module '#/foundation/store' {
  interface RootState {
    payment: PaymentState;
  }
}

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
  addCreditCard: RequestState<'card', PaymentAnswer>;
  addBusinessCreditCard: RequestState<'card', PaymentAnswer>;
  addApplePay: RequestState<'card', PaymentAnswer>;

  // The sources that there are, in both lists the default first
  creditCards: RequestState<'cards', PaymentSource[]>;
  businessCreditCards: RequestState<'businessCards', PaymentSource[]>;
  setPaymentDefault: Progress;
  setBusinessPaymentDefault: Progress;
  deletePaymentSource: Progress;
  deleteBusinessPaymentSource: Progress;
  /** The source whose details are open, and whether it is the default. */
  cardDetails: { card: Partial<PaymentSource>; defaultParam: boolean };

  // Paying
  /** Null until the rider or a purchase has chosen. */
  selectedBalance: payment.SelectedBalance | null;
  postAsyncPayment: RequestState<'response', { url?: string }>;
  unpaidInvoices: RequestState<'invoices', Invoice[]>;
  payInvoices: Progress;
  balanceHistory: RequestState<'balanceHistoryList', BalanceEntry[]> & {
    nextPage: number;
    allBalancesFetched: boolean;
  };
}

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
  postAsyncPayment: idle('response', {}),
  unpaidInvoices: idle('invoices', []),
  payInvoices: idleRequest,
  balanceHistory: noHistory,
};

const request = requestsOf(payment);

export const paymentReducer = createReducer(initial, (builder) => {
  addingSources(builder);
  changes(builder);
  balanceHistory(builder);

  trackRequest(builder, request('getCreditCards'), (state) => state.creditCards, 'cards');
  trackRequest(
    builder,
    request('getBusinessCreditCards'),
    (state) => state.businessCreditCards,
    'businessCards',
  );
  trackRequest(builder, request('postAsyncPayment'), (state) => state.postAsyncPayment, 'response');
  trackRequest(builder, request('requestUnpaidInvoices'), (state) => state.unpaidInvoices, 'invoices');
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

function addingSources(builder: Builder) {
  /** It serves for one source only. */
  const forgetSetup = (state: PaymentState) => {
    state.stripePayment.stripeSetup = undefined;
  };
  /** A form belongs to one payer, and the last one may have been the business. */
  const forgetForm = (state: PaymentState) => {
    state.getApcoPayment.response = {};
  };
  trackRequest(builder, request('getStripeSetup'), (state) => state.stripePayment, 'stripeSetup', {
    begin: forgetSetup,
  });
  trackRequest(builder, request('getApcoPayment'), (state) => state.getApcoPayment, 'response', {
    begin: forgetForm,
  });
  trackRequest(builder, request('postApcoPayment'), (state) => state.postApcoPayment, 'response');
  trackRequest(builder, request('getAdyenToken'), (state) => state.getAdyenToken);
  trackRequest(builder, request('getCheckoutToken'), (state) => state.checkoutPayment);
  trackRequest(builder, request('addCreditCard'), (state) => state.addCreditCard, 'card');
  trackRequest(builder, request('addBusinessCreditCard'), (state) => state.addBusinessCreditCard, 'card');
  builder.addCase(payment.clearStripeSetup, forgetSetup).addCase(payment.addCreditCardRedirect, (state) => {
    state.addCreditCard.inProgress = false;
    state.addBusinessCreditCard.inProgress = false;
  });
}

/** Requests whose answer isn't needed. A new one forgets how the last one failed. */
function changes(builder: Builder) {
  const track = (
    name: Parameters<typeof request>[0],
    select: (state: PaymentState) => PaymentState['payInvoices'],
  ) =>
    trackRequest(builder, request(name), select, undefined, {
      begin: (state) => {
        select(state).errors = {};
      },
    });
  track('setPaymentDefault', (state) => state.setPaymentDefault);
  track('setBusinessPaymentDefault', (state) => state.setBusinessPaymentDefault);
  track('deletePaymentSource', (state) => state.deletePaymentSource);
  track('deleteBusinessPaymentSource', (state) => state.deleteBusinessPaymentSource);
  track('payUnpaidInvoices', (state) => state.payInvoices);
}

function balanceHistory(builder: Builder) {
  trackRequest(
    builder,
    request('getBalanceHistory'),
    (state) => state.balanceHistory,
    (state, payload: payment.BalancePage) => {
      const { balanceHistory, nextPage, allBalancesFetched } = payload;
      state.balanceHistory.balanceHistoryList.push(...balanceHistory);
      Object.assign(state.balanceHistory, { nextPage, allBalancesFetched });
    },
  );
  builder.addCase(payment.setInitialBalanceHistory, (state) => {
    state.balanceHistory = noHistory;
  });
}
