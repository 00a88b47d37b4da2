import { handles } from '../browser/handles';
import type { Push, PushClick, PushMessage, PushSubscription } from './types';

export type * from './types';

/** No message arrives by itself; `riderApp.push` plays the service. */
function listeners<Event>() {
  const all = new Set<(event: Event) => void>();
  return {
    on: (report: (event: Event) => void) => {
      all.add(report);
      return () => void all.delete(report);
    },
    tell: (event: Event) => {
      for (const report of [...all]) report(event);
    },
  };
}

const subscriptions = listeners<PushSubscription>();
const permissions = listeners<boolean>();
const clicks = listeners<PushClick>();
const messages = listeners<PushMessage>();

let current: PushSubscription = { id: null, optedIn: false };

const setPermission = (allowed: boolean) => {
  handles.permissions.notifications = allowed ? 'granted' : 'blocked';
  permissions.tell(allowed);
  current = { ...current, optedIn: allowed };
  subscriptions.tell(current);
};

handles.push = {
  click: clicks.tell,
  receive: ({ title, body }) => {
    let shown = true;
    messages.tell({ title, body, keepBack: () => (shown = false) });
    return shown;
  },
  allow: setPermission,
};

export const push: Push = {
  start: () => {
    current = { id: 'browser-subscription', optedIn: handles.permissions.notifications !== 'blocked' };
    subscriptions.tell(current);
  },
  requestPermission: async () => {
    if (handles.permissions.notifications === 'blocked') return false;
    if (!current.optedIn) setPermission(true);
    return true;
  },
  subscription: async () => current,
  onSubscriptionChange: subscriptions.on,
  onPermissionChange: permissions.on,
  onClick: clicks.on,
  onForeground: messages.on,
};
