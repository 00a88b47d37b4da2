export type IsKeyboardVisible = () => boolean;
/** Reports the keyboard's coming and going. Browsers have no such events, and report nothing. */
export type SubscribeKeyboard = (
  /** `endY`: where the keyboard's upper edge comes to rest; the window's height once it is hidden. */
  report: (keyboard: { visible: boolean; endY: number }) => void,
) => () => void;
export type HideKeyboard = () => void;
