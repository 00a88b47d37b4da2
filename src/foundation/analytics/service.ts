import { ConsentService, type Destination } from '../consent';
import { captureException } from '../crash-reports';
import type { EventReport } from './event-properties';
import type { EventName } from './events';
import { isRoutedTo } from './routing';

export type ReportedProperties = Record<string, unknown>;

export interface AnalyticsProvider {
  name: Destination;
  /** Whether the build carries the destination's keys. */
  isEnabled(): boolean;
  init?(): Promise<void>;
  track(name: EventName, properties?: ReportedProperties): void;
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

  function forward(operation: string, to: AnalyticsProvider[], use: (provider: AnalyticsProvider) => void) {
    for (const provider of to) {
      try {
        use(provider);
      } catch (error) {
        report(error, operation, provider);
      }
    }
  }

  return {
    setProviderEnabled(name: Destination, enabled: boolean) {
      gates[name] = enabled;
    },

    /** Starts the destinations, once until the next reset. */
    async init() {
      initialization ??= Promise.all(
        enabledProviders().map(async (provider) => {
          try {
            await provider.init?.();
          } catch (error) {
            report(error, 'init', provider);
          }
        }),
      );
      await initialization;
    },

    track<Name extends EventName>(...[name, properties]: EventReport<Name>) {
      forward('track', enabledProviders(), (provider) => {
        if (isRoutedTo(provider.name, name)) provider.track(name, properties);
      });
    },

    identify: (userId: string) =>
      forward('identify', enabledProviders(), (provider) => provider.identify?.(userId)),
    unsetUserProperties: (names: string[]) =>
      forward('unsetUserProperties', enabledProviders(), (provider) => provider.unsetUserProperties?.(names)),

    /** A rider who logs out is forgotten everywhere, also where they have withdrawn their consent. */
    reset() {
      forward('reset', providers, (provider) => provider.reset?.());
      initialization = null;
    },
  };
}

const report = (error: unknown, operation: string, { name }: AnalyticsProvider) =>
  captureException(error, `[AnalyticsService.${operation}] provider=${name}`, {
    title: 'AnalyticsProviderError',
    fingerprint: ['analytics-provider', operation === 'init' ? 'init' : 'fanout'],
  });
