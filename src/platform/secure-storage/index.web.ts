import { keptTexts } from '../browser/kept-texts';
import type { SecureStorage } from './types';

export type * from './types';

const texts = keptTexts('localStorage', 'rider-secure:');

/**
 * All tabs share one sign-in, which lasts as long as the rest of the state. A browser has no store that other
 * scripts of the page can't read.
 */
export const secureStorage: SecureStorage = {
  ...texts,
  hasItem: async (key) => (await texts.getItem(key)) !== null,
};
