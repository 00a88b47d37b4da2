import { captureException } from '#/foundation/crash-reports';
import { isInAppBrowserAvailable, openInAppBrowser as openPage } from '#/platform/in-app-browser';
import { openLink } from '#/platform/links';

/** How a visit to a page of a provider or the operator ended. */
export const InAppBrowserOutcome = {
  /** There was no address, or nothing could open it. */
  Failed: 'failed',
  Closed: 'closed',
  ReturnedToApp: 'returnedToApp',
  /** The phone's own browser shows it; nobody knows for how long. */
  OpenedExternally: 'openedExternally',
} as const;
export type InAppBrowserOutcome = (typeof InAppBrowserOutcome)[keyof typeof InAppBrowserOutcome];

/** Resolves when the page is gone. Never rejects. */
export async function openInAppBrowser(url?: string | null): Promise<InAppBrowserOutcome> {
  if (!url) return InAppBrowserOutcome.Failed;
  const address = /^https?:\/\//i.test(url) ? url : `https://${url}`;
  try {
    if (await isInAppBrowserAvailable()) {
      const end = await openPage(address);
      return end === 'returned' ? InAppBrowserOutcome.ReturnedToApp : InAppBrowserOutcome.Closed;
    }
    await openLink(address);
    return InAppBrowserOutcome.OpenedExternally;
  } catch (error) {
    captureException(error, 'openInAppBrowser: failed to open url', {
      title: 'InAppBrowserError',
      fingerprint: ['in-app-browser'],
    });
    return InAppBrowserOutcome.Failed;
  }
}
