import * as WebBrowser from 'expo-web-browser';
import { AppState, Linking, Platform } from 'react-native';
import type { IsInAppBrowserAvailable, OpenInAppBrowser } from './types';

export type * from './types';

export const isInAppBrowserAvailable: IsInAppBrowserAvailable = async () => {
  if (Platform.OS !== 'android') return true;
  return (await WebBrowser.getCustomTabsSupportingBrowsersAsync()).browserPackages.length > 0;
};

export const openInAppBrowser: OpenInAppBrowser = async (url, { controlsColor, barColor } = {}) => {
  let returned = false;
  const link = Linking.addEventListener('url', () => {
    returned = true;
    // Apple's browser page would stay above the app after one of its links has led back here.
    if (Platform.OS === 'ios') WebBrowser.dismissBrowser().catch(() => {});
  });
  const away = Platform.OS === 'android' ? watchAway() : undefined;
  try {
    await WebBrowser.openBrowserAsync(url, {
      controlsColor,
      toolbarColor: barColor,
      dismissButtonStyle: 'close',
      readerMode: false,
      // On iPhones the page's own bars stay where they are.
      enableBarCollapsing: Platform.OS === 'android',
      showTitle: true,
      enableDefaultShareMenuItem: false,
      showInRecents: true,
    });
    await away?.ended;
    return returned ? 'returned' : 'closed';
  } finally {
    away?.stop();
    link.remove();
  }
};

/**
 * Waits until the rider is back from the page: Android answers as soon as it is shown, so the app's return to
 * the front counts.
 */
function watchAway() {
  let left = false;
  let end = () => {};
  const ended = new Promise<void>((resolve) => {
    end = resolve;
  });
  const subscription = AppState.addEventListener('change', (state) => {
    // The link that brought the rider back arrives a moment after the app.
    if (state === 'active' && left) setTimeout(end, 300);
    left ||= state !== 'active';
  });
  return { ended, stop: () => subscription.remove() };
}
