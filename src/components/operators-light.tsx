import type { PropsWithChildren } from 'react';
import { selectThemeDarkMode } from '#/backend/auth/selectors';
import { ThemeProvider, useThemeOptions } from '#/design';
import { useAppSelector } from '#/foundation/store';
import { NightContext, useTheme } from './themed';

interface Props {
  /** On the map and in the legacy kit, which operators can make dark; the other older kit is so only under a dark header. */
  legacy?: boolean;
}

/** For parts of the design system on a ground that is in the operator's light or dark, not in the phone's. */
export function OperatorsLight({ legacy = false, children }: PropsWithChildren<Props>) {
  const { mode } = useTheme();
  const isDark = useAppSelector(selectThemeDarkMode);
  const colorScheme = legacy ? (isDark ? 'dark' : 'light') : mode;
  return (
    <ThemeProvider colorScheme={colorScheme} options={useThemeOptions()}>
      {children}
    </ThemeProvider>
  );
}

interface PageProps {
  /** `header`: the page stands under a header of the legacy kit; `map`: it is the map with all that lies over it. */
  under?: 'header' | 'map';
}

/**
 * A page that has pieces in the operator's light is in that light as a whole. Any other follows the phone, and so do
 * the sheets over a light map.
 */
export function PageLight({ under, children }: PropsWithChildren<PageProps>) {
  const isDark = useAppSelector(selectThemeDarkMode);
  const light = under === 'header' ? 'light' : undefined;
  return (
    <ThemeProvider colorScheme={under && isDark ? 'dark' : light} options={useThemeOptions()}>
      <NightContext value={under === 'header' && isDark}>{children}</NightContext>
    </ThemeProvider>
  );
}
