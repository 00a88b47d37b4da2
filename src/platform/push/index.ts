import { OneSignal } from 'react-native-onesignal';
import type { Push } from './types';

export type * from './types';

const { Notifications, User } = OneSignal;

export const push: Push = {
  start: (appId) => OneSignal.initialize(appId),
  requestPermission: (fallbackToSettings) => Notifications.requestPermission(fallbackToSettings),
  subscription: async () => ({
    id: await User.pushSubscription.getIdAsync(),
    optedIn: await User.pushSubscription.getOptedInAsync(),
  }),
  onSubscriptionChange: (report) => {
    const listen = ({ current }: { current: { id?: string; optedIn: boolean } }) =>
      report({ id: current.id || null, optedIn: current.optedIn });
    User.pushSubscription.addEventListener('change', listen);
    return () => User.pushSubscription.removeEventListener('change', listen);
  },
  onPermissionChange: (report) => {
    Notifications.addEventListener('permissionChange', report);
    return () => Notifications.removeEventListener('permissionChange', report);
  },
  onClick: (report) => {
    const listen = ({ notification }: { notification: { launchURL?: string; additionalData?: object } }) =>
      report({
        launchUrl: notification.launchURL,
        data: notification.additionalData as Record<string, unknown> | undefined,
      });
    Notifications.addEventListener('click', listen);
    return () => Notifications.removeEventListener('click', listen);
  },
  onForeground: (report) => {
    const listen = (event: {
      getNotification(): { title?: string; body: string };
      preventDefault(): void;
    }) => {
      const { title, body } = event.getNotification();
      report({ title, body, keepBack: () => event.preventDefault() });
    };
    Notifications.addEventListener('foregroundWillDisplay', listen);
    return () => Notifications.removeEventListener('foregroundWillDisplay', listen);
  },
};
