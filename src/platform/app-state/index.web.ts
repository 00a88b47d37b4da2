import { stopKeeping } from '../browser/kept-texts';
import { hasPage } from '../browser/page';
import type {
  AppLifecycle,
  CloseApp,
  CurrentAppState,
  HideNativeSplash,
  RestartApp,
  SubscribeAppState,
} from './types';

export type * from './types';

const read = (): AppLifecycle => (hasPage && document.hidden ? 'background' : 'active');

export const currentAppState: CurrentAppState = read;

export const subscribeAppState: SubscribeAppState = (report) => {
  if (!hasPage) return () => {};
  const change = () => report(read());
  document.addEventListener('visibilitychange', change);
  return () => document.removeEventListener('visibilitychange', change);
};

export const restartApp: RestartApp = () => {
  if (!hasPage) return;
  stopKeeping();
  window.location.reload();
};

export const closeApp: CloseApp = () => {};
export const hideNativeSplash: HideNativeSplash = () => {};
