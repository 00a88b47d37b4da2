import { keptTexts } from '../browser/kept-texts';
import type { KeyValueStorage } from './types';

export type * from './types';

export const storage: KeyValueStorage = keptTexts('localStorage', 'rider:');
