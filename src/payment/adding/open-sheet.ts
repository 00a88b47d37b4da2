import { ADD_PAYMENT_ROUTE } from '#/foundation/constants';
import { Env } from '#/foundation/device/env';
import { stripeSheet } from '#/platform/payment-sheets';

/** The app's address for banks that know only addresses of this kind. */
export const APP_SCHEME_URL = `${Env.CLIENT_NAME}.${Env.DEEP_LINK_HOST}://`;
export const RETURN_URL = Env.DEEP_LINK_URL + ADD_PAYMENT_ROUTE;

let isOpen = false;

/** Opens the payment sheet. While it is open, it gets the links that banks lead back with, and nobody else does. */
export async function presentSheet() {
  isOpen = true;
  try {
    return await stripeSheet.present();
  } finally {
    isOpen = false;
  }
}

/** True when the link belonged to the open payment sheet. */
export function takePaymentReturn(link: string) {
  const isReturn =
    link.startsWith(RETURN_URL) ||
    link.startsWith(APP_SCHEME_URL + ADD_PAYMENT_ROUTE) ||
    link.startsWith(ADD_PAYMENT_ROUTE);
  if (!isOpen || !isReturn) return false;
  stripeSheet.handleReturn(link);
  return true;
}
