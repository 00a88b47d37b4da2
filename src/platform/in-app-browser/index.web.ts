import { openDialog } from '../browser/dialog';
import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import { subscribeLinks } from '../links/index.web';
import type { IsInAppBrowserAvailable, OpenInAppBrowser } from './types';

export type * from './types';

export const isInAppBrowserAvailable: IsInAppBrowserAvailable = async () => true;

export const openInAppBrowser: OpenInAppBrowser = async (url) => {
  handles.openedLinks.push(url);
  if (!hasPage) return 'closed';
  const page = open(url) ?? (await openOnPress(url));
  if (!page) return 'closed';
  let returned = false;
  const unsubscribe = subscribeLinks(() => {
    returned = true;
  });
  while (!page.closed) await new Promise((resolve) => setTimeout(resolve, 200));
  unsubscribe();
  return returned ? 'returned' : 'closed';
};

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
