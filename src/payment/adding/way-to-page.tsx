import { Retry, Spinner } from '#/components/legacy';
import { isFailure } from '#/foundation/failure';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { getApcoPayment } from '../actions';

/** Shown until the address of the provider's page is there. */
export function WayToPage({ userGroupId }: { userGroupId?: number }) {
  const dispatch = useAppDispatch();
  const { errors, inProgress } = useAppSelector(({ payment }) => payment.getApcoPayment);
  if (inProgress) return <Spinner />;
  return isFailure(errors) ? <Retry onPress={() => dispatch(getApcoPayment({ userGroupId }))} /> : null;
}
