import { hasPage } from '../browser/page';
import type { HideKeyboard, IsKeyboardVisible, SubscribeKeyboard } from './types';

export type * from './types';

/**
 * Browsers don't tell whether the keyboard is shown. Counting it as shown lets a focused field scroll into
 * view.
 */
export const isKeyboardVisible: IsKeyboardVisible = () => true;
export const subscribeKeyboard: SubscribeKeyboard = () => () => {};

export const hideKeyboard: HideKeyboard = () => {
  if (hasPage) (document.activeElement as HTMLElement | null)?.blur();
};
