import { APAYA, APPLEPAY, ASYNC, BANCONTACT, GOOGLEPAY, IDEAL, SOFORT } from '#/foundation/constants';
import type { PaymentSource, ProductPackage } from '#/foundation/records';
import { getPaymentTypeLabel, hasLast4 } from '#/foundation/texts/payment-labels';
import { textOr } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';

export type PushMethod = typeof SOFORT | typeof IDEAL | typeof BANCONTACT | typeof APAYA;
const pushMethods: readonly string[] = [SOFORT, IDEAL, BANCONTACT, APAYA];
export const isPushMethod = (method?: string): method is PushMethod => pushMethods.includes(method ?? '');

interface Wish {
  /** The payment method that was chosen before; without it the rider's first one pays. */
  payment?: string;
  packages: ProductPackage[];
  /** The payment methods that the operator takes for the fee. */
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
  // With more than two offers, the one in the middle is meant to catch the eye.
  const product = chosen ?? offered[offered.length > 2 ? 1 : 0];
  const price = product?.discounted ? product.discountedPrice : product?.price;
  return { isSignUp, hasFees: fees.length > 0, offered, product, price };
}

/** What pays the fee. It must be what the sheet names: a chosen push method goes before any stored one. */
export function pickPayer(payment: string | undefined, cards: PaymentSource[]) {
  return isPushMethod(payment) ? { pushMethod: payment } : { card: cards[0] };
}

/** What the rider agrees to. Not every bank has a text of its own. */
export function describeConsent(pushMethod?: string, card?: PaymentSource) {
  if (pushMethod) return textOr(`Profile.${pushMethod.toLowerCase()}BuySignUpFee`, '');
  if (card?.type === APPLEPAY || card?.type === GOOGLEPAY) return strings('Profile.buySignUpFeeWallet');
  return hasLast4(card)
    ? strings('Profile.buySignUpFeeCreditCard', { last4: card?.last4 })
    : strings('Profile.buySignUpFeeAlt', { paymentType: getPaymentTypeLabel(card) });
}
