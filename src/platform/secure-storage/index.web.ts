import { keptTexts } from '../browser/kept-texts';
import type { SecureStorage } from './types';

export type * from './types';

const texts = keptTexts('localStorage', 'rider-secure:');

/**
 * A browser has no store that other scripts of the page can't read, so the tokens lie beside the rest of the
 * state, and all tabs share one sign-in.
 */
export const secureStorage: SecureStorage = {
  ...texts,
  hasItem: async (key) => (await texts.getItem(key)) !== null,
};
