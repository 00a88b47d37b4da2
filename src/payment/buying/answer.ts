import type { PaymentAnswer } from '#/backend/endpoints';
import {
  PAYMENT_3DS_REDIRECT_CODE,
  STRIPE_3DS_SECURE_REDIRECT,
  STRIPE_USE_STRIPE_SDK,
} from '#/foundation/constants';

interface StripeStep {
  type?: string;
  useStripeSdk?: { type?: string; stripe_js?: string };
}

/** "open": the rider still has to agree on the page. "unknown": something is open that the app can't do. */
type Purchase =
  { state: 'paid' } | { state: 'open'; address: string; isRedirect: boolean } | { state: 'unknown' };

/** Whether a purchase that the backend has taken is paid. */
export function readPurchase({ status, data }: { status: number; data: PaymentAnswer | '' }): Purchase {
  const { redirectUrl, redirectToUrl, redirectionUrl, next_action: step } = data || {};
  const address = redirectUrl || redirectToUrl || redirectionUrl;
  if (status === PAYMENT_3DS_REDIRECT_CODE && address) return { state: 'open', address, isRedirect: true };
  if (!step) return { state: 'paid' };

  const { type, useStripeSdk } = step as StripeStep;
  const isPage = type === STRIPE_USE_STRIPE_SDK && useStripeSdk?.type === STRIPE_3DS_SECURE_REDIRECT;
  return isPage && useStripeSdk?.stripe_js
    ? { state: 'open', address: useStripeSdk.stripe_js, isRedirect: false }
    : { state: 'unknown' };
}
