/*
 * Adapts the three analytics services to one provider interface and exports them as a list.
 * Product analytics starts asynchronously through `init`, and its `started` promise decides
 * whether events are dropped, held back or sent. The other two are started elsewhere, and their
 * events are dropped until then. On each path `cleanProperties` strips missing values before the
 * service sees them.
 */
import { type AnalyticsPlugin, productAnalytics } from '#/platform/analytics';
import { resolveActiveTenant } from '../device/active-tenant';
import { Env } from '../device/env';
import { AppsFlyerService } from './attribution';
import { BrazeService } from './messaging';
import type { AnalyticsProvider, ReportedProperties } from './service';

/** Leaves out properties without a value, and those that the destination uses for itself. */
function cleanProperties(properties?: ReportedProperties, excluded: string[] = []) {
  if (!properties) return undefined;
  // Only null and undefined count as no value, so 0, false and empty strings are still reported.
  const kept = Object.entries(properties).filter(
    ([name, value]) => value !== undefined && value !== null && !excluded.includes(name),
  );
  return Object.fromEntries(kept);
}

const nothingOfTheDevice = { adid: false, appSetId: false, idfv: false, ipAddress: false };

const createTenantEnrichmentPlugin = (tenant: string): AnalyticsPlugin => ({
  name: 'tenant-enrichment',
  type: 'enrichment',
  // The tenant is spread last and so replaces an event property of the same name.
  execute: async (event) => ({ ...event, event_properties: { ...event.event_properties, tenant } }),
});

let started: Promise<void> | null = null;

async function startProductAnalytics() {
  const tenant = await resolveActiveTenant();
  // Amplitude refuses user ids under five characters by default, so `minIdLength` lowers the
  // limit.
  await productAnalytics.start(Env.AMPLITUDE_API_KEY as string, {
    serverZone: 'EU',
    minIdLength: 1,
    trackingOptions: nothingOfTheDevice,
  });
  if (tenant) productAnalytics.addPlugin(createTenantEnrichmentPlugin(tenant));
  productAnalytics.setUserProperties({
    main_app_version: Env.MAIN_VERSION || 'unknown',
    ...(tenant && { tenant }),
  });
  if (tenant) productAnalytics.setGroup('tenant', tenant);
}

const AmplitudeProvider: AnalyticsProvider = {
  name: 'amplitude',
  isEnabled: () => Boolean(Env.AMPLITUDE_API_KEY),
  async init() {
    // Concurrent calls share one start, and a failed one is forgotten so that the next `init` can
    // try again.
    started ??= startProductAnalytics();
    try {
      await started;
    } catch (error) {
      started = null;
      throw error;
    }
  },
  async track(name, properties) {
    if (!started) return;
    // An event that comes too early would keep the service from starting until it is delivered.
    await started;
    productAnalytics.track(name, cleanProperties(properties));
  },
  identify: (userId) => productAnalytics.setUserId(userId),
  unsetUserProperties: (names) => productAnalytics.unsetUserProperties(names),
  reset() {
    if (!started) return;
    // From here on `track` drops events until `init` has been called again.
    started = null;
    productAnalytics.reset();
  },
};

const BrazeProvider: AnalyticsProvider = {
  name: 'braze',
  isEnabled: BrazeService.isConfigured,
  track(name, properties) {
    if (!BrazeService.isInitialized()) return;
    BrazeService.logCustomEvent(name, cleanProperties(properties, ['time', 'event_name']));
  },
};

const AppsFlyerProvider: AnalyticsProvider = {
  name: 'appsflyer',
  isEnabled: AppsFlyerService.isConfigured,
  track: (name, properties) => AppsFlyerService.logEvent(name, cleanProperties(properties)),
};

export const destinations = [AmplitudeProvider, BrazeProvider, AppsFlyerProvider];
