import { createElement, useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { ForgetPages, WebView as WebViewComponent } from './types';

export type * from './types';

/**
 * What a page may do in its frame: everything that banks and providers need, but not take the place of the
 * app.
 */
const PERMITTED =
  'allow-scripts allow-same-origin allow-forms allow-popups allow-popups-to-escape-sandbox allow-modals allow-downloads';

/** Whether the address is that of a page. A script in its place would run as part of whatever the frame shows. */
const isPage = (address: string) =>
  URL.canParse(address, location.href) && /^https?:$/.test(new URL(address, location.href).protocol);

export const WebView: WebViewComponent = (props) => {
  const frame = useRef<HTMLIFrameElement | null>(null);
  const latest = useRef(props);
  latest.current = props;

  // Browsers don't report a page that can't be loaded; being offline is all that they tell.
  useEffect(() => {
    if (navigator.onLine === false) latest.current.onError?.();
  }, []);

  useEffect(() => {
    const receive = ({ source, data, origin }: MessageEvent) => {
      if (!frame.current || source !== frame.current.contentWindow) return;
      const { onNavigate, onAddress, onMessage } = latest.current;
      if (typeof data?.navigate === 'string') {
        if (onNavigate?.(data.navigate) === false || !isPage(data.navigate)) return;
        onAddress?.(data.navigate);
        // A frame that began with markup of its own would go on showing that in place of any address.
        frame.current?.removeAttribute('srcdoc');
        if (frame.current) frame.current.src = data.navigate;
      } else {
        onMessage?.({ data: typeof data === 'string' ? data : JSON.stringify(data), origin });
      }
    };
    window.addEventListener?.('message', receive);
    return () => window.removeEventListener?.('message', receive);
  }, []);

  const loaded = () => {
    const { handOver, onLoadEnd } = latest.current;
    if (handOver) {
      frame.current?.contentWindow?.postMessage({ [handOver.name]: handOver.value }, handOver.origin);
    }
    onLoadEnd?.();
  };

  const { url, html, script, style, testID } = props;
  return (
    <View style={[{ flex: 1 }, style]} testID={testID}>
      {createElement('iframe', {
        ref: frame,
        title: 'Page',
        ...(html === undefined
          ? { src: url }
          : { srcDoc: script ? `${html}<script>${script}</script>` : html }),
        onLoad: loaded,
        sandbox: PERMITTED,
        allow: 'camera; clipboard-write; geolocation; payment',
        style: { flex: 1, width: '100%', height: '100%', border: 0, background: '#fff' },
      })}
    </View>
  );
};

export const forgetPages: ForgetPages = async () => {};
