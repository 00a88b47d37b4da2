import { openDialog } from './dialog';

/** The page keeps its way back: the links room of a second app in that window uses it. */
const open = (url: string) => window.open(url, '_blank', 'popup,width=420,height=760');

/** After waiting for an answer of the operator, many browsers open a page only on a press. */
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

/** A page that leads back to this window, such as that of a bank. Null when the rider didn't want it. */
export const openPage = async (url: string) => open(url) ?? (await openOnPress(url));

export async function untilClosed(page: Window) {
  while (!page.closed) await new Promise((resolve) => setTimeout(resolve, 200));
}
