import { useCallback } from 'react';
import { selectPayment } from '#/backend/auth/selectors';
import { RootRoute } from '#/backend/routes';
import { WALLET_PAYMENT_ROUTES } from '#/foundation/constants';
import { NavigationService } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';

export interface AddNewCardParams {
  /** The screen that the rider comes back to. */
  routeName?: string;
  /** The business group that gets the new source. */
  userGroupId?: number;
}

/** Whether the rider has come from a wallet, and goes back there. All others are led on. */
export const isFromWallet = (routeName?: string) =>
  WALLET_PAYMENT_ROUTES.some((route) => route === routeName);

/** Opens the screen or form by which this operator's riders add a payment method. */
export function useNavigateToAddNewCard() {
  const isDropIn = useAppSelector((state) => Boolean(selectPayment(state)?.dropIn));
  return useCallback(
    (params: AddNewCardParams) =>
      NavigationService.navigate(isDropIn ? RootRoute.AddCreditCard : RootRoute.AddNewPayment, params),
    [isDropIn],
  );
}
