export type IsKeyboardVisible = () => boolean;
/** Where no such events exist, nothing is ever reported. */
export type SubscribeKeyboard = (
  /** `endY`: where the keyboard's upper edge comes to rest; the window's height once it is hidden. */
  report: (keyboard: { visible: boolean; endY: number }) => void,
) => () => void;
export type HideKeyboard = () => void;
