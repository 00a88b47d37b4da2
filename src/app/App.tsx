import { useEffect } from 'react';
import { LogBox, StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { PersistGate } from 'redux-persist/integration/react';
import { unsubscribeOneSignalListeners } from '#/backend/push/listeners';
import { initCrashReporting } from '#/foundation/crash-reports';
import { applyDateLocale, getDateLocaleCode, setCalendarLocale } from '#/foundation/dates/locale';
import { Env } from '#/foundation/device/env';
import { checkLanguageRestart } from '#/foundation/texts/layout-direction';
import { currentAppState, hideNativeSplash, subscribeAppState } from '#/platform/app-state';
import { LayoutDirection } from '#/platform/locales';
import { subscribeNetworkState } from '#/platform/network-state';
import { ErrorBoundary } from './error-boundary';
import { createAppStateHandler, updateNetInfo } from './lifecycle';
import { createStore } from './store';
import { ThemedApp } from './themed-app';

const SPLASH_HIDE_DELAY = 100;

initCrashReporting();
if (Env.E2E_TEST_RUN) LogBox.ignoreAllLogs();
const { store, restore } = createStore();
const persistor = restore();

export function App() {
  useEffect(() => {
    const stopNetwork = subscribeNetworkState(updateNetInfo);
    const splash = setTimeout(hideNativeSplash, SPLASH_HIDE_DELAY);
    checkLanguageRestart().catch((error) => console.warn('The language could not be checked', error));
    const stopAppState = subscribeAppState(createAppStateHandler(currentAppState()));
    const locale = getDateLocaleCode();
    applyDateLocale(locale);
    setCalendarLocale(locale);
    return () => {
      stopNetwork();
      unsubscribeOneSignalListeners();
      stopAppState();
      clearTimeout(splash);
    };
  }, []);

  return (
    <Provider store={store}>
      <PersistGate persistor={persistor}>
        <SafeAreaProvider>
          <ErrorBoundary>
            <GestureHandlerRootView style={styles.whole}>
              <LayoutDirection>
                <ThemedApp />
              </LayoutDirection>
            </GestureHandlerRootView>
          </ErrorBoundary>
        </SafeAreaProvider>
      </PersistGate>
    </Provider>
  );
}

const styles = StyleSheet.create({ whole: { flex: 1 } });
