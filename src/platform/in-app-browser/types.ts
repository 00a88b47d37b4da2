export interface InAppBrowserOptions {
  controlsColor?: string;
  barColor?: string;
}
export type IsInAppBrowserAvailable = () => Promise<boolean>;
/** Resolves when the rider closes the page. */
export type OpenInAppBrowser = (url: string, options?: InAppBrowserOptions) => Promise<void>;
