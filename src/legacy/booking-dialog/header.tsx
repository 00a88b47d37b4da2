import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';
import { screenHeader } from '#/components/legacy/screen-header';

interface StepHeader {
  title: ReactNode;
  back(): void;
  close?(): void;
}

/** The bar over a step of the dialog. */
export const stepHeader = ({ title, back, close }: StepHeader): NativeStackNavigationOptions => ({
  ...screenHeader({ back: { onPress: back }, close: close && { onPress: close } }),
  headerTitle: () => title,
  // A swipe back would skip what the back button does to the step before.
  gestureEnabled: false,
});
