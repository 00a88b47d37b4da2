import { useMovingOn } from '#/components/moving-on';
import { type RootState, useAppSelector } from '#/foundation/store';

const selectIsAdding = ({ payment }: RootState) =>
  payment.stripePayment.inProgress ||
  payment.getAdyenToken.inProgress ||
  payment.checkoutPayment.inProgress ||
  payment.addCreditCard.inProgress ||
  payment.addBusinessCreditCard.inProgress;

/** True until the card is stored and the rider led on: in between, a second press would store it twice. */
export function useAddingCard() {
  const isAdding = useAppSelector(selectIsAdding);
  const [isMovingOn, begin] = useMovingOn();
  return [isAdding || isMovingOn, begin] as const;
}
