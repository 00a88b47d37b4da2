import { requireNativeModule } from 'expo';
import { useRef } from 'react';
import { Linking, Platform } from 'react-native';
import { WebView as NativeWebView } from 'react-native-webview';
import { injectedScript } from './injected-script';
import type { ForgetPages, WebView as WebViewComponent, WebViewProps } from './types';

export type * from './types';

/** Files that Android's page view can't show: it would do nothing at all. */
const isFile = (url: string) => /\.(pdf|docx?|xlsx?|csv|zip|ics|pkpass)$/i.test(url.replace(/[?#].*$/, ''));

export const WebView: WebViewComponent = (props) => {
  const { url, html, headers, onLoadEnd, onError, onMessage, onAddress, onDownload, style, testID } = props;
  const view = useRef<NativeWebView>(null);
  return (
    <NativeWebView
      ref={view}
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
      // The app has no second window, so the page goes where it would have led.
      onOpenWindow={({ nativeEvent: { targetUrl } }) => {
        if (!/^https?:/i.test(targetUrl)) mayLoad(targetUrl, props);
        else view.current?.injectJavaScript(`location.href = ${JSON.stringify(targetUrl)};true;`);
      }}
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

/** The bridge to the phone's store of pages is our own, in modules/web-pages. */
export const forgetPages: ForgetPages = () =>
  requireNativeModule<{ forget: ForgetPages }>('WebPages').forget();
