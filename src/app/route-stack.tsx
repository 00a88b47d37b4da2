/*
 * Builds a native stack from a list of route names and takes each screen and its options from the
 * table that useScreens gives. While that hook gives nothing, ScreenToCome stands in for every
 * route but Map. Each screen is drawn inside a PageLight and a ScreenBoundary.
 */
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { PageLight } from '#/components/operators-light';
import { AppStack } from '#/foundation/navigation';
import { mapNavigationOptions } from '#/map/screen';
import { ScreenBoundary } from './error-boundary';
import { ScreenToCome, useScreens } from './late-screens';
import { MapScreen } from './map';
import type { AppRoute } from './routes';

type Options = NativeStackNavigationOptions | ((props: ScreenProps) => NativeStackNavigationOptions);
/** Options of single routes whose screens bring none of their own. */
export type SingleOptions = Partial<Record<AppRoute, Options>>;

interface RouteStackProps {
  routes: readonly AppRoute[];
  /** Options of all routes. */
  common: NativeStackNavigationOptions;
  single?: SingleOptions;
}

/**
 * One of the app's two stacks. The map's program comes by itself; that of all other screens loads behind it.
 */
export function RouteStack({ routes, common, single = {} }: RouteStackProps) {
  const screens = useScreens();
  const screenOf = (name: AppRoute) => {
    if (name === 'Map') return [MapScreen, mapNavigationOptions] as const;
    // Until the table is there the tuple has one member, so the options below come from single or
    // are empty. Once it is there, the same route name gives the real component.
    return screens ? screens[name]() : ([ScreenToCome] as const);
  };
  return (
    <AppStack.Navigator
      screenOptions={{ ...screenHeader({}), headerBackVisible: false, ...common }}
      screenLayout={({ route, options, children }) => (
        <PageLight
          under={route.name === 'Map' ? 'map' : options.headerShown === false ? undefined : 'header'}
        >
          <ScreenBoundary>{children}</ScreenBoundary>
        </PageLight>
      )}
    >
      {routes.map((name) => (
        <AppStack.Screen
          key={name}
          name={name}
          getComponent={() => screenOf(name)[0]}
          options={(props) => {
            // The sources are not merged: the first one present wins whole. A route in neither
            // gets {}, which leaves the stack's screenOptions as they are.
            const options: Options = screenOf(name)[1] ?? single[name] ?? {};
            return typeof options === 'function' ? options(props as ScreenProps) : options;
          }}
        />
      ))}
    </AppStack.Navigator>
  );
}
