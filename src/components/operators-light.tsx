import type { PropsWithChildren } from 'react';
import { ThemeProvider, useThemeOptions } from '#/design';
import { useAppSelector } from '#/foundation/store';

interface Props {
  /** On the map and in the legacy kit, which operators can make dark; the other older kit never is. */
  legacy?: boolean;
}

/** For parts of the design system on a ground that is in the operator's light or dark, not in the phone's. */
export function OperatorsLight({ legacy = false, children }: PropsWithChildren<Props>) {
  const colorScheme = useAppSelector(({ auth, theming }) => {
    if (!legacy) return theming.mode;
    return auth.settings.theme.darkMode ? 'dark' : 'light';
  });
  return (
    <ThemeProvider colorScheme={colorScheme} options={useThemeOptions()}>
      {children}
    </ThemeProvider>
  );
}
