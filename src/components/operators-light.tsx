import type { PropsWithChildren } from 'react';
import { ThemeProvider, useThemeOptions } from '#/design';
import { useAppSelector } from '#/foundation/store';

/** For parts of the design system on a screen that is in the operator's light or dark, not in the phone's. */
export function OperatorsLight({ children }: PropsWithChildren) {
  const colorScheme = useAppSelector(({ theming }) => theming.mode);
  return (
    <ThemeProvider colorScheme={colorScheme} options={useThemeOptions()}>
      {children}
    </ThemeProvider>
  );
}
