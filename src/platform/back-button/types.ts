/**
 * The system's "back": Android's button or gesture, Escape and the button in a browser, nothing on Apple's phones. The
 * newest handler is asked first; one that answers true has used it up.
 */
export type SubscribeBackButton = (handler: () => boolean) => () => void;
