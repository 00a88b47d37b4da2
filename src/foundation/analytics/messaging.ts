import { customerMessaging } from '#/platform/analytics';
import { Env } from '../device/env';

let isInitialized = false;
let isDisabled = false;

/** Customer messaging: off until the rider is known and allows it. */
export const BrazeService = {
  isConfigured: () => Boolean(Env.IOS_BRAZE_API_KEY && Env.BRAZE_ENDPOINT),
  isInitialized: () => isInitialized,

  /** The link of its message that opened the app, if one did. */
  openingPush: async () => (BrazeService.isConfigured() ? customerMessaging.openingPush() : null),

  initialize() {
    if (isInitialized) return;
    customerMessaging.start(Env.IOS_BRAZE_API_KEY as string, Env.BRAZE_ENDPOINT as string);
    isInitialized = true;
    isDisabled = false;
  },
  disable() {
    if (isDisabled || !BrazeService.isConfigured()) return;
    customerMessaging.stop();
    isDisabled = true;
    isInitialized = false;
  },

  changeUser: (userId: string) => customerMessaging.changeUser(userId),
  logCustomEvent: (name: string, properties?: Record<string, unknown>) =>
    customerMessaging.track(name, properties),
  requestPushPermission: () =>
    customerMessaging.requestPushPermission({ alert: true, sound: true, badge: true, provisional: false }),
};
