export type IsKeyboardVisible = () => boolean;
/** Where no such events exist, nothing is ever reported. */
export type SubscribeKeyboard = (
  report: (keyboard: { visible: boolean; endY: number }) => void,
) => () => void;
