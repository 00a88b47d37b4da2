import { DONT_SHOW_AGAIN_PREFIX } from '#/foundation/constants';
import { notes } from '#/foundation/notes';
import { getState } from '#/foundation/store';
import { adoptMark, riderMark } from '../rider-marks';

/**
 * The storage key for a tutorial that was seen: of one, or of all that share a trigger such as
 * "FIRST_RENTAL".
 */
const seenKey = (of: number | string) => `isTutorialSeen[${of}]`;
/**
 * Key that a tutorial about vehicles was seen. The map then doesn't show its built-in introduction any more.
 */
export const VEHICLE_TUTORIAL_SEEN = 'isTutorialSeen';

export const wasTutorialSeen = async (of: number | string) => Boolean(await notes.read(seenKey(of)));
export const rememberTutorialSeen = (of: number | string) => notes.write(seenKey(of), 'true');

/** The ids of the tutorials that the rider doesn't want to see again. */
export async function getDismissedTutorials(): Promise<string[]> {
  const stored = await notes.read(DONT_SHOW_AGAIN_PREFIX);
  return stored ? stored.split(', ') : [];
}
export async function dismissTutorial(id: number) {
  const dismissed = await getDismissedTutorials();
  await notes.write(DONT_SHOW_AGAIN_PREFIX, [...dismissed, id].join(', '));
}

export interface MenuTutorialState {
  seen: boolean;
  skippedForever: boolean;
}

export const getMenuTutorialStorageKey = (customerId: number | string, tutorialId: number) =>
  seenKey(`${riderMark(customerId)}_${tutorialId}`);

/** The storage key for the menu tutorial of the rider who is signed in now. */
export async function getOwnMenuTutorialKey(tutorialId: number) {
  const id = getState().auth.getCustomer.customer.id ?? 'unknown';
  const key = getMenuTutorialStorageKey(id, tutorialId);
  await adoptMark(seenKey(`${id}_${tutorialId}`), key);
  return key;
}

export async function getMenuTutorialState(key: string): Promise<MenuTutorialState> {
  const stored = await notes.read(key);
  if (!stored) return { seen: false, skippedForever: false };
  try {
    const value = JSON.parse(stored);
    if (typeof value !== 'object' || value === null) return { seen: Boolean(value), skippedForever: false };
    return { seen: Boolean(value.seen), skippedForever: Boolean(value.skippedForever) };
  } catch {
    return { seen: false, skippedForever: false };
  }
}
export const setMenuTutorialState = (key: string, state: MenuTutorialState) =>
  notes.write(key, JSON.stringify(state));

const shownInThisRun = new Set<string>();

export const wasMenuTutorialShownInThisRun = (key: string) => shownInThisRun.has(key);
export const rememberMenuTutorialShown = (key: string) => {
  shownInThisRun.add(key);
};

/** Remembers that the rider ticked "don't show again". */
export async function persistTutorialSeenForUser(tutorialId: number) {
  const key = await getOwnMenuTutorialKey(tutorialId);
  await setMenuTutorialState(key, { ...(await getMenuTutorialState(key)), skippedForever: true });
  rememberMenuTutorialShown(key);
}
