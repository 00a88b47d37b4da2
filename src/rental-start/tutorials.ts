import { useCallback } from 'react';
import { selectTutorialSettings, selectTutorialsList } from '#/backend/auth/selectors';
import { navigateToCustomTutorial, useTriggeredTutorial } from '#/backend/tutorials';
import { NavigationService } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';

/** What riders have to see before they take a vehicle. */
export function useRentalTutorials() {
  const tutorials = useAppSelector(selectTutorialsList);
  const isMandatory = useAppSelector((state) => Boolean(selectTutorialSettings(state)?.mandatory));
  const { findTriggeredTutorial } = useTriggeredTutorial();

  /** True when the introduction opened: it goes on with what the rider wanted once they are through. */
  const presentFirstRentalTutorial = useCallback(
    (proceed: () => unknown) =>
      navigateToCustomTutorial(
        tutorials,
        'FIRST_RENTAL',
        isMandatory,
        NavigationService,
        false,
        () => void proceed(),
      ),
    [tutorials, isMandatory],
  );
  return { presentFirstRentalTutorial, findTriggeredTutorial };
}
