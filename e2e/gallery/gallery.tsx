/// <reference types="expo/types/metro-require" />
import {
  type ComponentType,
  createContext,
  type PropsWithChildren,
  useContext,
  useEffect,
  useMemo,
  useState,
} from 'react';
import { Text as Caption, ScrollView, StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { type ColorScheme, ThemeContext, ThemeProvider, TranslationsProvider, useTheme } from '#/design';
import { connectStore } from '#/foundation/store';
import { getTextAlign } from '#/foundation/texts/layout-direction';
import { LayoutDirection } from '#/platform/locales';
import { findFaint } from './contrast';

/** Prices ask it how the operator writes currencies. */
connectStore({ getState: () => ({ auth: { settings: {} } }) } as never);

/** Each file in `pages` shows one family. */
const pages = require.context('./pages', false, /\.tsx$/);

const texts = {
  errorText: 'Error',
  loadFailed: 'We ran into an issue. Please try again or come back later.',
  photos: 'Photos',
  photoFailed: "Couldn't load the image",
  tryAgain: 'Try again',
  emptyList: 'This list is empty',
  loading: 'Loading',
  readMore: 'Show more',
  readLess: 'Show less',
  toastError: 'Error',
  toastDismiss: 'Dismiss',
};

/** An operator with a strong colour, so that nothing can pass that only works in black. */
const colors = {
  primary: '#0A7C66',
  secondary: '#FFB800',
  success: '#1FC16B',
  error: '#FB3748',
  button: '#0A7C66',
};
const night = { ...colors, primary: '#3EE0B8', button: '#3EE0B8' };

/** The colour that the operator wishes for everything, where a journey names one. */
export const Wish = createContext<string | undefined>(undefined);

function paint(wish?: string) {
  if (!wish) return { colorSchemeMap: { light: colors, dark: night } };
  const wished = { primary: wish, secondary: wish, success: wish, error: wish, button: wish };
  return { colorSchemeMap: { light: wished, dark: wished } };
}

declare global {
  interface Window {
    findFaint: typeof findFaint;
  }
}
window.findFaint = findFaint;

const LARGE = 1.6;
/** How much larger than usual the rider has set the texts. */
export const TextScale = createContext(1);

/**
 * The gallery: `/gallery/buttons` by day, by night and with a phone set to large text. A "turn" event names
 * another page, "paint" a colour.
 */
export function Gallery() {
  const [name, setName] = useState(location.pathname.split('/')[2]);
  const [wish, setWish] = useState<string>();
  useEffect(() => {
    const turn = (event: Event) => setName((event as CustomEvent<string>).detail);
    const repaint = (event: Event) => setWish((event as CustomEvent<string>).detail);
    addEventListener('turn', turn);
    addEventListener('paint', repaint);
    return () => {
      removeEventListener('turn', turn);
      removeEventListener('paint', repaint);
    };
  }, []);
  const Page: ComponentType = pages(`./${name}.tsx`).default;
  return (
    <SafeAreaProvider>
      <GestureHandlerRootView style={{ flex: 1 }}>
        <LayoutDirection>
          <TranslationsProvider translations={texts}>
            <Wish value={wish}>
              <ScrollView>
                <View key={name} testID={`gallery-${name}`}>
                  <Scheme scheme="light">
                    <Page />
                  </Scheme>
                  <Scheme scheme="dark">
                    <Page />
                  </Scheme>
                  <Scheme scheme="light">
                    <LargeText>
                      <Page />
                    </LargeText>
                  </Scheme>
                </View>
              </ScrollView>
            </Wish>
          </TranslationsProvider>
        </LayoutDirection>
      </GestureHandlerRootView>
    </SafeAreaProvider>
  );
}

function Scheme({ scheme, children }: PropsWithChildren<{ scheme: ColorScheme }>) {
  const wish = useContext(Wish);
  const options = useMemo(() => paint(wish), [wish]);
  return (
    <ThemeProvider colorScheme={scheme} options={options}>
      <Ground>{children}</Ground>
    </ThemeProvider>
  );
}

function Ground({ children }: PropsWithChildren) {
  const { colors } = useTheme();
  return <View style={{ backgroundColor: colors.bg.white, padding: 16, gap: 16 }}>{children}</View>;
}

/** Shows its content in large text. Browsers have no such setting, so the type scale of the theme grows instead. */
function LargeText({ children }: PropsWithChildren) {
  const value = useContext(ThemeContext);
  const larger = useMemo(() => {
    const typography = structuredClone(value.theme.typography);
    for (const entry of Object.values(typography).flatMap((group) => Object.values(group))) {
      entry.fontSize *= LARGE;
      entry.lineHeight *= LARGE;
    }
    return { ...value, theme: { ...value.theme, typography } };
  }, [value]);
  return (
    <TextScale value={LARGE}>
      <ThemeContext value={larger}>{children}</ThemeContext>
    </TextScale>
  );
}

interface SampleProps {
  name: string;
  /** The samples stand below each other, as wide as the page, rather than in a row. */
  stacked?: boolean;
}

/** Some states of a component, with what they are. */
export function Sample({ name, stacked, children }: PropsWithChildren<SampleProps>) {
  return (
    <View style={{ gap: 6 }}>
      <Caption testID="caption" style={styles.caption}>
        {name}
      </Caption>
      <View style={[{ gap: 12 }, !stacked && styles.row]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  caption: { fontSize: 10, color: '#99A0AE', textAlign: getTextAlign() },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
});
