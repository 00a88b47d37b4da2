import { selectTutorialSettings, selectTutorialsList } from '#/backend/auth/selectors';
import { navigateToCustomTutorial } from '#/backend/tutorials';
import { NavigationService } from '#/foundation/navigation';
import { notes } from '#/foundation/notes';
import { getState } from '#/foundation/store';
import { delay } from '#/foundation/values';

const TUTORIAL_SEEN = 'isTutorialSeen';

/** Opens the operator's tutorial before the first vehicles that a rider chooses. */
export async function checkTutorial(categoryId?: number, then?: () => void) {
  const { mandatory, showOnStartup } = selectTutorialSettings(getState());
  const tutorials = selectTutorialsList(getState()) ?? [];
  const own = tutorials.filter(
    ({ vehicleCategoryIds }) => categoryId !== undefined && vehicleCategoryIds?.includes(categoryId),
  );
  const isOpened = await navigateToCustomTutorial(own, 'VEHICLE_SELECTION', mandatory, NavigationService);
  if (isOpened || !showOnStartup || (await notes.read(TUTORIAL_SEEN))) {
    then?.();
    return;
  }
  NavigationService.navigate('Tutorial', { hideCloseButton: mandatory, customFunction: then });
  await notes.write(TUTORIAL_SEEN, 'true');
  await delay(1000);
}
