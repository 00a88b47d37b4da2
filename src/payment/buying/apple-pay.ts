import { useEffect, useState } from 'react';
import { selectAllSettings } from '#/backend/auth/selectors';
import { useAppSelector } from '#/foundation/store';
import { writeAmount } from '#/foundation/texts/prices';
import { type ApplePayRequest, type ApplePayToken, applePay } from '#/platform/payment-sheets';

interface Wish {
  currency?: string;
  price?: number;
  /** The text in Apple's sheet that says what is paid. */
  label: string;
}

/** The card network as Apple writes it, which differs only for Mastercard. */
const nameNetwork = (network: string) => (/^mastercard$/i.test(network) ? 'masterCard' : network);

function useApplePayRequest({ currency = '', price = 0, label }: Wish): ApplePayRequest {
  const settings = useAppSelector((state) => selectAllSettings(state)['payment.applepay']) ?? {};
  const { merchantIdentifier = '', supportedNetworks = [], paymentRequestCountryCode = '' } = settings;
  return {
    merchantIdentifier,
    supportedNetworks: supportedNetworks.map(nameNetwork),
    countryCode: paymentRequestCountryCode.toUpperCase(),
    currencyCode: currency,
    label,
    amount: writeAmount(price, currency),
  };
}

interface ApplePayWays extends Wish {
  /** Apple's sheet says that it is paid as soon as the rider agrees: whatever else is to be asked comes before. */
  confirm?(): Promise<boolean>;
  onApplePayNotEnabled?(): void;
  onPaymentSuccess(token: PaidByApple): void;
}

/** What the operator needs to take the money. */
export interface PaidByApple {
  token: string;
  additionalInformation: Record<string, unknown>;
}

function readToken(answer: ApplePayToken | null): PaidByApple | null {
  if (!answer?.paymentData) return null;
  const { displayName, type, network } = answer.paymentMethod ?? {};
  return {
    token: JSON.stringify(answer.paymentData),
    additionalInformation: { payment_method_details: { display_name: displayName, type, network } },
  };
}

/** Looks whether this phone has Apple Pay, and opens Apple's sheet. */
export function useApplePay(wish: ApplePayWays) {
  const { confirm, onApplePayNotEnabled, onPaymentSuccess } = wish;
  const request = useApplePayRequest(wish);
  const [isOpen, setIsOpen] = useState(false);

  useEffect(() => {
    let isWanted = true;
    applePay.isAvailable(request).then((isAvailable) => {
      if (isWanted && !isAvailable) onApplePayNotEnabled?.();
    });
    return () => {
      isWanted = false;
    };
  }, []);

  const pay = async () => {
    if (isOpen) return;
    setIsOpen(true);
    try {
      if (confirm && !(await confirm())) return;
      const paid = readToken(await applePay.request(request));
      if (paid) onPaymentSuccess(paid);
    } finally {
      setIsOpen(false);
    }
  };
  return { isOpen, pay };
}
