import { OneSignal } from 'react-native-onesignal';
import { pushService } from './service';
import type { Push } from './types';

export type * from './types';

const waiting = new Set<() => void>();

/** Begins to listen once the push service has started. `listen` returns the end of it. */
function onceStarted(listen: () => () => void) {
  let stop = () => {};
  const begin = () => {
    stop = listen();
  };
  if (pushService.isStarted) begin();
  else waiting.add(begin);
  return () => {
    waiting.delete(begin);
    stop();
  };
}

export const push: Push = {
  start: (appId) => {
    OneSignal.initialize(appId);
    pushService.isStarted = true;
    for (const begin of waiting) begin();
    waiting.clear();
  },
  requestPermission: async (fallbackToSettings) =>
    pushService.isStarted && OneSignal.Notifications.requestPermission(fallbackToSettings),
  subscription: async () => ({
    id: pushService.isStarted ? await OneSignal.User.pushSubscription.getIdAsync() : null,
    optedIn: pushService.isStarted && (await OneSignal.User.pushSubscription.getOptedInAsync()),
  }),
  onSubscriptionChange: (report) =>
    onceStarted(() => {
      const listen = ({ current }: { current: { id?: string; optedIn: boolean } }) =>
        report({ id: current.id || null, optedIn: current.optedIn });
      OneSignal.User.pushSubscription.addEventListener('change', listen);
      return () => OneSignal.User.pushSubscription.removeEventListener('change', listen);
    }),
  onPermissionChange: (report) =>
    onceStarted(() => {
      OneSignal.Notifications.addEventListener('permissionChange', report);
      return () => OneSignal.Notifications.removeEventListener('permissionChange', report);
    }),
  onClick: (report) =>
    onceStarted(() => {
      const listen = ({ notification }: { notification: { launchURL?: string; additionalData?: object } }) =>
        report({
          launchUrl: notification.launchURL,
          data: notification.additionalData as Record<string, unknown> | undefined,
        });
      OneSignal.Notifications.addEventListener('click', listen);
      return () => OneSignal.Notifications.removeEventListener('click', listen);
    }),
  onForeground: (report) =>
    onceStarted(() => {
      const listen = (event: {
        getNotification(): { title?: string; body: string };
        preventDefault(): void;
      }) => {
        const { title, body } = event.getNotification();
        report({ title, body, keepBack: () => event.preventDefault() });
      };
      OneSignal.Notifications.addEventListener('foregroundWillDisplay', listen);
      return () => OneSignal.Notifications.removeEventListener('foregroundWillDisplay', listen);
    }),
};
