import type { PropsWithChildren } from 'react';
import { selectThemeDarkMode } from '#/backend/auth/selectors';
import { ThemeProvider, useThemeOptions } from '#/design';
import { useAppSelector } from '#/foundation/store';
import { NightContext, useTheme } from './themed';

interface Props {
  /**
   * Whether the ground is the map's or the legacy kit's, which operators can make dark. That of the other
   * older kit is dark only under a dark header.
   */
  legacy?: boolean;
}

/**
 * Stands around parts of the design system on a ground that is light or dark by the operator's choice, not by
 * the phone's.
 */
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
  /**
   * What the page belongs to. `header`: it stands under a header of the legacy kit; `map`: it is the map with
   * all that lies over it.
   */
  under?: 'header' | 'map';
}

/**
 * Sets light or dark for a whole page. At a dark operator all pages are dark, so that none flashes up between the
 * others. At a light one, a page with parts in the operator's light is light, and any other follows the phone, as the
 * sheets over the map do.
 */
export function PageLight({ under, children }: PropsWithChildren<PageProps>) {
  const isDark = useAppSelector(selectThemeDarkMode);
  const light = under === 'header' ? 'light' : undefined;
  return (
    <ThemeProvider colorScheme={isDark ? 'dark' : light} options={useThemeOptions()}>
      <NightContext value={isDark && under !== 'map'}>{children}</NightContext>
    </ThemeProvider>
  );
}
