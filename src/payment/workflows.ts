/*
 * Connects triggers to the payment workflows that answer them, and holds no payment logic itself.
 * One root generator makes its registrations in turn, each pairing a mode ('first' or 'latest')
 * and a trigger with a handler from a neighbouring module. The triggers are payment actions,
 * except for the purchase of a package and the restoring of the state. The root as a whole is
 * handed to `endedByLogout`, so nothing here ends a watcher by itself.
 */
import { stateRestored } from '#/foundation/state/reset-to-initial';
import { watch } from '#/foundation/workflow';
import { endedByLogout } from '#/foundation/workflow/session';
import * as payment from './actions';
import {
  addApplePay$,
  addBusinessCreditCard$,
  addCreditCard$,
  followBank$,
  takeUpCard$,
} from './add-workflows';
import {
  getBalanceHistory$,
  payInvoices$,
  redirectToSingleRentalHistoryScreen$,
  requestUnpaidInvoices$,
} from './balance-workflows';
import { postAsyncPayment$ } from './buying/at-bank';
import { buyPackage$ } from './buying/by-card';
import { awaitConfirmations$, checkPurchases$, followVisit$, takeUpPurchases$ } from './buying/pages';
import {
  confirmStripePayment$,
  getAdyenToken$,
  getApcoPayment$,
  getCheckoutToken$,
  getStripeSetup$,
  postApcoPayment$,
  traceStripePayment$,
} from './card-workflows';
import { openPaypal$, processPaypalCard$ } from './paypal-workflows';
import { buyPackage } from './products/packages';
import {
  deleteBusinessPaymentSource$,
  deletePaymentSource$,
  getBusinessCreditCards$,
  getCreditCards$,
  scheduleGetCreditCards$,
  setBusinessPaymentDefault$,
  setPaymentDefault$,
} from './source-workflows';

/** The workflows that pay, store or delete run once, however often their button was pressed. */
export const paymentRoot$ = endedByLogout(function* () {
  // `yield*` runs each `watch` to its end before the next line starts. So `watch` has to return
  // once it is set up: if it waited here for its action, none of the registrations below would be
  // reached.
  yield* watch('first', payment.addCreditCard, addCreditCard$);
  yield* watch('latest', payment.addCreditCardRedirect, followBank$);
  yield* watch('latest', payment.traceStripePayment, traceStripePayment$);
  yield* watch('latest', payment.getStripeSetup, getStripeSetup$);
  yield* watch('first', payment.getAdyenToken, getAdyenToken$);
  yield* watch('latest', payment.getCreditCards, getCreditCards$);
  yield* watch('latest', payment.getApcoPayment, getApcoPayment$);
  yield* watch('latest', payment.postApcoPayment, postApcoPayment$);
  yield* watch('first', payment.postAsyncPayment, postAsyncPayment$);
  yield* watch('first', buyPackage, buyPackage$);
  yield* watch('latest', payment.payOnPage, followVisit$);
  yield* watch('latest', payment.checkPurchases, checkPurchases$);
  yield* watch('latest', payment.leaveOpen, awaitConfirmations$);
  // Two registrations share this trigger, one for purchases and one for cards. Each has a handler
  // of its own, so neither has to know of the other.
  yield* watch('first', stateRestored, takeUpPurchases$);
  yield* watch('first', stateRestored, takeUpCard$);
  yield* watch('latest', payment.setPaymentDefault, setPaymentDefault$);
  // The mode belongs to the single action, not to a group: deleting a source takes 'first',
  // choosing the default one above takes 'latest'. The business pair below is split in the same
  // way.
  yield* watch('first', payment.deletePaymentSource, deletePaymentSource$);
  yield* watch('latest', payment.getBusinessCreditCards, getBusinessCreditCards$);
  yield* watch('first', payment.addBusinessCreditCard, addBusinessCreditCard$);
  yield* watch('first', payment.deleteBusinessPaymentSource, deleteBusinessPaymentSource$);
  yield* watch('latest', payment.setBusinessPaymentDefault, setBusinessPaymentDefault$);
  yield* watch('first', payment.getCheckoutToken, getCheckoutToken$);
  yield* watch('latest', payment.openPaypal, openPaypal$);
  yield* watch('latest', payment.scheduleGetCreditCards, scheduleGetCreditCards$);
  yield* watch('latest', payment.processPaypalCard, processPaypalCard$);
  yield* watch('latest', payment.getBalanceHistory, getBalanceHistory$);
  yield* watch('latest', payment.redirectToSingleRentalHistory, redirectToSingleRentalHistoryScreen$);
  yield* watch('first', payment.addApplePay, addApplePay$);
  yield* watch('latest', payment.confirmStripePayment, confirmStripePayment$);
  yield* watch('latest', payment.requestUnpaidInvoices, requestUnpaidInvoices$);
  // Only this line ties the action to its handler, as their names differ.
  yield* watch('first', payment.payUnpaidInvoices, payInvoices$);
});
