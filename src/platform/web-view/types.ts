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
  /** Headers for the page's request. A browser can't send any with a page. */
  headers?: Record<string, string>;
  /** JavaScript that runs in the page after each load. In a browser only together with `html`. */
  script?: string;
  /**
   * A value for the pages of one origin and no other: it stands in their `window` under its name. In a
   * browser the page gets it as a message {[name]: value}.
   */
  handOver?: { name: string; value: unknown; origin: string };
  onLoadEnd?: () => void;
  onError?: () => void;
  onMessage?: (message: PageMessage) => void;
  /**
   * Asked before the page goes anywhere, whatever the scheme; return false to keep it from going there. A
   * browser doesn't let the app watch foreign pages: only those of the local operator and the stand-ins say
   * where they go, by posting {navigate: "address"}.
   */
  onNavigate?: (url: string) => boolean;
  /** Called when the page has arrived at an address. */
  onAddress?: (url: string) => void;
  onDownload?: (url: string) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}
export type WebView = (props: WebViewProps) => ReactElement | null;

/** Deletes cookies and whatever else pages have stored in the app, for all riders. Browsers keep that to themselves. */
export type ForgetPages = () => Promise<void>;
