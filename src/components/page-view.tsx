import { useState } from 'react';
import { View } from 'react-native';
import { FailureState, StyleSheet, useStyles } from '#/design';
import { WebView, type WebViewProps } from '#/platform/web-view';
import { Spinner } from './legacy';

type PageProps = Pick<WebViewProps, 'url' | 'headers' | 'handOver' | 'onDownload'>;

/** A web page to read, such as one of the operator. Its address may come later. */
export function PageView(page: PageProps) {
  const styles = useStyles(sheet);
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading');
  if (state === 'failed') {
    return (
      <View style={[styles.whole, styles.failure]}>
        <FailureState onRetry={() => setState('loading')} />
      </View>
    );
  }
  return (
    <View style={styles.whole}>
      {page.url && (
        <WebView
          {...page}
          // `onLoadEnd` also comes after a failure, which must stay visible.
          onLoadEnd={() => setState((before) => (before === 'loading' ? 'loaded' : before))}
          onError={() => setState('failed')}
          style={styles.whole}
        />
      )}
      {state === 'loading' && <Spinner size={30} style={styles.progress} />}
    </View>
  );
}

const sheet = StyleSheet.create(({ colors }) => ({
  whole: { flex: 1 },
  failure: { justifyContent: 'center', backgroundColor: colors.bg.white },
  progress: { position: 'absolute', top: 24, alignSelf: 'center' },
}));
