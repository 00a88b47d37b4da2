import { createContext, type PropsWithChildren, useContext, useEffect, useMemo } from 'react';
import { setAppearance, useAppearance } from '#/platform/appearance';
import { replaceUnreadableColors, reportUnreadableColor } from './operator-colors';
import { createTheme, type DesignTheme } from './theme';
import type { ColorScheme, ColorSchemeMap } from './tokens/theme-colors';

export interface ThemeOptions {
  colorSchemeMap?: ColorSchemeMap;
  /** The font of all texts; without one they are in the phone's own. */
  font?: string;
}

export interface ThemeContextValue {
  theme: DesignTheme;
  colorScheme: ColorScheme;
  setColorScheme(scheme: ColorScheme): void;
  options: ThemeOptions;
}

const NO_OPTIONS: ThemeOptions = {};

/** The theme above any provider is the default light one, as for the notice of a crash. */
export const ThemeContext = createContext<ThemeContextValue>({
  theme: createTheme({}),
  colorScheme: 'light',
  setColorScheme: setAppearance,
  options: NO_OPTIONS,
});

interface Props {
  /** Light or dark; without it the theme follows the phone. */
  colorScheme?: ColorScheme;
  /** The operator's colours and font. A new record builds a new theme: keep it while nothing changes. */
  options?: ThemeOptions;
}

export function ThemeProvider({ children, colorScheme, options = NO_OPTIONS }: PropsWithChildren<Props>) {
  const appearance = useAppearance();
  const scheme = colorScheme ?? appearance ?? 'light';
  const { colorSchemeMap, unreadable } = useMemo(
    () => replaceUnreadableColors(options.colorSchemeMap),
    [options],
  );
  useEffect(() => unreadable.forEach(reportUnreadableColor), [unreadable]);
  const value = useMemo(
    () => ({
      theme: createTheme({ colorScheme: scheme, colorSchemeMap, font: options.font }),
      colorScheme: scheme,
      setColorScheme: setAppearance,
      options,
    }),
    [scheme, colorSchemeMap, options],
  );
  return <ThemeContext value={value}>{children}</ThemeContext>;
}

export const useTheme = () => useContext(ThemeContext).theme;
export const useColorScheme = () => useContext(ThemeContext).colorScheme;
export const useThemeOptions = () => useContext(ThemeContext).options;
