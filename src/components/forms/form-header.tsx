/*
 * Builds the native-stack header options for sign-in screens from a title key and two optional
 * controls, and types what a screen passes in for them.
 */
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { Colors } from '#/design/theming/legacy-palette';
import type { AppNavigation } from '#/foundation/navigation';
import { strings, type TextKey } from '#/foundation/translations';
import { BackControl, CloseControl, HeaderTitle } from '../legacy/header';
import { Theme } from '../legacy/header-theme';

interface Control {
  onPress(): void;
  testID?: string;
}

interface AuthHeader {
  title: TextKey;
  back?: Control;
  close?: Control;
}

/** What the header options of a screen are made from. */
export interface ScreenProps<Params = object | undefined> {
  navigation: AppNavigation;
  route: { params?: Params };
}

/** The header that all sign-in screens share. */
export const authHeader = ({ title, back, close }: AuthHeader): NativeStackNavigationOptions => ({
  headerShown: true,
  headerStyle: Theme(Colors.colors).headerStyleAuth,
  headerShadowVisible: false,
  headerTitleAlign: 'center',
  // The title is translated when the header renders, whereas the background style is taken from
  // the palette as soon as `authHeader` is called.
  headerTitle: () => <HeaderTitle>{strings(title)}</HeaderTitle>,
  // Without a `back` control this returns undefined and the left side stays empty; `close` works
  // likewise on the right.
  headerLeft: () => back && <BackControl {...back} />,
  headerRight: () => close && <CloseControl {...close} />,
});
