import { useCallback } from 'react';
import { useAppSelector } from '#/foundation/store';
import { selectTutorialsList } from '../auth/selectors';
import { findPreRentalTutorial, type TutorialTrigger } from './navigation';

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
