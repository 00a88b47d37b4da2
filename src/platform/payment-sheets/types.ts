export interface PaymentSheetError {
  /** "Canceled" when the rider closed the sheet. */
  code: string;
  message: string;
}
export interface StripeSheetOptions {
  merchantDisplayName: string;
  setupIntentClientSecret: string;
  allowsDelayedPaymentMethods: boolean;
  applePay?: { merchantCountryCode: string };
  googlePay?: { merchantCountryCode: string; currencyCode?: string; testEnv: boolean };
  appearance?: {
    colors?: Record<string, string>;
    shapes?: { borderRadius?: number; borderWidth?: number };
  };
  /** Where a bank's page leads back to. */
  returnURL: string;
}
/** Stripe's payment sheet. Failures come as answers, never as rejections. */
export interface StripeSheet {
  start(options: { publishableKey: string; merchantIdentifier?: string }): Promise<void>;
  prepare(options: StripeSheetOptions): Promise<{ error?: PaymentSheetError }>;
  present(): Promise<{ error?: PaymentSheetError }>;
  /** Hands over an address that came back from a bank's page; false when the address isn't the sheet's. */
  handleReturn(url: string): Promise<boolean>;
  /** Deletes what the sheet keeps of the rider, such as the sign-in to Stripe's own wallet. */
  forget(): Promise<unknown>;
}

export interface CardData {
  number: string;
  /** Two digits. */
  expiryMonth: string;
  /** Four digits. */
  expiryYear: string;
  cvv: string;
}
/** Encrypts a card on the device, as Adyen wants it. Rejects when the key or the card can't be used. */
export type EncryptCard = (card: CardData, publicKey: string) => Promise<string>;

export interface ApplePayRequest {
  merchantIdentifier: string;
  /** "visa", "masterCard", "amex" … */
  supportedNetworks: string[];
  countryCode: string;
  currencyCode: string;
  label: string;
  /** The price as a text, such as "12.5". */
  amount: string;
}
/** What the operator's payment provider needs, as Apple's sheet gave it. */
export interface ApplePayToken {
  paymentData?: Record<string, unknown>;
  paymentMethod?: { displayName?: string; type?: string | number; network?: string };
}
export interface ApplePay {
  /** Whether the rider can pay with Apple Pay. Never rejects. */
  isAvailable(request: ApplePayRequest): Promise<boolean>;
  /**
   * Opens Apple's sheet. Null when the rider closed it, or it failed. The sheet shows success as soon as
   * there is a token, so ask the rider everything before.
   */
  request(request: ApplePayRequest): Promise<ApplePayToken | null>;
}
