import { useCallback } from 'react';
import { selectPayment } from '#/backend/auth/selectors';
import { RootRoute } from '#/backend/routes';
import { NavigationService } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';

export interface AddNewCardParams {
  /** The screen that the rider comes back to. */
  routeName?: string;
  /** The business group that gets the new source. */
  userGroupId?: number;
}

/** Opens the screen or form by which this operator's riders add a payment method. */
export function useNavigateToAddNewCard() {
  const isDropIn = useAppSelector((state) => Boolean(selectPayment(state)?.dropIn));
  return useCallback(
    (params: AddNewCardParams) =>
      NavigationService.navigate(isDropIn ? RootRoute.AddCreditCard : RootRoute.AddNewPayment, params),
    [isDropIn],
  );
}
