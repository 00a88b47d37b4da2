/*
 * Turns the stored payment data into what the selectors show and do. One hook words the payer from
 * a balance, and another holds the switch: its animated position, the two select handlers and the
 * way to the payment method screen. Selecting changes nothing locally; it dispatches to the store,
 * and the switch moves once the caller passes the new balance back in.
 */
import { useEffect } from 'react';
import { useSharedValue, withTiming } from 'react-native-reanimated';
import { RentalPaymentTabRoute, RootRoute } from '#/backend/routes';
import { APPLEPAY, BUSINESS, DEFAULT, GOOGLEPAY, PAYPAL, SEPA } from '#/foundation/constants';
import { NavigationService } from '#/foundation/navigation';
import type { PaymentSource } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { setSelectedBalance } from '#/payment/actions';
import { toPaymentMode, trackPaymentModeChanged } from '#/payment/analytics';
import { useGetGroupMemberships } from './memberships';

/** Milliseconds in which the switch moves between private and business. */
export const PAYMENT_BALANCE_ANIMATION_DURATION = 300;

/**
 * Wallets are named rather than shown by digits, so formatPaymentCard looks here first.
 */
const wallets: Record<string, TextKey> = {
  [APPLEPAY]: 'Payment.applePay',
  [PAYPAL]: 'Payment.payPal',
  [GOOGLEPAY]: 'Payment.googlePay',
};
const plainKinds: Record<string, TextKey> = { CC: 'Payment.creditCard', [SEPA]: 'Payment.sepa' };

/** A payment source in a few characters: "•••• 4242", or its type. */
export function formatPaymentCard(source?: Partial<PaymentSource> | null) {
  // The order decides: a wallet with last4 "4242" still gives the wallet's name, a card with it
  // gives "•••• 4242", and the plain kinds serve only sources without digits. Anything else gives
  // undefined, and the caller then shows no subtitle. The hasOwn checks keep unlisted types from
  // reaching the translations.
  const type = source?.type ?? '';
  if (Object.hasOwn(wallets, type)) return strings(wallets[type]);
  if (source?.last4) return `•••• ${source.last4}`;
  return Object.hasOwn(plainKinds, type) ? strings(plainKinds[type]) : undefined;
}

/** The rider's payment sources; rides are paid from the first. */
export function usePaymentCard() {
  const paymentCards = useAppSelector(({ payment }) => payment.creditCards.cards);
  return { paymentCards, defaultPaymentCard: paymentCards?.[0] as PaymentSource | undefined };
}

/** Who pays, in two lines. */
export function usePaymentMethodConfig(balance: unknown): { title: string; subtitle?: string } | undefined {
  const { defaultPaymentCard: card } = usePaymentCard();
  const [membership] = useGetGroupMemberships().data;
  // Lower-casing lets "BUSINESS" from a reservation and a lower-case stored value meet the same
  // case. A value that is no string, or an unknown one, matches nothing and returns undefined, on
  // which the selectors hide.
  switch (typeof balance === 'string' ? balance.toLowerCase() : null) {
    case BUSINESS:
      return {
        title: strings('VehicleSheets.businessPayment', { name: membership?.name ?? '' }),
        subtitle: strings('VehicleSheets.businessPaymentHint'),
      };
    case DEFAULT:
    case 'personal':
      return {
        // The cards are loaded after the ride, so their part may still be missing.
        title: strings('VehicleSheets.personalPayment', { method: card?.brand || card?.type || '' }).replace(
          /[\s·]+$/,
          '',
        ),
        subtitle: formatPaymentCard(card),
      };
  }
}

/** The switch between private and business, in whatever size. `surface` names it in reports. */
export function usePaymentBalanceSwitch(balance: unknown, surface: 'card' | 'compact' | 'legacy_sheet') {
  const dispatch = useAppDispatch();
  const isBusinessSelected = toPaymentMode(balance) === 'business';
  // Starts at its resting place, so a selector that mounts in business mode shows the mark there
  // at once instead of sliding it in.
  const paymentAnimation = useSharedValue(isBusinessSelected ? 1 : 0);
  useEffect(() => {
    const duration = PAYMENT_BALANCE_ANIMATION_DURATION;
    paymentAnimation.set(withTiming(isBusinessSelected ? 1 : 0, { duration }));
  }, [isBusinessSelected, paymentAnimation]);

  return {
    isBusinessSelected,
    paymentAnimation,
    selectPersonal() {
      trackPaymentModeChanged(balance, 'personal', surface);
      dispatch(setSelectedBalance(DEFAULT));
    },
    selectBusiness() {
      trackPaymentModeChanged(balance, 'business', surface);
      dispatch(setSelectedBalance(BUSINESS));
    },
    // Opens the tab of the mode in force, so the rider lands on the list that holds the current
    // choice.
    openPaymentMethods: () =>
      NavigationService.navigate(RootRoute.RentalPaymentMethod, {
        tab: isBusinessSelected ? RentalPaymentTabRoute.Business : RentalPaymentTabRoute.Personal,
      }),
  };
}
