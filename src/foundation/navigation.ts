import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationAction,
  type NavigationState,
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

/** The names of the app's routes. `src/app`, which lists them, adds them here. */
// biome-ignore lint/suspicious/noEmptyInterface: filled by declaration merging
export interface RouteNames {}

/**
 * The parameters of each screen, which its room declares beside the screen:
 *
 *     declare module '#/foundation/navigation' {
 *       interface RouteParams {
 *         RideDetails: { ride: Rental };
 *       }
 *     }
 *
 * A route without such a declaration takes anything. For a screen in a nested stack, which `src/app` doesn't
 * list, the declaration also makes its name known.
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by declaration merging
export interface RouteParams {}

export type RouteName = keyof RouteNames | keyof RouteParams;
export type ParamsOf<Name extends RouteName> = Name extends keyof RouteParams
  ? RouteParams[Name]
  : object | undefined;

/** The route as its screen sees it. */
export type RouteOf<Name extends RouteName> = RouteProp<Record<Name, ParamsOf<Name>>, Name>;

/** Opens a screen by its name, with the parameters that it expects. */
export type Opening = <Name extends RouteName>(
  name: Name,
  ...params: undefined extends ParamsOf<Name> ? [params?: ParamsOf<Name>] : [params: ParamsOf<Name>]
) => void;

type OpenStack = NativeStackNavigationProp<ParamListBase>;

/** The stack in which the calling screen stands, for going on and back. */
export interface AppNavigation extends Omit<OpenStack, 'navigate' | 'push' | 'replace' | 'popTo'> {
  navigate: Opening;
  push: Opening;
  replace: Opening;
  popTo: Opening;
}
export const useAppNavigation = () => useNavigation<AppNavigation>();

/** The calling screen's own route. The name only says whose parameters the caller expects. */
export const useRoute = <Name extends RouteName>(_expected: Name) => useOwnRoute<RouteOf<Name>>();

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

type PartialStack = Parameters<typeof CommonActions.reset>[0];

/** Finds the stack, be it nested, that holds the screen beside others. */
function findStack(state: NavigationState, name: string): NavigationState | undefined {
  if (state.routes.length > 1 && state.routes.some((route) => route.name === name)) return state;
  for (const route of state.routes) {
    const found = route.state?.stale === false && findStack(route.state as NavigationState, name);
    if (found) return found;
  }
}

const findOpenStack = (name: RouteName) => {
  const state = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  return state && findStack(state, name);
};

/** Navigation for code that is no screen. While the splash screen shows, requests are dropped. */
export const NavigationService = {
  navigate: ((name, params) => {
    if (navigationRef.isReady()) navigationRef.dispatch(CommonActions.navigate(name, params));
  }) as Opening,

  /** Resolves once a stack is mounted, even if that takes minutes. */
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

  /** Remembers the present screen; the returned function tells whether the rider is still on it. */
  stayHere() {
    const screen = () => (navigationRef.isReady() ? navigationRef.getCurrentRoute()?.key : undefined);
    const here = screen();
    return () => screen() === here;
  },

  /** Whether the rider looks at this screen. */
  isInFront: (name: RouteName) => navigationRef.isReady() && navigationRef.getCurrentRoute()?.name === name,

  /** Closes this screen, unless the rider has left it already. */
  leave(name: RouteName) {
    if (NavigationService.isInFront(name)) NavigationService.back();
  },

  /** Whether the screen is open, be it under another one. */
  isOpen: (name: RouteName) => Boolean(findOpenStack(name)),

  /** Takes the screen out of its stack, also from under another one. */
  remove(name: RouteName) {
    const stack = findOpenStack(name);
    if (!stack) return;
    const routes = stack.routes.filter((route) => route.name !== name);
    navigationRef.dispatch({
      ...CommonActions.reset({ ...stack, routes, index: routes.length - 1 } as PartialStack),
      target: stack.key,
    });
  },

  /** Opens the screen anew, also when it is open already. */
  push: ((name, params) => {
    if (navigationRef.isReady()) navigationRef.dispatch(StackActions.push(name, params));
  }) as Opening,

  pop() {
    if (navigationRef.isReady()) navigationRef.dispatch(StackActions.pop());
  },
};
