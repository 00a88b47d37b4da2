import type { Balance, BalanceHistoryEntry, Invoice, PaymentSource } from '#/foundation/records';
import { Network, type RequestOptions, unasked } from '../network';
import { path, type QueryParameters } from '../network/path';
import type { Fields, Id } from './types';

/** What the card provider's form or sheet needs to begin. */
export interface PaymentSetup {
  publicKey?: string;
  /** The address at which the card is turned into a token. */
  url?: string;
  [member: string]: unknown;
}
/** The answer to a payment. An address in it leads to the bank, which wants to see the rider first. */
export interface PaymentAnswer {
  redirectToUrl?: string;
  redirectUrl?: string;
  redirectionUrl?: string;
  [member: string]: unknown;
}
interface Payer {
  /** The company that pays; without it the rider does. */
  userGroupId?: number;
}
export interface HeldSource extends Payer {
  sourceId: string;
}
export interface NewSource extends Payer {
  token: string;
}

/** The path for a company's payment sources: that of the rider's own, with the group's id. */
const ofGroup = (base: string, userGroupId?: Id) =>
  userGroupId ? base + path`?userGroupId=${userGroupId}` : base;

/** The payer's payment sources; the first one is the default. */
export const getCreditCardsApi = ({ userGroupId }: Payer = {}, options?: RequestOptions) =>
  Network.get<PaymentSource[]>(ofGroup('/payment', userGroupId), undefined, options);
export const setPaymentDefaultApi = ({ sourceId, userGroupId }: HeldSource, options?: RequestOptions) =>
  Network.put<Fields>(ofGroup('/payment', userGroupId), { sourceId }, options);
export const deletePaymentSourceApi = ({ sourceId, userGroupId }: HeldSource, options?: RequestOptions) =>
  Network.delete<Fields>(ofGroup('/payment', userGroupId), { sourceId }, options);
export const getPaymentKeyApi = ({ userGroupId }: Payer = {}) =>
  Network.get<PaymentSetup>(ofGroup('/payment/cc', userGroupId));
export const addCreditCardApi = ({ token, userGroupId }: NewSource, options?: RequestOptions) =>
  Network.post<PaymentAnswer>(ofGroup('/payment/cc', userGroupId), { token }, options);
export const postApcoPaymentApi = () => Network.post<PaymentAnswer>('/payment/cc');
export const addApplePayApi = (payment: NewSource, options?: RequestOptions) =>
  Network.post<PaymentAnswer>(ofGroup('/payment/applepay', payment.userGroupId), payment, options);
export const getPaypalApi = ({ userGroupId }: Payer = {}) =>
  Network.post<{ url: string }>(ofGroup('/payment/paypal', userGroupId));
/** Sends the card to its provider, not to the backend: the card number never passes through the operator. */
export const createTokenWithCheckoutCard = ({ url, cardInfo, publicKey }: CheckoutCard) =>
  Network.customRequest<{ token: string }>('post', url, cardInfo, { headers: { Authorization: publicKey } });

export const requestUnpaidInvoicesApi = () => Network.get<Invoice[]>('/invoices', { unpaid: true });
export const payInvoicesApi = (options?: RequestOptions) =>
  Network.post<PaymentAnswer>('/invoices/retry', undefined, options);
/** The address of the invoice's file, as a bare text. */
export const getInvoiceDownloadUrlApi = (invoiceId: Id) =>
  Network.get<string>(path`/invoices/${invoiceId}/download`);
export const getBranchBalanceApi = (query: QueryParameters) =>
  Network.get<Balance[]>('/balances', query, unasked);
export const getBalanceHistoryApi = ({ balanceId, query }: { balanceId: Id; query: QueryParameters }) =>
  Network.get<BalanceHistoryEntry[]>(path`/balances/${balanceId}/history`, query);

interface CheckoutCard {
  url: string;
  cardInfo: Fields;
  publicKey: string;
}
