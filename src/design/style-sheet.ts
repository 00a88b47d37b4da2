import { useMemo } from 'react';
import {
  type ImageStyle,
  StyleSheet as NativeStyleSheet,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { type EdgeInsets, useSafeAreaInsets } from 'react-native-safe-area-context';
import type { DesignTheme } from './theme';
import { useTheme } from './theme-provider';

type Style = ViewStyle | TextStyle | ImageStyle;
// biome-ignore lint/suspicious/noExplicitAny: each entry names its own arguments
type Entries = Record<string, Style | ((...args: any[]) => Style)>;

interface Runtime {
  insets: EdgeInsets;
}
type Sheet<Styles> = Styles | ((theme: DesignTheme, runtime: Runtime) => Styles);

const { absoluteFill, hairlineWidth, flatten } = NativeStyleSheet;

export const StyleSheet = {
  /** Styles that know the theme and the phone's edges. An entry may be a function of what the view knows. */
  create: <Styles extends Entries>(sheet: Sheet<Styles>) => sheet,
  absoluteFillObject: flatten(absoluteFill),
  hairlineWidth,
  flatten,
};

/** The sheet's entries for the theme of this moment. */
export function useStyles<Styles extends Entries>(sheet: Sheet<Styles>): Styles {
  const theme = useTheme();
  const insets = useSafeAreaInsets();
  return useMemo(
    () => (typeof sheet === 'function' ? sheet(theme, { insets }) : sheet),
    [sheet, theme, insets],
  );
}
