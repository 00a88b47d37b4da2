import { DEFAULT } from '#/foundation/constants';
import { useAppSelector } from '#/foundation/store';
import { useActiveReservation } from '#/map/sheets';
import { useGetGroupMemberships } from './memberships';
import type { PaymentVariant } from './mode-switch';

interface Situation {
  isActiveReservation: boolean;
  hasBusinessMemberships: boolean;
  /** Who pays for the hold. */
  type?: string;
}

export function getPaymentSelectorState({ isActiveReservation, hasBusinessMemberships, type }: Situation): {
  variant: PaymentVariant;
  disabled: boolean;
} {
  if (isActiveReservation) return { variant: type === 'BUSINESS' ? 'business' : 'personal', disabled: true };
  return { variant: hasBusinessMemberships ? 'all' : 'personal', disabled: false };
}

/** Who pays, from what is stored as the choice. Purchases store a whole balance there: the rider's own. */
export const resolveSelectedPaymentBalance = (stored: unknown) =>
  typeof stored === 'string' ? stored : stored ? DEFAULT : undefined;

/** Who pays for the vehicle in the sheet, and whether the rider can still change that. */
export function usePaymentSelectorState() {
  const { reservation, isActiveReservation, isLoading: isListLoading } = useActiveReservation();
  const { hasBusinessMemberships, isLoading } = useGetGroupMemberships();
  const stored = useAppSelector(({ payment }) => payment.selectedBalance);
  const type = reservation?.type;
  return {
    ...getPaymentSelectorState({ isActiveReservation, hasBusinessMemberships, type }),
    selectedPaymentBalance: isActiveReservation ? type : resolveSelectedPaymentBalance(stored) || undefined,
    isLoading: isLoading || isListLoading,
  };
}
