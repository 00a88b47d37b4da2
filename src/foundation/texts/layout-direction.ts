import { notes } from '#/foundation/notes';
import { restartApp } from '#/platform/app-state';
import { forceRightToLeft, isRightToLeft, lineStart } from '#/platform/locales';
import { RTL_LANGUAGES } from '../constants';
import { getLocale } from './translations';

export const isRtlSet = () => isRightToLeft();
export const getWritingDirection = () => (isRtlSet() ? 'rtl' : 'ltr');

// In a right-to-left layout rows and sides turn round by themselves. Turning them here as well would turn
// them back.
export const getTextAlign = () => lineStart;
export const getRowDirection = () => 'row' as const;

const LANGUAGE_KEY = 'currentLocale';

/** Turns the layout round and restarts the app when the phone's language now runs the other way. */
export async function checkLanguageRestart() {
  const language = getLocale()[0]?.languageTag.split('-')[0];
  if (!language || language === (await notes.read(LANGUAGE_KEY))) return;
  await notes.write(LANGUAGE_KEY, language);

  const rightToLeft = RTL_LANGUAGES.includes(language);
  if (rightToLeft === isRtlSet()) return;
  // Where the next start wouldn't know the direction, it would ask for another one, and so on.
  if (forceRightToLeft(rightToLeft)) restartApp();
}
