import { APAYA, ASYNC, BANCONTACT, IDEAL, SOFORT } from '#/foundation/constants';
import type { PaymentSource, ProductPackage } from '#/foundation/records';

export type PushMethod = typeof SOFORT | typeof IDEAL | typeof BANCONTACT | typeof APAYA;
const pushMethods: readonly string[] = [SOFORT, IDEAL, BANCONTACT, APAYA];
export const isPushMethod = (method?: string): method is PushMethod => pushMethods.includes(method ?? '');

interface Wish {
  /** Chosen before; without it the rider's first payment method pays. */
  payment?: string;
  packages: ProductPackage[];
  /** What the operator takes for the fee. */
  paymentSources: string[];
  selected?: ProductPackage;
}

/**
 * What a new rider is asked to buy. Where the operator sells no ride pass, or doesn't take this payment method for
 * it, any package will do.
 */
export function findFeeOffer({ payment, packages, paymentSources, selected }: Wish) {
  const fees = packages.filter(({ signup }) => signup);
  const isTaken = !isPushMethod(payment) || paymentSources.includes(ASYNC);
  const isSignUp = fees.length > 0 && isTaken;
  const offered = isSignUp ? fees : packages.filter(({ signup }) => !signup);
  const chosen = offered.find(({ code }) => code === selected?.code);
  // With more than two, the one in the middle is meant to catch the eye.
  const product = chosen ?? offered[offered.length > 2 ? 1 : 0];
  const price = product?.discounted ? product.discountedPrice : product?.price;
  return { isSignUp, hasFees: fees.length > 0, offered, product, price };
}

/** What stands on the sheet must be what pays: a chosen push method goes before any stored one. */
export function pickPayer(payment: string | undefined, cards: PaymentSource[]) {
  return isPushMethod(payment) ? { pushMethod: payment } : { card: cards[0] };
}
