import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import { openPage, untilClosed } from '../browser/pages';
import { subscribeLinks } from '../links/index.web';
import type { IsInAppBrowserAvailable, OpenInAppBrowser } from './types';

export type * from './types';

export const isInAppBrowserAvailable: IsInAppBrowserAvailable = async () => true;

export const openInAppBrowser: OpenInAppBrowser = async (url) => {
  handles.openedLinks.push(url);
  if (!hasPage) return 'closed';
  const page = await openPage(url);
  if (!page) return 'closed';
  let returned = false;
  const unsubscribe = subscribeLinks(() => {
    returned = true;
  });
  await untilClosed(page);
  unsubscribe();
  return returned ? 'returned' : 'closed';
};
