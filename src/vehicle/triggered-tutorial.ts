import { useCallback } from 'react';
import { selectTutorialsList } from '#/backend/auth/selectors';
import { findPreRentalTutorial, type TutorialTrigger } from '#/backend/tutorials';
import { useAppSelector } from '#/foundation/store';

/** Finds what the rider has to read before a ride with such a vehicle starts or ends. */
export function useTriggeredTutorial() {
  const tutorials = useAppSelector(selectTutorialsList);
  const findTriggeredTutorial = useCallback(
    (trigger: TutorialTrigger, categoryId?: number) =>
      findPreRentalTutorial(tutorials ?? [], trigger, categoryId),
    [tutorials],
  );
  return { findTriggeredTutorial };
}
