import { useEffect } from 'react';
import { analytics } from '#/foundation/analytics';
import { ConsentService } from '#/foundation/analytics/consent';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { BrazeService } from '#/foundation/analytics/messaging';
import { now } from '#/foundation/dates/clock';
import { useAppSelector } from '#/foundation/store';
import { subscribeAppState } from '#/platform/app-state';
import { getInitialLink } from '#/platform/links';
import { storage } from '#/platform/storage';

const INSTALLED = 'analytics.appInstalled';
const LAST_SEEN = 'analytics.lastSeenActiveAt';
export const SESSION_GAP_MS = 30 * 60 * 1000;

export const isNewSession = (lastSeen: number | null, time: number) =>
  lastSeen === null || time - lastSeen >= SESSION_GAP_MS;

export function resolveEntrySource(pushUrl?: string | null, link?: string | null) {
  if (pushUrl) return 'push';
  return link ? 'deeplink' : 'organic';
}

// Failures are ignored: counting opens must never disturb the rider.
const ignore = () => {};
const noteSeen = () => storage.setItem(LAST_SEEN, String(now())).catch(ignore);
const reportOpen = (entrySource: ReturnType<typeof resolveEntrySource>) =>
  analytics.track(AnalyticsEvent.AppOpened, { entrySource });

async function reportInstall() {
  if ((await storage.getItem(INSTALLED)) !== null) return;
  analytics.track(AnalyticsEvent.AppInstalled);
  await storage.setItem(INSTALLED, '1');
}

async function reportColdOpen() {
  const opened = Promise.all([BrazeService.openingPush(), getInitialLink()]);
  const [pushUrl, link] = await opened.catch(() => [null, null]);
  reportOpen(resolveEntrySource(pushUrl, link));
  await noteSeen();
}

async function reportReturn() {
  const lastSeen = await storage.getItem(LAST_SEEN);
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
      reportInstall().catch(ignore);
      reportColdOpen().catch(ignore);
    }
    return subscribeAppState((state) => {
      if (state === 'active') reportReturn().catch(ignore).then(noteSeen);
      if (state === 'background') noteSeen();
    });
  }, [isReady]);
}
