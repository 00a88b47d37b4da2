import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { buildIconButtonSizes, useTheme } from '#/design';

/** Points between the phone's own status bar and the map's top bar. */
export const ABOVE_TOP_BAR = 28;

/** The height at which the menu button ends. What rises from the map's lower edge stays below it. */
export function useMenuEdge() {
  const { top } = useSafeAreaInsets();
  return top + ABOVE_TOP_BAR + buildIconButtonSizes(useTheme()).large.box;
}
