import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';
import { BackControl, CloseControl } from '#/components/legacy/header';
import { Theme } from '#/components/legacy/header-theme';
import { Colors } from '#/design/theming/legacy-palette';

interface StepHeader {
  title: ReactNode;
  back(): void;
  close?(): void;
}

/** The bar over a step of the dialog. */
export const stepHeader = ({ title, back, close }: StepHeader): NativeStackNavigationOptions => ({
  headerStyle: Theme(Colors.colors).headerStyleBackground,
  headerShadowVisible: false,
  headerTitleAlign: 'center',
  // A swipe would leave the step before where it was.
  gestureEnabled: false,
  headerTitle: () => title,
  headerLeft: () => <BackControl onPress={back} />,
  headerRight: () => close && <CloseControl onPress={close} />,
});
