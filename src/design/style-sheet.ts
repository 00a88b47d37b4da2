import { useContext, useMemo } from 'react';
import {
  type ImageStyle,
  StyleSheet as NativeStyleSheet,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { type EdgeInsets, SafeAreaInsetsContext } from 'react-native-safe-area-context';
import type { DesignTheme } from './theme';
import { useTheme } from './theme-provider';

/**
 * Browsers know "box-none" and "box-only" only as a view's own property, `pointerEvents="box-none"`: among these
 * styles, such a view would take the touches of all that lies below.
 */
interface Touches {
  pointerEvents?: 'auto' | 'none';
}
type Style = (ViewStyle | TextStyle | ImageStyle) & Touches;
// biome-ignore lint/suspicious/noExplicitAny: each entry names its own arguments
type Entries = Record<string, Style | ((...args: any[]) => Style)>;

interface Runtime {
  insets: EdgeInsets;
}
type Build<Styles> = (theme: DesignTheme, runtime: Runtime) => Styles;

/**
 * Makes a style sheet. Styles that depend on the theme and the phone's edges are built by a function and read
 * with `useStyles`. An entry may itself be a function of what the view knows.
 */
function create<Styles extends Entries>(build: Build<Styles>): Build<Styles>;
function create<Styles extends Entries>(styles: Styles): Styles;
function create<Styles extends Entries>(sheet: Styles | Build<Styles>) {
  return sheet;
}

const { absoluteFill, hairlineWidth, flatten } = NativeStyleSheet;

export const StyleSheet = { create, absoluteFillObject: flatten(absoluteFill), hairlineWidth, flatten };

const NO_INSETS: EdgeInsets = { top: 0, bottom: 0, left: 0, right: 0 };

/** The styles of a sheet in the present theme. */
export function useStyles<Styles extends Entries>(sheet: Styles | Build<Styles>): Styles {
  const theme = useTheme();
  const insets = useContext(SafeAreaInsetsContext) ?? NO_INSETS;
  return useMemo(
    () => (typeof sheet === 'function' ? sheet(theme, { insets }) : sheet),
    [sheet, theme, insets],
  );
}
