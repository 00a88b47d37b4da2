import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { Colors } from '#/design/theming/legacy-palette';
import type { AppNavigation } from '#/foundation/navigation';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { BackControl, CloseControl, HeaderTitle } from './header';
import { Theme } from './header-theme';

/** What the header options of a screen are made from. */
export interface ScreenProps<Params = object | undefined> {
  navigation: AppNavigation;
  route: { params?: Params };
}

interface Control {
  onPress(): void;
  testID?: string;
}

interface ScreenHeader {
  title?: TextKey;
  back?: Control;
  close?: Control;
}

/** The bar that the navigator draws over an older screen: its title between the ways out. */
export const screenHeader = ({ title, back, close }: ScreenHeader): NativeStackNavigationOptions => ({
  headerShown: true,
  headerStyle: Theme(Colors.colors).headerStyle,
  headerShadowVisible: false,
  headerTitleAlign: 'center',
  // An empty text would still be read out as a heading.
  headerTitle: () => title && <HeaderTitle>{strings(title)}</HeaderTitle>,
  // Without a function, browsers draw a way back of their own.
  headerLeft: () => back && <BackControl {...back} />,
  headerRight: () => close && <CloseControl {...close} />,
});
