import { captureException } from '../crash-reports';
import { ConsentService, type Destination } from './consent';
import type { EventReport } from './event-properties';
import type { EventName } from './events';
import { isRoutedTo } from './routing';

export type ReportedProperties = Record<string, unknown>;

export interface AnalyticsProvider {
  name: Destination;
  /** Whether the build carries the destination's keys. */
  isEnabled(): boolean;
  init?(): Promise<void>;
  track(name: EventName, properties?: ReportedProperties): void | Promise<void>;
  identify?(userId: string): void;
  unsetUserProperties?(names: string[]): void;
  /** Forgets the rider. */
  reset?(): void;
}

/**
 * Hands every event to the destinations that may have it. Nothing is kept for later, and a destination that
 * breaks disturbs neither the caller nor the others.
 */
export function createAnalyticsService(providers: AnalyticsProvider[]) {
  const gates: Partial<Record<Destination, boolean>> = {};
  let initialization: Promise<unknown> | null = null;

  // Consent is asked at every event: a rider who withdraws it is heard at once.
  const enabledProviders = () =>
    providers.filter(
      ({ name, isEnabled }) => gates[name] !== false && ConsentService.isAllowed(name) && isEnabled(),
    );

  const forward = (operation: string, to: AnalyticsProvider[], use: Use) =>
    Promise.all(to.map((provider) => guard(operation, provider, use)));

  return {
    setProviderEnabled(name: Destination, enabled: boolean) {
      gates[name] = enabled;
    },

    /** Starts the destinations, once until the next reset. */
    async init() {
      initialization ??= forward('init', enabledProviders(), (provider) => provider.init?.());
      await initialization;
    },

    track<Name extends EventName>(...[name, properties]: EventReport<Name>) {
      const to = enabledProviders().filter((provider) => isRoutedTo(provider.name, name));
      forward('track', to, (provider) => provider.track(name, properties));
    },
    identify(userId: string) {
      forward('identify', enabledProviders(), (provider) => provider.identify?.(userId));
    },
    unsetUserProperties(names: string[]) {
      forward('unsetUserProperties', enabledProviders(), (provider) => provider.unsetUserProperties?.(names));
    },

    /** Forgets the rider everywhere at the logout, also where they have withdrawn their consent. */
    reset() {
      forward('reset', providers, (provider) => provider.reset?.());
      initialization = null;
    },
  };
}

type Use = (provider: AnalyticsProvider) => void | Promise<void>;

async function guard(operation: string, provider: AnalyticsProvider, use: Use) {
  try {
    await use(provider);
  } catch (error) {
    captureException(error, `[AnalyticsService.${operation}] provider=${provider.name}`, {
      title: 'AnalyticsProviderError',
      fingerprint: ['analytics-provider', operation === 'init' ? 'init' : 'fanout'],
    });
  }
}
