import { useMemo } from 'react';
import { ThemeProvider } from '#/design';
import { selectWhiteLabelColorSchemeMap } from '#/design/theming/operator-scheme';
import { useAppSelector } from '#/foundation/store';
import { AppNavigator } from './app-navigator';

/** The screens in the operator's colours. What every screen may call on, such as toasts, wraps them here. */
export function ThemedApp() {
  const colorSchemeMap = useAppSelector(selectWhiteLabelColorSchemeMap);
  const options = useMemo(() => ({ colorSchemeMap }), [colorSchemeMap]);
  return (
    <ThemeProvider options={options}>
      <AppNavigator />
    </ThemeProvider>
  );
}
