import { ADD_PAYMENT_ROUTE, APPROVED, BUY_PACKAGE_ROUTE, REJECTED } from '#/foundation/constants';
import { isSet, isYes } from '#/payment/buying/return';

/** A value from a link: a text, or true for a name without a value. A value that has been handled is null. */
type Value = string | boolean | null;

/** The parameters with which links and screens open the wallet after a payment. */
export interface WalletParams {
  deeplinkPath?: Value;
  success?: Value;
  pending?: Value;
  /** The payment page of a package has closed. */
  handlePackageBuy?: Value;
  initialRoute?: unknown;
  /** A tile's dialog is open. */
  isOpen?: boolean;
  openBusiness?: Value;
  code?: Value;
  groupId?: Value;
  requestId?: Value;
  state?: Value;
}

export type PaymentReturn =
  | 'source added'
  | 'source refused'
  | 'package bought'
  | 'package pending'
  | 'package refused'
  | 'purchase done'
  | 'purchase pending';

const isGiven = (value?: Value) => value !== undefined && value !== null;

/** How a payment ended, as its page tells on the way back. Nothing but a clear yes is a success. */
export function readPaymentReturn(params: WalletParams): PaymentReturn | null {
  const { deeplinkPath, handlePackageBuy, success, pending } = params;
  if (deeplinkPath === ADD_PAYMENT_ROUTE) {
    if (success === 'true') return 'source added';
    return success === 'false' ? 'source refused' : null;
  }
  if (deeplinkPath === BUY_PACKAGE_ROUTE || handlePackageBuy) {
    if (isYes(success)) return 'package bought';
    return isSet(pending) ? 'package pending' : 'package refused';
  }
  if (isYes(success)) return 'purchase done';
  if (isSet(pending)) return 'purchase pending';
  return isGiven(success) ? 'package refused' : null;
}

const wholeNumber = (value?: Value) =>
  typeof value === 'string' && /^\d+$/.test(value) ? Number(value) : undefined;

/** The operator's answer to a rider who wants to join a company, as the link in its mail carries it. */
export function readJoinAnswer({ groupId, requestId, state }: WalletParams) {
  const [group, request] = [wholeNumber(groupId), wholeNumber(requestId)];
  if (group === undefined || request === undefined || (state !== APPROVED && state !== REJECTED)) return null;
  return { groupId: group, requestId: request, state } as const;
}
