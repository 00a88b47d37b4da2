import { handles } from '../browser/handles';
import type {
  AnalyticsPlugin,
  Attribution,
  AttributionLink,
  CreateExperimentClient,
  CustomerMessaging,
  EventProperties,
  ProductAnalytics,
  Variant,
} from './types';

export type * from './types';

/** Nothing leaves the browser: every event ends in `riderApp.analytics`. */
const record = (destination: string, event: string, properties?: EventProperties) => {
  handles.analytics.push({ destination, event, properties });
};

const plugins = new Map<string, AnalyticsPlugin>();

export const productAnalytics: ProductAnalytics = {
  start: async () => {},
  addPlugin: (plugin) => void plugins.set(plugin.name, plugin),
  setUserId: (id) => record('product', '(user)', { id }),
  setUserProperties: (properties) => record('product', '(user properties)', properties),
  unsetUserProperties: (names) =>
    record('product', '(user properties)', Object.fromEntries(names.map((name) => [name, null]))),
  setGroup: (type, name) => record('product', '(group)', { [type]: name }),
  track: (event, properties) => void send(event, properties),
  reset: () => record('product', '(user)', { id: null }),
};

async function send(name: string, properties?: EventProperties) {
  let event: Awaited<ReturnType<AnalyticsPlugin['execute']>> = {
    event_type: name,
    event_properties: properties,
  };
  for (const plugin of plugins.values()) if (event) event = await plugin.execute(event);
  if (event) record('product', event.event_type, event.event_properties);
}

export const customerMessaging: CustomerMessaging = {
  openingPush: async () => null,
  start: () => {},
  stop: () => record('messaging', '(stopped)'),
  changeUser: (id) => record('messaging', '(user)', { id }),
  track: (event, properties) => record('messaging', event, properties),
  requestPushPermission: () => {},
};

const linkListeners = new Set<(link: AttributionLink) => void>();
handles.followAttributedLink = (value) => {
  for (const report of linkListeners) {
    report({ deepLinkStatus: 'FOUND', data: { deep_link_value: value } });
  }
};

export const attribution: Attribution = {
  start: async () => {},
  setStopped: (stopped) => record('attribution', stopped ? '(stopped)' : '(resumed)'),
  deviceId: async () => 'browser-installation',
  track: async (event, properties) => record('attribution', event, properties),
  onDeepLink: (report) => {
    linkListeners.add(report);
    return () => linkListeners.delete(report);
  },
};

const STORED = 'experiments';

/** Fetches what `riderApp.experiments` holds at that moment. */
export const createExperimentClient: CreateExperimentClient = (_key, { storage }) => {
  let variants: Record<string, Variant> = {};
  const fetch = async () => {
    variants = { ...handles.experiments };
    await storage.put(STORED, JSON.stringify(variants));
  };
  return {
    ready: async () => {
      variants = JSON.parse((await storage.get(STORED)) ?? '{}');
    },
    start: fetch,
    stop: () => {},
    fetch,
    variant: (flag) => {
      const variant = variants[flag];
      if (variant) record('product', '$exposure', { flag_key: flag, variant: variant.value });
      return variant ?? {};
    },
    all: () => variants,
  };
};
