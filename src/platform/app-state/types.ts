export type AppLifecycle = 'active' | 'inactive' | 'background';

export type CurrentAppState = () => AppLifecycle;
export type SubscribeAppState = (report: (state: AppLifecycle) => void) => () => void;
/** Starts the program anew, as after closing and opening it. */
export type RestartApp = () => void;
/** Does nothing where a program may not close itself. */
export type CloseApp = () => void;
export type HideNativeSplash = () => void;
