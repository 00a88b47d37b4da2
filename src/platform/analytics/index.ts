import * as amplitude from '@amplitude/analytics-react-native';
import { Experiment } from '@amplitude/experiment-react-native-client';
import Braze from '@braze/react-native-sdk';
import appsFlyer from 'react-native-appsflyer';
import type { Attribution, CreateExperimentClient, CustomerMessaging, ProductAnalytics } from './types';

export type * from './types';

const plugins = new Set<string>();

export const productAnalytics: ProductAnalytics = {
  start: (key, options) =>
    amplitude.init(key, undefined, {
      ...options,
      // Product analytics gets only what the app reports itself, and can't be switched from outside.
      autocapture: false,
      remoteConfig: { fetchRemoteConfig: false },
    }).promise,
  addPlugin: (plugin) => {
    if (plugins.has(plugin.name)) amplitude.remove(plugin.name);
    plugins.add(plugin.name);
    amplitude.add(plugin as amplitude.Types.EnrichmentPlugin);
  },
  setUserId: (id) => amplitude.setUserId(id ?? undefined),
  setUserProperties: (properties) => {
    const identify = new amplitude.Identify();
    for (const [name, value] of Object.entries(properties)) identify.set(name, value as string);
    amplitude.identify(identify);
  },
  unsetUserProperties: (names) => {
    const identify = new amplitude.Identify();
    for (const name of names) identify.unset(name);
    amplitude.identify(identify);
  },
  setGroup: (type, name) => void amplitude.setGroup(type, name),
  track: (event, properties) => void amplitude.track(event, properties),
  reset: () => amplitude.reset(),
};

export const customerMessaging: CustomerMessaging = {
  openingPush: () =>
    new Promise((resolve) => Braze.getInitialPushPayload((message) => resolve(message?.url || null))),
  start: (key, endpoint) => {
    Braze.initialize(key, endpoint);
    // Enabling comes last: only a started service forgets that the rider refused it in an earlier run.
    Braze.enableSDK();
  },
  stop: () => Braze.wipeData(),
  changeUser: (id) => Braze.changeUser(id),
  track: (event, properties) => Braze.logCustomEvent(event, properties),
  requestPushPermission: (options) => Braze.requestPushPermission(options),
};

export const attribution: Attribution = {
  start: async ({ devKey, appId, isDebug = false }) => {
    appsFlyer.disableAdvertisingIdentifier(true);
    await appsFlyer.initSdk({ devKey, appId, isDebug, onDeepLinkListener: true });
  },
  setStopped: (stopped) => appsFlyer.stop(stopped),
  deviceId: () =>
    new Promise((resolve) => {
      appsFlyer.getAppsFlyerUID((error, id) => resolve(error ? null : id || null));
    }),
  track: async (event, properties) => {
    await appsFlyer.logEvent(event, properties);
  },
  onDeepLink: (report) => appsFlyer.onDeepLink(report),
};

export const createExperimentClient: CreateExperimentClient = (key, options) => {
  const client = Experiment.initializeWithAmplitudeAnalytics(key, options);
  return {
    ready: async () => void (await client.cacheReady()),
    start: () => client.start(),
    stop: () => client.stop(),
    fetch: async () => void (await client.fetch()),
    variant: (flag) => client.variant(flag),
    all: () => client.all(),
  };
};
