import { AdyenCSE } from '@adyen/react-native';
import {
  handleURLCallback,
  initPaymentSheet,
  initStripe,
  presentPaymentSheet,
} from '@stripe/stripe-react-native';
import type { EncryptCard, StripeSheet } from './types';

export type * from './types';

export const stripeSheet: StripeSheet = {
  start: initStripe,
  prepare: initPaymentSheet,
  present: presentPaymentSheet,
  handleReturn: handleURLCallback,
};

/** Each field by itself, under the names that Adyen gives them. */
export const encryptCard: EncryptCard = async ({ number, expiryMonth, expiryYear, cvv }, publicKey) => {
  try {
    return JSON.stringify(await AdyenCSE.encryptCard({ number, expiryMonth, expiryYear, cvv }, publicKey));
  } catch {
    // The library's own failure may say what it was given.
    throw new Error('The card could not be encrypted');
  }
};
