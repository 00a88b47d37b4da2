/*
 * Turns a source id into the right action for its owner: a group id selects the business actions,
 * none the rider's own. The progress flags join both kinds, so a caller needn't know which one is
 * running.
 */
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import {
  deleteBusinessPaymentSource,
  deletePaymentSource,
  setBusinessPaymentDefault,
  setPaymentDefault,
} from '../actions';

/** What the rider can do with a payment method, their own or one of the business account that they manage. */
export function useSourceChanges(userGroupId?: number | null) {
  const dispatch = useAppDispatch();
  const isDeleting = useAppSelector(
    ({ payment }) => payment.deletePaymentSource.inProgress || payment.deleteBusinessPaymentSource.inProgress,
  );
  const isSettingDefault = useAppSelector(
    ({ payment }) => payment.setPaymentDefault.inProgress || payment.setBusinessPaymentDefault.inProgress,
  );
  return {
    isDeleting,
    isSettingDefault,
    // Both workflows call closeModal, but only after the removal has succeeded.
    remove: (sourceId: string, closeModal?: () => void) =>
      dispatch(
        userGroupId
          ? deleteBusinessPaymentSource({ userGroupId, sourceId, closeModal })
          : deletePaymentSource({ sourceId, closeModal }),
      ),
    // The business action takes no closeModal, so a caller has to close its modal itself.
    makeDefault: (sourceId: string, closeModal?: () => void) =>
      dispatch(
        userGroupId
          ? setBusinessPaymentDefault({ userGroupId, sourceId })
          : setPaymentDefault({ sourceId, closeModal }),
      ),
  };
}
