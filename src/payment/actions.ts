import { createAction } from '@reduxjs/toolkit';
import type { PaymentAnswer, PaymentSetup } from '#/backend/endpoints';
import type { Balance, BalanceHistoryEntry, Invoice, PaymentSource } from '#/foundation/records';
import { failureAction } from '#/foundation/state/slice';
import type { CardData } from '#/platform/payment-sheets';

interface OfGroup {
  /** The business account that pays; without it the rider does. */
  userGroupId?: number;
}
interface OfBusiness {
  userGroupId: number;
}
interface OfSource {
  sourceId: string;
  /** Called once the request has worked. */
  closeModal?: () => void;
}

// Adding a source

/** The card's number and code travel in this one payload. Nothing may store, log or report it. */
export interface CardToTokenise<Card> extends OfGroup {
  /** The card in the form that its provider wants. */
  cardInfo: Card;
  signupContext?: boolean;
}
export interface AdyenCard extends CardData {
  holderName: string;
  /** The same as `cvv`. */
  securityCode: string;
}
export interface CheckoutCard {
  type: 'card';
  number: string;
  expiry_month: number;
  /** The last two digits of the year. */
  expiry_year: number;
  cvv: string;
  name: string;
}

export const getStripeSetup = createAction<OfGroup | undefined>('[PAYMENT] get stripe setup intent');
export const getStripeSetupSuccess = createAction<PaymentSetup>('[PAYMENT] get stripe setup intent success');
export const getStripeSetupFail = failureAction('[PAYMENT] get stripe setup intent fail');
export const clearStripeSetup = createAction('[PAYMENT] clear stripe setup intent');
export const confirmStripePayment = createAction<OfGroup & { routeName?: string }>(
  '[PAYMENT] confirm stripe payment',
);
/** The payment sheet ended with an error. That says nothing about the card yet. */
export const traceStripePayment = createAction<
  OfGroup & { routeName?: string; error: { code: string; message: string } }
>('[PAYMENT] trace stripe payment');
export const getAdyenToken = createAction<CardToTokenise<AdyenCard>>('[PAYMENT] get Adyen');
/** The token itself goes on to the operator and is kept nowhere. The same holds for the next provider. */
export const getAdyenTokenSuccess = createAction('[PAYMENT] get Adyen success');
export const getAdyenTokenFail = failureAction('[PAYMENT] get Adyen fail');
export const getCheckoutToken = createAction<CardToTokenise<CheckoutCard>>('[PAYMENT] get checkout token');
export const getCheckoutTokenSuccess = createAction('[PAYMENT] get checkout token success');
export const getCheckoutTokenFail = failureAction('[PAYMENT] get checkout token fail');
/** Asks the operator for what the provider's own form needs. */
export const getApcoPayment = createAction<OfGroup | undefined>('[PAYMENT] add apco payment');
export const getApcoPaymentSuccess = createAction<PaymentSetup>('[PAYMENT] add apco payment success');
export const getApcoPaymentFail = failureAction('[PAYMENT] add apco payment fail');
/** The rider has finished the provider's form. */
export const postApcoPayment = createAction('[PAYMENT] post apco payment');
export const postApcoPaymentSuccess = createAction<PaymentAnswer>('[PAYMENT] post apco payment success');
export const postApcoPaymentFail = failureAction('[PAYMENT] post apco payment fail');
/** `card`: its last digits, where it gets another token each time that it is entered. */
export const addCreditCard = createAction<{ token: string; card?: string; signupContext?: boolean }>(
  '[PAYMENT] add credit card',
);
export const addCreditCardSuccess = createAction<PaymentAnswer>('[PAYMENT] add credit card success');
export const addCreditCardFail = failureAction('[PAYMENT] add credit card fail');
/** The bank wants to see the rider first; the card comes back with a link, or never. */
export const addCreditCardRedirect = createAction('[PAYMENT] add credit card redirect');
/**
 * A page of a bank or provider has led back with a link, which may say how a payment stands: made or refused, or
 * approved and not yet confirmed.
 */
