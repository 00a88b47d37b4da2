import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ComponentType } from 'react';
import { FirstMap } from './first-map';
import { type AppRoute, signedInRoutes, signedOutRoutes } from './routes';
import { TextScreen } from './text-screen';
import { WebViewFrame, webViewFrameNavigationOptions } from './web-page';

// biome-ignore lint/suspicious/noExplicitAny: each screen knows its own route and parameters
type ForRoute = any;
type Screen = ComponentType<ForRoute>;
type HeaderOptions = NativeStackNavigationOptions | ((props: ForRoute) => NativeStackNavigationOptions);

/**
 * The screen behind each route name, with its header where it brings one. A route without a line tells the
 * rider that its screen is still to come.
 */
export const screens: { [route in AppRoute]?: [screen: Screen, options?: HeaderOptions] } = {
  Map: [FirstMap, { headerShown: false, gestureEnabled: false }],
  WebViewFrame: [WebViewFrame, webViewFrameNavigationOptions],
  TextScreen: [TextScreen],
};

/** The routes whose screens are still to come. */
export const routesToCome = () =>
  [...new Set<AppRoute>([...signedOutRoutes, ...signedInRoutes])].filter((route) => !screens[route]);
