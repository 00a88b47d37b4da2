import { BottomSheetModalProvider } from '@gorhom/bottom-sheet';
import { useMemo } from 'react';
import { ThemeProvider, ToastProvider, TranslationsProvider } from '#/design';
import { selectWhiteLabelColorSchemeMap } from '#/design/theming/operator-scheme';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/translations';
import { BottomSheetStack } from '#/map/sheets/stack';
import { AppNavigator } from './app-navigator';

/** The screens in the operator's colours. What every screen may call on wraps them here. */
export function ThemedApp() {
  const colorSchemeMap = useAppSelector(selectWhiteLabelColorSchemeMap);
  const options = useMemo(() => ({ colorSchemeMap }), [colorSchemeMap]);
  const texts = {
    errorText: strings('Map.error'),
    readMore: strings('Button.showMore'),
    readLess: strings('Button.showLess'),
    toastError: strings('Alert.error'),
    toastDismiss: strings('Toast.dismiss'),
  };
  return (
    <BottomSheetStack>
      <ThemeProvider options={options}>
        <TranslationsProvider translations={texts}>
          <ToastProvider>
            <BottomSheetModalProvider>
              <AppNavigator />
            </BottomSheetModalProvider>
          </ToastProvider>
        </TranslationsProvider>
      </ThemeProvider>
    </BottomSheetStack>
  );
}
