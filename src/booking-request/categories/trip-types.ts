import { useEffect, useMemo, useRef } from 'react';
import { selectPaymentState } from '#/backend/auth/selectors';
import { PUSH_COMPLETED, SOURCE_ADDED } from '#/foundation/constants';
import { useAppNavigation } from '#/foundation/navigation';
import type { RentalType } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { useBookingRequest } from '../state';

/** Whether the rider can pay for a trip of their own. */
export const hasRentablePaymentState = (state?: string | null) =>
  state === SOURCE_ADDED || state === PUSH_COMPLETED;

interface Context {
  hasPersonalAccount: boolean;
  hasBusinessAccount: boolean;
  /** It isn't known yet whether a company pays for the rider. */
  businessInProgress: boolean;
  onAddPaymentMethod?(): void;
}

export function getTripTypeBlocker(rentalType: RentalType | undefined, context?: Context) {
  if (rentalType) return 'none';
  const canPay =
    !context || context.hasPersonalAccount || context.hasBusinessAccount || context.businessInProgress;
  return canPay ? 'tripTypeNotSelected' : 'paymentMethodMissing';
}

/** Tells the rider what is to be done first, if anything is. */
export function ensureTripTypeSelected(rentalType: RentalType | undefined, context?: Context) {
  const blocker = getTripTypeBlocker(rentalType, context);
  if (blocker === 'tripTypeNotSelected') {
    showAlert({
      title: strings('BookingRequest.selectTripTypeFirst.title'),
      message: strings('BookingRequest.selectTripTypeFirst.message'),
    });
  }
  if (blocker === 'paymentMethodMissing') {
    showAlert({
      title: strings('BookingRequest.paymentMethodRequired.title'),
      message: strings('BookingRequest.paymentMethodRequired.message'),
      buttons: context?.onAddPaymentMethod && [
        { text: strings('Alert.cancel'), style: 'cancel' },
        {
          text: strings('BookingRequest.paymentMethodRequired.addButton'),
          onPress: context.onAddPaymentMethod,
        },
      ],
    });
  }
  return blocker === 'none';
}

/** Who can pay for the trip: the rider, a company, or both. */
export function useTripTypeAvailability() {
  const { rentalType } = useBookingRequest().state;
  const navigation = useAppNavigation();
  const hasPersonalAccount = hasRentablePaymentState(useAppSelector(selectPaymentState));
  const businessAccount = useAppSelector(({ business }) =>
    business.getAllBusinesses.memberships.find(({ approvalState }) => approvalState === 'APPROVED'),
  );
  const businessInProgress = useAppSelector(
    ({ business: { getAllBusinesses: accounts } }) => accounts.inProgress || !accounts.isKnown,
  );

  return useMemo(() => {
    const facts = { hasPersonalAccount, hasBusinessAccount: Boolean(businessAccount), businessInProgress };
    const onAddPaymentMethod = () => navigation.navigate('Payment');
    return {
      ...facts,
      businessAccount,
      guardTripTypeSelected: () => ensureTripTypeSelected(rentalType, { ...facts, onAddPaymentMethod }),
    };
  }, [hasPersonalAccount, businessAccount, businessInProgress, rentalType, navigation]);
}

/** Chooses who pays where there is only one way: the rider needn't do it. */
export function useOnlyTripType() {
  const { state, setBookingType, setGroupCode } = useBookingRequest();
  const { hasPersonalAccount, businessAccount, businessInProgress } = useTripTypeAvailability();
  const isLocked = Boolean(state.editMode);
  const isChosen = useRef(false);
  useEffect(() => {
    if (isLocked || isChosen.current || businessInProgress) return;
    if (hasPersonalAccount === Boolean(businessAccount)) return;
    isChosen.current = true;
    setBookingType(businessAccount ? 'BUSINESS' : 'PERSONAL');
    setGroupCode(businessAccount?.code ?? null);
  }, [isLocked, hasPersonalAccount, businessAccount, businessInProgress, setBookingType, setGroupCode]);
}
