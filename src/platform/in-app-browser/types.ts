export interface InAppBrowserOptions {
  controlsColor?: string;
  barColor?: string;
}
export type IsInAppBrowserAvailable = () => Promise<boolean>;
/**
 * Shows a web page above the app. Resolves when the page is gone: "returned" when a link of the page led back
 * into the app, "closed" when the rider closed it.
 */
export type OpenInAppBrowser = (url: string, options?: InAppBrowserOptions) => Promise<'returned' | 'closed'>;