export const leftBank = createAction<'over' | 'approved' | undefined>('[PAYMENT] left bank');
export const addBusinessCreditCard = createAction<OfBusiness & { token: string; card?: string }>(
  '[PAYMENT] add business credit card',
);
export const addBusinessCreditCardSuccess = createAction<PaymentAnswer>(
  '[PAYMENT] add business credit card success',
);
export const addBusinessCreditCardFail = failureAction('[PAYMENT] add business credit card fail');
export const addApplePay = createAction<
  OfGroup & { token: string; routeName?: string; signupContext?: boolean }
>('[PAYMENT] add apple pay');
export const openPaypal = createAction<OfGroup | undefined>('[PAYMENT] open paypal');
export const openPaypalFail = failureAction('[PAYMENT] open paypal fail');
export const processPaypalCard = createAction('[PAYMENT] initiate paypal on signup');

// The sources that there are

/** The rider's payment methods. The first one is the default. */
export const getCreditCards = createAction('[PAYMENT] get credit cards');
export const getCreditCardsSuccess = createAction<PaymentSource[]>('[PAYMENT] get credit cards success');
export const getCreditCardsFail = failureAction('[PAYMENT] get credit cards fail');
/**
 * Asks for the list again and again for 30 seconds: a provider tells the operator of a new source a little after
 * it told the rider.
 */
export const scheduleGetCreditCards = createAction('[PAYMENT] get credit cards for 30 sec');
export const setPaymentDefault = createAction<OfSource>('[PAYMENT] set payment source default');
export const setPaymentDefaultSuccess = createAction('[PAYMENT] set payment source default success');
export const setPaymentDefaultFail = failureAction('[PAYMENT] set payment source default fail');
export const deletePaymentSource = createAction<OfSource>('[PAYMENT] delete payment source');
export const deletePaymentSourceSuccess = createAction('[PAYMENT] delete payment source success');
export const deletePaymentSourceFail = failureAction('[PAYMENT] delete payment source fail');
export const getBusinessCreditCards = createAction<OfBusiness>('[PAYMENT] get business credit cards');
export const getBusinessCreditCardsSuccess = createAction<PaymentSource[]>(
  '[PAYMENT] get business credit cards success',
);
export const getBusinessCreditCardsFail = failureAction('[PAYMENT] get business credit cards fail');
export const setBusinessPaymentDefault = createAction<OfBusiness & { sourceId: string }>(
  '[PAYMENT] set business payment source default',
);
export const setBusinessPaymentDefaultSuccess = createAction(
  '[PAYMENT] set business payment source default success',
);
export const setBusinessPaymentDefaultFail = failureAction(
  '[PAYMENT] set business payment source default fail',
);
export const deleteBusinessPaymentSource = createAction<OfBusiness & OfSource>(
  '[PAYMENT] delete business payment source',
);
export const deleteBusinessPaymentSourceSuccess = createAction(
  '[PAYMENT] delete business payment source success',
);
export const deleteBusinessPaymentSourceFail = failureAction('[PAYMENT] delete business payment source fail');
export const setCardDetails = createAction<{ card: PaymentSource; defaultParam: boolean }>(
  '[PAYMENT] set payment',
);

// Paying

/** What the next ride is paid from: the rider's own account, that of the business, or a balance. */
export type SelectedBalance = 'default' | 'business' | Balance;
export const setSelectedBalance = createAction<SelectedBalance>('[PAYMENT] set selected account');

/** A package that is paid in the rider's banking app. */
export interface PushPurchase {
  packageCode: string;
  pushMethod: string;
  branch?: number;
  branchId?: number;
  /** The rider's bank, where the method needs to know it. */
  info?: string;
  /** The package is a ride pass. */
  timePass?: boolean;
  closeDialog?: () => void;
}
export const postAsyncPayment = createAction<PushPurchase>('[PAYMENT] post ideal payment');
export const postAsyncPaymentSuccess = createAction('[PAYMENT] post ideal payment success');
export const postAsyncPaymentFail = failureAction('[PAYMENT] post ideal payment fail');
/**
 * Where a page opens: inside the app, in a browser over it that the app waits for, or in the phone's own browser.
 */
