import { reloadAppAsync } from 'expo';
import * as SplashScreen from 'expo-splash-screen';
import { AppState, type AppStateStatus, BackHandler } from 'react-native';
import type {
  AppLifecycle,
  CloseApp,
  CurrentAppState,
  HideNativeSplash,
  RestartApp,
  SubscribeAppState,
} from './types';

export type * from './types';

// Without this the system takes its splash away before the first screen is drawn.
SplashScreen.preventAutoHideAsync().catch(() => {});

const read = (state: AppStateStatus): AppLifecycle =>
  state === 'background' || state === 'inactive' ? state : 'active';

export const currentAppState: CurrentAppState = () => read(AppState.currentState);

export const subscribeAppState: SubscribeAppState = (report) => {
  const subscription = AppState.addEventListener('change', (state) => report(read(state)));
  return () => subscription.remove();
};

export const restartApp: RestartApp = () => {
  reloadAppAsync().catch((error) => console.warn('The app could not restart itself', error));
};

/** Does nothing on Apple's phones: no app may close itself there. */
export const closeApp: CloseApp = () => BackHandler.exitApp();

export const hideNativeSplash: HideNativeSplash = () => {
  SplashScreen.hideAsync().catch(() => {});
};
