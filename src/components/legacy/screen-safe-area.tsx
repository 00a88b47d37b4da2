import { HeaderShownContext } from '@react-navigation/elements';
import { useContext } from 'react';
import { SafeAreaView, type SafeAreaViewProps } from 'react-native-safe-area-context';

/** Keeps a screen clear of notches and system bars. A header does so by itself at the top. */
export const ScreenSafeArea = (props: Omit<SafeAreaViewProps, 'edges'>) => (
  <SafeAreaView {...props} edges={useContext(HeaderShownContext) ? ['bottom'] : ['top', 'bottom']} />
);
