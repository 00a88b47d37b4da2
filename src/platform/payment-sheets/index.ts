import { AdyenCSE } from '@adyen/react-native';
import type { SupportedNetworkEnum } from '@rnw-community/react-native-payments';
import {
  handleURLCallback,
  initPaymentSheet,
  initStripe,
  presentPaymentSheet,
  resetPaymentSheetCustomer,
} from '@stripe/stripe-react-native';
import { Platform } from 'react-native';
import type { ApplePay, ApplePayRequest, EncryptCard, StripeSheet } from './types';

export type * from './types';

export const stripeSheet: StripeSheet = {
  // The library's functions are named only when called, so that it loads with the first payment.
  start: (options) => initStripe(options),
  prepare: (options) => initPaymentSheet(options),
  present: () => presentPaymentSheet(),
  handleReturn: (link) => handleURLCallback(link),
  forget: () => resetPaymentSheetCustomer(),
};

/** Encrypts each field of the card by itself, under the names that Adyen gives them. */
export const encryptCard: EncryptCard = async ({ number, expiryMonth, expiryYear, cvv }, publicKey) => {
  try {
    return JSON.stringify(await AdyenCSE.encryptCard({ number, expiryMonth, expiryYear, cvv }, publicKey));
  } catch {
    // The library's own failure may say what it was given.
    throw new Error('The card could not be encrypted');
  }
};

async function prepareApplePay({ label, amount, ...data }: ApplePayRequest) {
  // The library is loaded only here: most riders pay without Apple Pay.
  const library = await import('@rnw-community/react-native-payments');
  const { PaymentMethodNameEnum, PaymentRequest } = library;
  const supportedNetworks = data.supportedNetworks as SupportedNetworkEnum[];
  const total = { label, amount: { currency: data.currencyCode, value: amount } };
  return {
    sheet: new PaymentRequest(
      [{ supportedMethods: PaymentMethodNameEnum.ApplePay, data: { ...data, supportedNetworks } }],
      { total },
    ),
    library,
  };
}

export const applePay: ApplePay = {
  async isAvailable(request) {
    if (Platform.OS !== 'ios') return false;
    try {
      return await (await prepareApplePay(request)).sheet.canMakePayment();
    } catch {
      return false;
    }
  },

  async request(request) {
    const { sheet, library } = await prepareApplePay(request);
    try {
      const answer = await sheet.show();
      await answer.complete(library.PaymentComplete.SUCCESS);
      const { paymentData, paymentMethod } = answer.details.applePayToken;
      // Without a card the library gives a record of empty texts.
      return { paymentMethod, paymentData: paymentData.data ? { ...paymentData } : undefined };
    } catch {
      await sheet.abort().catch(() => {});
      return null;
    }
  },
};
