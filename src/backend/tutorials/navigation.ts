import { TUTORIAL_TYPES } from '#/foundation/constants';
import { captureException } from '#/foundation/crash-reports';
import { notes } from '#/foundation/notes';
import type { CustomTutorial } from '#/foundation/records';
import { dispatch, getState } from '#/foundation/store';
import {
  dismissTutorial,
  getDismissedTutorials,
  getMenuTutorialState,
  getOwnMenuTutorialKey,
  rememberMenuTutorialShown,
  rememberTutorialSeen,
  setMenuTutorialState,
  VEHICLE_TUTORIAL_SEEN,
  wasMenuTutorialShownInThisRun,
  wasTutorialSeen,
} from './memory';
import { addCompletedTutorial, hasCompletedTutorial } from './state';

export type TutorialTrigger = keyof typeof TUTORIAL_TYPES;

interface Navigation {
  navigate(name: string, params?: TutorialParams): void;
}

export interface TutorialSlide {
  key: string;
  title: string;
  text: string;
  image: { uri: string } | '';
  translationKeys: { title?: string; description?: string };
}

/** Parameters of the screen "Tutorial". */
export interface TutorialParams {
  hideCloseButton?: boolean;
  customTutorialSlides?: TutorialSlide[];
  /** Runs when the rider is through, before the screen goes back. Without it the screen leads to the map. */
  customFunction?: () => void;
  customTutorialId?: number;
  customTutorialSingleView?: boolean;
  customTutorialDoNotShowAgain?: boolean;
}

export const createCustomSlidesList = (slides: CustomTutorial['slides']): TutorialSlide[] =>
  slides.map(({ title = '', description = '', image, translationKeys = {} }, index) => ({
    key: `${title}${index}`,
    title,
    text: description,
    image: image ? { uri: image } : '',
    translationKeys,
  }));

const isFor = (trigger: TutorialTrigger) => (tutorial: CustomTutorial) =>
  Array.isArray(tutorial.trigger) && tutorial.trigger.includes(trigger);

const hasSlides = (tutorial?: CustomTutorial): tutorial is CustomTutorial =>
  Boolean(tutorial?.slides?.length);

/** The tutorial that is due before a rental of this category starts or ends. */
export async function findPreRentalTutorial(
  tutorials: CustomTutorial[],
  trigger: TutorialTrigger,
  categoryId: number | undefined,
): Promise<CustomTutorial | undefined> {
  const dismissed = await getDismissedTutorials();
  return tutorials.find(
    (tutorial) =>
      isFor(trigger)(tutorial) &&
      categoryId !== undefined &&
      tutorial.vehicleCategoryIds?.includes(categoryId) &&
      !dismissed.includes(String(tutorial.id)),
  );
}

/**
 * Opens the tutorial that is due for a trigger. False means that there was none, and that the caller goes on
 * by itself: `customFunction` runs only at the end of a tutorial.
 */
export async function navigateToCustomTutorial(
  tutorials: CustomTutorial[],
  trigger: TutorialTrigger,
  hideCloseButton: boolean | undefined,
  navigation: Navigation,
  force = false,
  customFunction?: () => void,
): Promise<boolean> {
  if (!isUsable(tutorials)) return false;

  const open = (tutorial: CustomTutorial, more: TutorialParams = { customFunction }) => {
    const customTutorialSlides = createCustomSlidesList(tutorial.slides);
    navigation.navigate('Tutorial', { hideCloseButton, customTutorialSlides, ...more });
    return true;
  };

  if (trigger === TUTORIAL_TYPES.VEHICLE_SELECTION) {
    const dismissed = await getDismissedTutorials();
    const due = tutorials.find((one) => isFor(trigger)(one) && !dismissed.includes(String(one.id)));
    if (!hasSlides(due)) return false;
    await notes.write(VEHICLE_TUTORIAL_SEEN, 'true');
    if (due.singleView) await dismissTutorial(due.id);
    return open(due);
  }

  const tutorial = tutorials.find(isFor(trigger));
  if (!hasSlides(tutorial)) return false;

  switch (trigger) {
    case TUTORIAL_TYPES.APP_START:
      // The tutorial of the start gets no `customFunction`, so at its end it leads to the map.
      return (await isAppStartTutorialDue(tutorial)) && open(tutorial, {});

    case TUTORIAL_TYPES.MENU: {
      const key = await getOwnMenuTutorialKey(tutorial.id);
      const once = tutorial.singleView !== false;
      const state = await getMenuTutorialState(key);
      const over = once ? state.seen : wasMenuTutorialShownInThisRun(key);
      if (!force && (over || state.skippedForever)) return false;
      if (once) await setMenuTutorialState(key, { ...state, seen: true });
      else rememberMenuTutorialShown(key);
      return open(tutorial, {
        customFunction,
        customTutorialId: tutorial.id,
        customTutorialSingleView: tutorial.singleView,
        customTutorialDoNotShowAgain: tutorial.doNotShowAgain === true,
      });
    }

    default: {
      const seen = await wasTutorialSeen(trigger);
      // The first rental happens once, whatever the operator set.
      if (seen && (trigger === TUTORIAL_TYPES.FIRST_RENTAL || (tutorial.singleView && !force))) return false;
      await rememberTutorialSeen(trigger);
      return open(tutorial);
    }
  }
}

/**
 * Whether the tutorial of the start is due: once an installation when the operator wants a single view, else
 * once a run.
 */
async function isAppStartTutorialDue({ id, singleView }: CustomTutorial): Promise<boolean> {
  if (hasCompletedTutorial(id)(getState())) return false;
  if (singleView) {
    if (await wasTutorialSeen(id)) return false;
    await rememberTutorialSeen(id);
  }
  dispatch(addCompletedTutorial(id));
  return true;
}

/** Whether the list of tutorials can be used. Operators write it by hand. */
function isUsable(tutorials: unknown): boolean {
  const report = (problem: string, reason: string) =>
    captureException(new Error(`navigateToCustomTutorial: ${problem}`), JSON.stringify(tutorials), {
      title: 'TutorialConfigError',
      fingerprint: ['tutorial-config', reason],
    });
  if (!Array.isArray(tutorials)) {
    report('non-array tutorialsList', 'non-array-list');
    return false;
  }
  if (tutorials.some((tutorial) => !Array.isArray(tutorial?.trigger))) {
    report('tutorialsList contains items missing trigger array', 'missing-trigger');
  }
  return tutorials.length > 0;
}
