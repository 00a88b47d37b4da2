import { type RouteProp, useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect } from 'react';
import { useAppNavigation } from '#/foundation/navigation';
import { subscribeBackButton } from '#/platform/back-button';

export const EMAIL_STATE = 'EMAIL_STATE';
export const PASS_STATE = 'PASS_STATE';

/** The present step of the form. It is kept with the route, where the header finds it as well. */
export interface StepParams {
  stateSignUp?: typeof EMAIL_STATE | typeof PASS_STATE;
}

/**
 * The step of a form that asks for the address first, then for the password. Going back from there leads to
 * the address.
 */
export function useStep() {
  const navigation = useAppNavigation();
  const { params } = useRoute<RouteProp<Record<string, StepParams | undefined>>>();
  const isFocused = useIsFocused();
  const step = params?.stateSignUp ?? EMAIL_STATE;
  const setStep = (stateSignUp: typeof step) => navigation.setParams({ stateSignUp });

  const isSecond = isFocused && step === PASS_STATE;
  useEffect(() => {
    if (!isSecond) return;
    return subscribeBackButton(() => {
      navigation.setParams({ stateSignUp: EMAIL_STATE });
      return true;
    });
  }, [isSecond, navigation]);

  return [step, setStep] as const;
}
