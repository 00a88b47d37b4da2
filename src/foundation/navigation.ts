import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationAction,
  type ParamListBase,
  type RouteProp,
  type Router,
  StackActions,
  type StackNavigationState,
  useNavigation,
  useRoute as useOwnRoute,
} from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackNavigationProp } from '@react-navigation/native-stack';
import { type ComponentProps, createElement } from 'react';

declare global {
  namespace ReactNavigation {
    interface RootParamList extends ParamListBase {}
  }
}

type Params = object | undefined;

/** What a screen can do with the stack that it stands in. */
export type AppNavigation = NativeStackNavigationProp<ParamListBase>;
export const useAppNavigation = () => useNavigation<AppNavigation>();

/**
 * The calling screen's own route. Its name only says whose parameters the caller expects; whoever opened the
 * screen may have given none.
 */
export const useRoute = <Params extends object>(_expected: string) =>
  useOwnRoute<RouteProp<Record<string, Partial<Params> | undefined>>>();

/** Bound to the container by the root navigator. */
export const navigationRef = createNavigationContainerRef<ParamListBase>();

type StackRouter = Router<StackNavigationState<ParamListBase>, NavigationAction>;

/**
 * Going to a screen that is already open means going back to it, with the new parameters laid over its own.
 * The library would open it a second time.
 */
function returning(original: StackRouter): Partial<StackRouter> {
  return {
    getStateForAction: (state, action, options) =>
      original.getStateForAction(
        state,
        action.type === 'NAVIGATE'
          ? { ...action, payload: { ...action.payload, merge: true, pop: true } }
          : action,
        options,
      ),
  };
}

const Stack = createNativeStackNavigator<ParamListBase>();
type NavigatorProps = ComponentProps<typeof Stack.Navigator>;

const AppStackNavigator = (props: NavigatorProps) =>
  createElement(Stack.Navigator, {
    ...props,
    UNSTABLE_router: returning as NavigatorProps['UNSTABLE_router'],
  });

/** Every stack of the app is this one, nested ones too, so that `navigate` means the same on all screens. */
export const AppStack = { Navigator: AppStackNavigator, Screen: Stack.Screen, Group: Stack.Group };

/** The routes for code that is no screen. While the splash screen shows, requests are dropped. */
export const NavigationService = {
  navigate(name: string, params?: Params) {
    if (navigationRef.isReady()) navigationRef.dispatch(CommonActions.navigate(name, params));
  },

  /** Resolves once a stack is mounted, be it after minutes. */
  whenReady: () =>
    new Promise<void>((resolve) => {
      if (navigationRef.isReady()) return resolve();
      const look = () => {
        if (!navigationRef.isReady()) return;
        for (const stop of stops) stop();
        resolve();
      };
      const stops = [navigationRef.addListener('state', look), navigationRef.addListener('ready', look)];
    }),

  back() {
    if (navigationRef.isReady() && navigationRef.canGoBack()) navigationRef.goBack();
  },

  /** Closes this screen, unless the rider has left it already. */
  leave(name: string) {
    if (navigationRef.isReady() && navigationRef.getCurrentRoute()?.name === name) NavigationService.back();
  },

  /** Opens the screen anew, also when it is open already. */
  push(name: string, params?: Params) {
    if (navigationRef.isReady()) navigationRef.dispatch(StackActions.push(name, params));
  },

  pop() {
    if (navigationRef.isReady()) navigationRef.dispatch(StackActions.pop());
  },
};
