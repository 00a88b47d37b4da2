import { getActiveRadar } from '#/foundation/actions/map';
import { dispatch, getState } from '#/foundation/store';
import { isValidURL } from '#/foundation/urls';
import { reach } from '#/foundation/workflow/reach';
import { getDeviceInfo } from '#/platform/device';
import { push } from '#/platform/push';
import type { PushClick } from '#/platform/push/types';
import { postOneSignalToken } from '../push-token';

declare module '#/foundation/workflow/reach' {
  interface Reach {
    LinkingService: {
      /** Follows the links that arrive while the app runs. */
      init(): void;
      /** Opens the link's screen, or hands it to a start or a payment that waits for it. */
      linkRoute(link: string, source: 'link' | 'cold_start' | 'appsflyer' | 'in_app'): Promise<void>;
    };
  }
}

/** From this Android version on, messages need the rider's permission. iPhones always ask. */
const ASKS_SINCE_API_LEVEL = 33;

let stops: (() => void)[] = [];

/** Asks for the rider's radar: the message may be about vehicles near it. */
export const onForegroundNotificationReceived = () => dispatch(getActiveRadar());

export const onNotificationReceived = ({ launchUrl }: PushClick) => {
  if (launchUrl && isValidURL(launchUrl)) void reach('LinkingService').linkRoute(launchUrl, 'link');
};

/**
 * Sends the phone's id to the operator, which takes it only for a signed-in rider; each sign-in comes here
 * again.
 */
export const onNotificationIds = async () => {
  if (!getState().credentials.accessToken) return;
  const { id, optedIn } = await push.subscription();
  if (id && optedIn) dispatch(postOneSignalToken({ deviceId: id }));
};

/**
 * Starts the push service and listens to it. Every sign-in check calls this; only the first one starts the
 * service.
 */
export async function subscribeOneSignalListeners(appId: string) {
  if (!stops.length) {
    push.start(appId);
    askPermission();
    stops = [
      push.onForeground(onForegroundNotificationReceived),
      push.onClick(onNotificationReceived),
      push.onSubscriptionChange(onNotificationIds),
    ];
  }
  await onNotificationIds();
}

/** Asks the rider to allow messages. Nobody waits for the answer. */
function askPermission() {
  const { apiLevel } = getDeviceInfo();
  if (apiLevel !== null && apiLevel < ASKS_SINCE_API_LEVEL) return;
  push.requestPermission(true).catch(() => {});
}

export function unsubscribeOneSignalListeners() {
  for (const stop of stops) stop();
  stops = [];
}
