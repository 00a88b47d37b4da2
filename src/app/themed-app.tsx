import { BottomSheetModalProvider } from '@gorhom/bottom-sheet';
import { useMemo } from 'react';
import { ThemeProvider, ToastProvider, TranslationsProvider } from '#/design';
import { selectWhiteLabelColorSchemeMap } from '#/design/theming/operator-scheme';
import { useAppSelector } from '#/foundation/store';
import { strings, useTextsVersion } from '#/foundation/texts/translations';
import { AppNavigator } from './app-navigator';
import { BottomSheetStack } from './sheets';

const kitTexts = () => ({
  errorText: strings('Map.error'),
  loadFailed: strings('membershipCard.uploadErrorScreen.description'),
  photos: strings('PointsOfInterest.photos'),
  photoFailed: strings('image.loadingFailed'),
  tryAgain: strings('TermsAcceptance.tryAgain'),
  emptyList: strings('RidePasses.emptyListTitle'),
  loading: strings('Button.loading'),
  readMore: strings('Button.showMore'),
  readLess: strings('Button.showLess'),
  toastError: strings('Alert.error'),
  toastDismiss: strings('Toast.dismiss'),
});

/** The screens in the operator's colours, with everything around them that any screen may use. */
export function ThemedApp() {
  const colorSchemeMap = useAppSelector(selectWhiteLabelColorSchemeMap);
  const options = useMemo(() => ({ colorSchemeMap }), [colorSchemeMap]);
  // The operator's texts arrive while the app runs.
  const version = useTextsVersion();
  const texts = useMemo(kitTexts, [version]);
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
