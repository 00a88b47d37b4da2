import { useEffect } from 'react';
import { analytics } from '#/foundation/analytics';
import { ConsentService } from '#/foundation/analytics/consent';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { BrazeService } from '#/foundation/analytics/messaging';
import { now } from '#/foundation/dates/clock';
import { notes } from '#/foundation/notes';
import { useAppSelector } from '#/foundation/store';
import { subscribeAppState } from '#/platform/app-state';
import { getInitialLink } from '#/platform/links';

const INSTALLED = 'analytics.appInstalled';
const LAST_SEEN = 'analytics.lastSeenActiveAt';
export const SESSION_GAP_MS = 30 * 60 * 1000;

export const isNewSession = (lastSeen: number | null, time: number) =>
  lastSeen === null || time - lastSeen >= SESSION_GAP_MS;

export function resolveEntrySource(pushUrl?: string | null, link?: string | null) {
  if (pushUrl) return 'push';
  return link ? 'deeplink' : 'organic';
}

const noteSeen = () => notes.write(LAST_SEEN, String(now()));
const reportOpen = (entrySource: ReturnType<typeof resolveEntrySource>) =>
  analytics.track(AnalyticsEvent.AppOpened, { entrySource });

async function reportInstall() {
  if ((await notes.read(INSTALLED)) !== null) return;
  analytics.track(AnalyticsEvent.AppInstalled);
  await notes.write(INSTALLED, '1');
}

async function reportColdOpen() {
  const opened = Promise.all([BrazeService.openingPush(), getInitialLink()]);
  const [pushUrl, link] = await opened.catch(() => [null, null]);
  reportOpen(resolveEntrySource(pushUrl, link));
  await noteSeen();
}

async function reportReturn() {
  const lastSeen = await notes.read(LAST_SEEN);
  if (isNewSession(lastSeen === null ? null : Number(lastSeen), now())) reportOpen('organic');
}

let isColdOpenReported = false;

/** Reports the installation, each start, and each return after half an hour. */
export function useAppOpenTracking() {
  const isLoaded = useAppSelector(({ auth }) => auth.appLoaded);
  const isDecided = useAppSelector(({ auth }) => auth.analyticsConsentResolved);
  const isReady = isLoaded && (isDecided || !ConsentService.isEnabled());

  useEffect(() => {
    if (!isReady) return;
    if (!isColdOpenReported) {
      isColdOpenReported = true;
      reportInstall();
      reportColdOpen();
    }
    return subscribeAppState((state) => {
      if (state === 'active') reportReturn().then(noteSeen);
      if (state === 'background') noteSeen();
    });
  }, [isReady]);
}
