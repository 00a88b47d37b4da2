import { showAlert } from '../alert/index.web';
import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import { openPage, untilClosed } from '../browser/pages';
import { elsewhere } from './elsewhere';
import { onAndroid } from './navigation-apps';
import type {
  CanOpenLink,
  GetInitialLink,
  ListNavigationApps,
  OpenAppSettings,
  OpenDeviceSettings,
  OpenLink,
  SubscribeLinks,
} from './types';

export type * from './types';

const followers = new Set<(url: string) => void>();
const follow = (url: string) => {
  for (const each of followers) each(url);
};
handles.followLink = follow;

/**
 * Keeps a link that nobody has read yet: the first start from right to left restarts the page before anybody
 * could.
 */
const UNREAD = 'rider:link';

function session() {
  try {
    return window.sessionStorage;
  } catch {
    // The browser blocks this page's storage.
    return null;
  }
}

const initialLink = hasPage ? takeInitialLink() : null;

function takeInitialLink(): string | null {
  window.addEventListener('message', ({ origin, data }) => {
    if (origin === location.origin && typeof data?.riderLink === 'string') follow(data.riderLink);
  });
  const link = (location.pathname + location.search).replace(/^\/+/, '') || session()?.getItem(UNREAD);
  if (!link || link === 'index.html') return null;
  // A restart of the app is no second opening of the link.
  history.replaceState(history.state, '', '/');
  if (handToOpener(link)) return null;
  session()?.setItem(UNREAD, link);
  return link;
}

/**
 * Gives the link to the app's first window, when a page that it had opened in a second one has led back here.
 */
function handToOpener(link: string) {
  try {
    const opener = window.opener as Window | null;
    if (!opener || opener.closed || opener.location.origin !== location.origin) return false;
    opener.postMessage({ riderLink: link }, location.origin);
    window.close();
    return true;
  } catch {
    return false;
  }
}

export const getInitialLink: GetInitialLink = async () => {
  if (hasPage) session()?.removeItem(UNREAD);
  return initialLink;
};

export const subscribeLinks: SubscribeLinks = (report) => {
  followers.add(report);
  return () => followers.delete(report);
};

const onTheWeb = (url: string) =>
  elsewhere(url, {
    directions: (to, on) =>
      `https://www.google.com/maps/dir/?api=1&destination=${encodeURIComponent(to)}&travelmode=${on === 'foot' ? 'walking' : 'driving'}`,
    place: (query) => `https://www.google.com/maps/search/?api=1&query=${encodeURIComponent(query)}`,
    store: `https://play.google.com/store/apps/details${url.slice(url.indexOf('?'))}`,
  }) ?? url;

export const canOpenLink: CanOpenLink = async (url) => /^(https?|tel|mailto|sms):/i.test(onTheWeb(url));

/** Tells the app when the opened page is gone: no browser says by itself, as a phone does, that the rider is back. */
async function openAndReturn(url: string) {
  const page = await openPage(url);
  if (!page) return;
  untilClosed(page).then(() => document.dispatchEvent(new Event('visibilitychange')));
}

export const openLink: OpenLink = async (url, { leadsBack = false } = {}) => {
  handles.openedLinks.push(url);
  if (!hasPage) return;
  const address = onTheWeb(url);
  if (!(await canOpenLink(address))) throw new Error('Nothing in a browser opens this address');
  if (!/^https?:/i.test(address)) {
    location.assign(address);
    return;
  }
  if (leadsBack) return openAndReturn(address);
  const page = window.open(address, '_blank');
  if (!page) throw new Error('The browser kept the page from opening');
  page.opener = null;
};

/** Browsers offer the same apps as Android; `elsewhere` turns their addresses into web pages. */
export const listNavigationApps: ListNavigationApps = () => onAndroid;

const settingsHint = async () => {
  showAlert({
    title: 'Browser settings',
    message: 'A phone opens its settings here. In a browser, use the button beside the address.',
  });
};
export const openAppSettings: OpenAppSettings = settingsHint;
export const openDeviceSettings: OpenDeviceSettings = settingsHint;
