import type { ReactElement } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface PageMessage {
  data: string;
  /** Origin of the page that sent it, such as "https://verify.example". */
  origin: string;
}

export interface WebViewProps {
  url: string;
  /** A browser can't send them with a page; the page then gets none. */
  headers?: Record<string, string>;
  onLoadEnd?: () => void;
  onError?: () => void;
  onMessage?: (message: PageMessage) => void;
  /** Return false to keep the page from going there. */
  onNavigate?: (url: string) => boolean;
  onDownload?: (url: string) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}
export type WebView = (props: WebViewProps) => ReactElement | null;
