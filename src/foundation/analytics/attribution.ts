import { attribution } from '#/platform/analytics';
import { Env } from '../device/env';

let isInitialized = false;
/** Whether the service is stopped: unknown at first, for it may still be so from an earlier run. */
let isStopped: boolean | null = null;
let installationId: string | null = null;
const ignore = () => {};

/** Attribution of installs. It is started once, and may then be stopped and resumed. */
export const AppsFlyerService = {
  isConfigured: () => Boolean(Env.APPS_FLYER_DEV_KEY && Env.IOS_APP_ID),

  /** Links that come with an installation, or from an advertisement, go to `openLink`. */
  initialize(openLink: (link: string) => void) {
    if (isInitialized) return;
    isInitialized = true;
    attribution.onDeepLink(({ deepLinkStatus, data }) => {
      const link = data?.deep_link_value;
      if (deepLinkStatus !== 'NOT_FOUND' && typeof link === 'string' && link) openLink(link);
    });
    attribution.start({ devKey: Env.APPS_FLYER_DEV_KEY as string, appId: Env.IOS_APP_ID }).catch(ignore);
  },

  setStopped(stopped: boolean) {
    if (!isInitialized || stopped === isStopped) return;
    isStopped = stopped;
    attribution.setStopped(stopped);
  },

  /** Reports an event, or drops it while the service doesn't run. */
  logEvent(name: string, values: Record<string, unknown> = {}) {
    if (isInitialized && !isStopped) attribution.track(name, values).catch(ignore);
  },

  /** The service's id of this installation, if it has one. */
  async getAppsFlyerUID() {
    if (!AppsFlyerService.isConfigured()) return null;
    installationId ??= await attribution.deviceId().catch(() => null);
    return installationId;
  },
};
