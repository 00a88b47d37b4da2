import { useEffect, useState } from 'react';
import { selectCustomerInProgress } from '#/backend/auth/selectors';
import { OnboardingService } from '#/backend/queries/onboarding';
import { type RootState, useAppSelector } from '#/foundation/store';

const selectNextStep = OnboardingService.endpoints.getNextStep.select();

const selectIsUnderWay = (state: RootState) =>
  selectCustomerInProgress(state) || selectNextStep(state).status === 'pending';

/**
 * True from a press that leads on until the next screen can open, or the press has failed. The rider's record
 * is also loaded at other times: those don't count.
 */
export function useMovingOn() {
  const isUnderWay = useAppSelector(selectIsUnderWay);
  const [isPressed, setIsPressed] = useState(false);
  useEffect(() => {
    if (!isUnderWay) setIsPressed(false);
  }, [isUnderWay]);
  return [isPressed && isUnderWay, () => setIsPressed(true)] as const;
}
