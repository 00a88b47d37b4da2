import { openDialog } from './dialog';

/**
 * Opens a window that keeps its `opener`: when its page leads back to the app, the link is handed over to
 * this window.
 */
const open = (url: string) => window.open(url, '_blank', 'popup,width=420,height=760');

/**
 * Asks the rider to press a button first: after waiting for an answer of the operator, many browsers open a
 * page only on a press.
 */
const openOnPress = (url: string) =>
  new Promise<Window | null>((resolve) => {
    openDialog({
      role: 'dialog',
      title: 'Open the page?',
      message: new URL(url).host,
      buttons: [
        { text: 'Cancel', style: 'cancel', press: () => resolve(null) },
        { text: 'Open', press: () => resolve(open(url)) },
      ],
    });
  });

/**
 * Opens a page that leads back to this window, such as that of a bank. Null when the rider didn't want it.
 */
export const openPage = async (url: string) => open(url) ?? (await openOnPress(url));

export async function untilClosed(page: Window) {
  while (!page.closed) await new Promise((resolve) => setTimeout(resolve, 200));
}
