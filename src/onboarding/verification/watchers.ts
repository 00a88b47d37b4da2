import { useEffect } from 'react';
import { selectCustomer } from '#/backend/auth/selectors';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import * as external from './external';
import * as identity from './identity';

/**
 * Keeps up to date what the operator's own check asks for, and how the rider stands there, for as long as a rider
 * is signed in.
 */
export function useCustomExternalVerification() {
  const dispatch = useAppDispatch();
  const setting = useAppSelector(external.getCustomExternalVerificationSettingState);
  const customer = useAppSelector(selectCustomer);

  useEffect(() => {
    const { enabled, url, enableUserDataSharing, useInAppBrowser } = setting ?? {};
    if (enabled && url) {
      dispatch(external.setVerificationUrlAndEnable(url, enableUserDataSharing, useInAppBrowser));
    }
  }, [setting, dispatch]);

  useEffect(() => {
    const { customExternalVerificationState: status } = customer;
    if (status === 'VERIFIED' || status === 'UNVERIFIED') dispatch(external.updateVerificationStatus(status));
  }, [customer, dispatch]);
}

/** Milliseconds for which a check that was just sent counts, though the operator tells nothing new. */
const UNHEARD = 5 * 60_000;

/** Keeps the check of the rider's identity up to date in the same way. */
export function useIdVerification() {
  const dispatch = useAppDispatch();
  const setting = useAppSelector(identity.getIdVerificationSettingState);
  const { idVerificationState: status } = useAppSelector(selectCustomer);
  const counted = useAppSelector(identity.selectVerificationStatus);

  useEffect(() => {
    if (setting) dispatch(identity.setIsProfileCompletionStep(setting.isProfileCompletionStep));
  }, [setting, dispatch]);

  // Only a new state counts: the operator may still tell the old one when the check has just been sent.
  useEffect(() => {
    if (status) dispatch(identity.updateVerificationStatus(status));
  }, [status, dispatch]);

  // The old state may also be the answer: who is refused a second time can try again.
  useEffect(() => {
    if (!status || status === counted) return;
    const timer = setTimeout(() => dispatch(identity.updateVerificationStatus(status)), UNHEARD);
    return () => clearTimeout(timer);
  }, [status, counted, dispatch]);
}
