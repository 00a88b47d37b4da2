import { endedByLogout } from '#/foundation/session';
import { watch } from '#/foundation/workflow';
import * as payment from './actions';
import { addApplePay$, addBusinessCreditCard$, addCreditCard$ } from './add-workflows';
import {
  getBalanceHistory$,
  payInvoices$,
  redirectToSingleRentalHistoryScreen$,
  requestUnpaidInvoices$,
} from './balance-workflows';
import {
  confirmStripePayment$,
  getAdyenToken$,
  getApcoPayment$,
  getCheckoutToken$,
  getStripeSetup$,
  postApcoPayment$,
} from './card-workflows';
import { openPaypal$, processPaypalCard$ } from './paypal-workflows';
import { postAsyncPayment$ } from './products/push-purchase';
import {
  deleteBusinessPaymentSource$,
  deletePaymentSource$,
  getBusinessCreditCards$,
  getCreditCards$,
  scheduleGetCreditCards$,
  setBusinessPaymentDefault$,
  setPaymentDefault$,
} from './source-workflows';

export const paymentRoot$ = endedByLogout(function* () {
  yield* watch('latest', payment.addCreditCard, addCreditCard$);
  yield* watch('latest', payment.getStripeSetup, getStripeSetup$);
  yield* watch('latest', payment.getAdyenToken, getAdyenToken$);
  yield* watch('latest', payment.getCreditCards, getCreditCards$);
  yield* watch('latest', payment.getApcoPayment, getApcoPayment$);
  yield* watch('latest', payment.postApcoPayment, postApcoPayment$);
  yield* watch('latest', payment.postAsyncPayment, postAsyncPayment$);
  yield* watch('latest', payment.setPaymentDefault, setPaymentDefault$);
  yield* watch('latest', payment.deletePaymentSource, deletePaymentSource$);
  yield* watch('latest', payment.getBusinessCreditCards, getBusinessCreditCards$);
  yield* watch('latest', payment.addBusinessCreditCard, addBusinessCreditCard$);
  yield* watch('latest', payment.deleteBusinessPaymentSource, deleteBusinessPaymentSource$);
  yield* watch('latest', payment.setBusinessPaymentDefault, setBusinessPaymentDefault$);
  yield* watch('latest', payment.getCheckoutToken, getCheckoutToken$);
  yield* watch('latest', payment.openPaypal, openPaypal$);
  yield* watch('latest', payment.scheduleGetCreditCards, scheduleGetCreditCards$);
  yield* watch('latest', payment.processPaypalCard, processPaypalCard$);
  yield* watch('latest', payment.getBalanceHistory, getBalanceHistory$);
  yield* watch('latest', payment.redirectToSingleRentalHistory, redirectToSingleRentalHistoryScreen$);
  yield* watch('latest', payment.addApplePay, addApplePay$);
  yield* watch('latest', payment.confirmStripePayment, confirmStripePayment$);
  yield* watch('latest', payment.requestUnpaidInvoices, requestUnpaidInvoices$);
  yield* watch('latest', payment.payUnpaidInvoices, payInvoices$);
});
