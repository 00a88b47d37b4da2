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
      /** Opens the link's screen, or leaves it to whoever waits for it. */
      linkRoute(link: string, source: 'link' | 'cold_start' | 'appsflyer' | 'in_app'): Promise<void>;
    };
  }
}

/** From this Android version on, messages need the rider's permission. iPhones always ask. */
const ASKS_SINCE_API_LEVEL = 33;

let stops: (() => void)[] = [];

/** A message about vehicles near the rider's radar may just have come. */
export const onForegroundNotificationReceived = () => dispatch(getActiveRadar());

export const onNotificationReceived = ({ launchUrl }: PushClick) => {
  if (launchUrl && isValidURL(launchUrl)) void reach('LinkingService').linkRoute(launchUrl, 'link');
};

/** The operator takes the phone's id only for a rider; each sign-in comes here again. */
export const onNotificationIds = async () => {
  if (!getState().credentials.accessToken) return;
  const { id, optedIn } = await push.subscription();
  if (id && optedIn) dispatch(postOneSignalToken({ deviceId: id }));
};

/** Comes with every sign-in check; only the first one starts the service. */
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

/** The rider may answer whenever they like: nobody waits for it. */
function askPermission() {
  const { apiLevel } = getDeviceInfo();
  if (apiLevel !== null && apiLevel < ASKS_SINCE_API_LEVEL) return;
  push.requestPermission(true).catch(() => {});
}

export function unsubscribeOneSignalListeners() {
  for (const stop of stops) stop();
  stops = [];
}
