import { Linking, Platform } from 'react-native';
import { WebView as NativeWebView } from 'react-native-webview';
import { injectedScript } from './injected-script';
import type { WebView as WebViewComponent, WebViewProps } from './types';

export type * from './types';

/** Files that Android's page view can't show: it would do nothing at all. */
const isFile = (url: string) => /\.(pdf|docx?|xlsx?|csv|zip|ics|pkpass)$/i.test(url.replace(/[?#].*$/, ''));

export const WebView: WebViewComponent = (props) => {
  const { url, html, headers, onLoadEnd, onError, onMessage, onAddress, onDownload, style, testID } = props;
  return (
    <NativeWebView
      source={html === undefined ? { uri: url ?? '', headers } : { html }}
      // All origins are permitted here, so that every address comes to `mayLoad` and not to the system.
      originWhitelist={['*']}
      // Apple's view also asks about the frames inside a page; those may always load.
      onShouldStartLoadWithRequest={(request) =>
        (Platform.OS === 'ios' && !request.isTopFrame) || mayLoad(request.url, props)
      }
      injectedJavaScript={injectedScript(props)}
      onLoadEnd={onLoadEnd}
      onError={onError}
      onMessage={({ nativeEvent }) =>
        onMessage?.({ data: nativeEvent.data, origin: originOf(nativeEvent.url) })
      }
      onNavigationStateChange={(state) => onAddress?.(state.url)}
      onFileDownload={({ nativeEvent }) => onDownload?.(nativeEvent.downloadUrl)}
      setSupportMultipleWindows={false}
      androidLayerType="software"
      style={style}
      testID={testID}
    />
  );
};

function mayLoad(url: string, { onNavigate, onDownload }: WebViewProps): boolean {
  if (onNavigate && !onNavigate(url)) return false;
  if (Platform.OS === 'android' && onDownload && isFile(url)) {
    onDownload(url);
    return false;
  }
  if (/^(https?|about|data|blob):/i.test(url)) return true;
  // Addresses such as "tel:" and "mailto:" go to other apps.
  Linking.openURL(url).catch(() => {});
  return false;
}

function originOf(url: string) {
  try {
    return new URL(url).origin;
  } catch {
    return '';
  }
}
