import { OneSignal } from 'react-native-onesignal';
import type { Push } from './types';

export type * from './types';

const { Notifications, User } = OneSignal;

// The service takes the app down when it is asked anything before its start.
let started = false;
const waiting = new Set<() => void>();

/** `listen` starts listening and returns the end of it. */
function onceStarted(listen: () => () => void) {
  let stop = () => {};
  const begin = () => {
    stop = listen();
  };
  if (started) begin();
  else waiting.add(begin);
  return () => {
    waiting.delete(begin);
    stop();
  };
}

export const push: Push = {
  start: (appId) => {
    OneSignal.initialize(appId);
    started = true;
    for (const begin of waiting) begin();
    waiting.clear();
  },
  requestPermission: async (fallbackToSettings) =>
    started && Notifications.requestPermission(fallbackToSettings),
  subscription: async () => ({
    id: started ? await User.pushSubscription.getIdAsync() : null,
    optedIn: started && (await User.pushSubscription.getOptedInAsync()),
  }),
  onSubscriptionChange: (report) =>
    onceStarted(() => {
      const listen = ({ current }: { current: { id?: string; optedIn: boolean } }) =>
        report({ id: current.id || null, optedIn: current.optedIn });
      User.pushSubscription.addEventListener('change', listen);
      return () => User.pushSubscription.removeEventListener('change', listen);
    }),
  onPermissionChange: (report) =>
    onceStarted(() => {
      Notifications.addEventListener('permissionChange', report);
      return () => Notifications.removeEventListener('permissionChange', report);
    }),
  onClick: (report) =>
    onceStarted(() => {
      const listen = ({ notification }: { notification: { launchURL?: string; additionalData?: object } }) =>
        report({
          launchUrl: notification.launchURL,
          data: notification.additionalData as Record<string, unknown> | undefined,
        });
      Notifications.addEventListener('click', listen);
      return () => Notifications.removeEventListener('click', listen);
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
      Notifications.addEventListener('foregroundWillDisplay', listen);
      return () => Notifications.removeEventListener('foregroundWillDisplay', listen);
    }),
};
