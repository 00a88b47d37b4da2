import { Keyboard, type KeyboardEvent } from 'react-native';
import type { HideKeyboard, IsKeyboardVisible, SubscribeKeyboard } from './types';

export type * from './types';

export const isKeyboardVisible: IsKeyboardVisible = () => Keyboard.isVisible();

export const subscribeKeyboard: SubscribeKeyboard = (report) => {
  const tell = (visible: boolean) => (event: KeyboardEvent) =>
    report({ visible, endY: event.endCoordinates.screenY });
  const shown = Keyboard.addListener('keyboardDidShow', tell(true));
  const hidden = Keyboard.addListener('keyboardDidHide', tell(false));
  return () => {
    shown.remove();
    hidden.remove();
  };
};

export const hideKeyboard: HideKeyboard = () => Keyboard.dismiss();