type Place = 'app' | 'sheet' | 'browser';

export interface PaymentPage {
  address: string;
  place: Place;
}

/** Something that the rider has set out to buy. Nobody has said yet how it ended. */
export interface OpenPurchase {
  packageCode: string;
  /** How the rider wants to pay, such as "card". */
  way: string;
  /** The key that all calls for this purchase carry, so that the operator charges only once. */
  key: string;
  /** How many of the same the rider held before; unknown while the operator couldn't say. */
  held?: number;
  /**
   * When the operator's time for the payment ends. Pages of banks are dead from then on, but some confirm even
   * later.
   */
  until: number;
  /** Its answer is awaited, and whoever sent it will tell how it ended. */
  isSending?: boolean;
  /** The page on which the rider pays, if there is one. */
  page?: PaymentPage;
  /** The rider has been told that the purchase is open. */
  isTold?: boolean;
  /** The rider has said yes to the bank, which hasn't confirmed yet. */
  isApproved?: boolean;
  /** The rider was still signing up: they are led on once it is paid. */
  isOfNewRider?: boolean;
}

/** The purchase counts as under way from now on, until one of the next two actions says otherwise. */
export const beginPurchase = createAction<OpenPurchase>('[PAYMENT] begin purchase');
/**
 * A link calls a purchase paid. Anybody can write one, so the operator's books decide. The screen that it opened may
 * thank the rider in its own way, and says whether they saw it.
 */
export const checkPurchases = createAction<(() => boolean) | undefined>('[PAYMENT] check purchases');
/** The purchase is paid or refused. */
export const endPurchase = createAction<string>('[PAYMENT] end purchase');
/** Nobody can say how the purchase ended. The rider knows that, and hears of it when the operator does. */
export const leaveOpen = createAction<string>('[PAYMENT] leave purchase open');
/** A page that takes the money is open, in the app or outside. */
export const payOnPage = createAction<{ packageCode: string; page: PaymentPage }>('[PAYMENT] pay on page');
/** The app no longer shows the page, whatever happened there. */
export const closePaymentPage = createAction('[PAYMENT] close payment page');
/** Whether the sign-up fee that was paid outside the app is still missing. */
export const setAsyncPaymentStatus = createAction<boolean>('[PAYMENT] set asyn payment status');

export const requestUnpaidInvoices = createAction('[PAYMENT] request unpaid invoices');
export const requestUnpaidInvoicesSuccess = createAction<Invoice[]>(
  '[PAYMENT] request unpaid invoices success',
);
export const requestUnpaidInvoicesFail = failureAction('[PAYMENT] request unpaid invoices fail');
export const payUnpaidInvoices = createAction('[PAYMENT] pay unpaid invoices');
export const payUnpaidInvoicesSuccess = createAction('[PAYMENT] pay unpaid invoices success');
export const payUnpaidInvoicesFail = failureAction('[PAYMENT] pay unpaid invoices fail');

// Balance history

export interface BalancePage {
  balanceHistory: BalanceHistoryEntry[];
  nextPage: number;
  allBalancesFetched: boolean;
}

export const getBalanceHistory = createAction<{ balanceId: number | string; pageNumber: number }>(
  '[PAYMENT] get balance history',
);
export const getBalanceHistorySuccess = createAction<BalancePage>('[PAYMENT] get balance history success');
export const getBalanceHistoryFail = failureAction('[PAYMENT] get balance history fail');
export const setInitialBalanceHistory = createAction('[PAYMENT] get balance history initial');
export const redirectToSingleRentalHistory = createAction<{ rentalId: number }>(
  '[PAYMENT] get balance history single rental',
);
