import type { ReactElement } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface PageMessage {
  /** What the page posted: a text, or a record as JSON. */
  data: string;
  /** Origin of the page that sent it, such as "https://verify.example". */
  origin: string;
}

/** Give `url` or `html`. */
export interface WebViewProps {
  url?: string;
  html?: string;
  /** A browser can't send them with a page; the page then gets none. */
  headers?: Record<string, string>;
  /** Runs in the page after each load. In a browser only together with `html`. */
  script?: string;
  /**
   * A value for the pages of one origin and no other: it stands in their `window` under its name. In a browser
   * the page gets it as a message {[name]: value}.
   */
  handOver?: { name: string; value: unknown; origin: string };
  onLoadEnd?: () => void;
  onError?: () => void;
  onMessage?: (message: PageMessage) => void;
  /**
   * Asked before the page goes anywhere, whatever the scheme; return false to keep it from going there. A
   * browser doesn't let the app watch foreign pages: those of our own stand-ins post {navigate: "address"}.
   */
  onNavigate?: (url: string) => boolean;
  /** The page has arrived at this address. */
  onAddress?: (url: string) => void;
  onDownload?: (url: string) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}
export type WebView = (props: WebViewProps) => ReactElement | null;
