import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { BackControl, CloseControl } from '#/components/legacy/header';
import { Theme } from '#/components/legacy/header-theme';
import { Colors } from '#/design/theming/legacy-palette';

/** A bar that only leads away from the screen. */
export const plainHeader = (controls: { back?(): void; close?(): void }): NativeStackNavigationOptions => ({
  headerStyle: Theme(Colors.colors).headerStyleBackground,
  headerShadowVisible: false,
  headerTitle: () => null,
  headerLeft: () => controls.back && <BackControl onPress={controls.back} />,
  headerRight: () => controls.close && <CloseControl onPress={controls.close} />,
});
