import { ConsentService } from '#/foundation/analytics/consent';
import { captureException } from '#/foundation/crash-reports';
import { Env } from '#/foundation/device/env';
import { notes } from '#/foundation/notes';
import { createExperimentClient, type ExperimentClient, type Variant } from '#/platform/analytics';

/** The flag of a feature: "booking:mobile-flow-v2" has "booking-mobile-flow-v2". */
export const toAmplitudeFlagKey = (featureKey: string) =>
  featureKey
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');

const none: Variant = {};
const isAllowed = () => ConsentService.isAllowed('amplitude');

/**
 * Tells which form of a feature this rider gets. Variants of the last run answer until new ones are fetched,
 * which happens only with the rider's consent. No operation fails its caller.
 */
export function createExperimentService() {
  let client: ExperimentClient | null = null;
  let ready: Promise<void> | null = null;
  let isStarted = false;
  /**
   * Whether the service must start again: after a start that failed, or that was ended by a withdrawn
   * consent.
   */
  let isStartDue = false;
  let changes = 0;
  /**
   * Variants that were asked for since the last change. A rider counts as having seen a feature once between
   * two changes.
   */
  let seen = new Map<string, Variant>();
  const listeners = new Set<() => void>();

  function announceChange() {
    changes += 1;
    seen = new Map();
    for (const listener of [...listeners]) listener();
  }

  const createClient = () =>
    createExperimentClient(Env.AMPLITUDE_EXPERIMENT_DEPLOYMENT_KEY as string, {
      serverZone: 'EU',
      // The library would also repeat an attempt after the rider has withdrawn their consent.
      retryFetchOnFailure: !ConsentService.isEnabled(),
      storage: {
        get: notes.read,
        put: (key, text) => notes.write(key, text).then(announceChange),
        delete: notes.forget,
      },
    });

  async function readStored(created: ExperimentClient) {
    try {
      await created.ready();
      announceChange();
    } catch (error) {
      report(error, 'load');
    }
  }

  function pause() {
    client?.stop();
    isStarted = false;
    isStartDue = true;
  }

  const readVariant = (flag: string) => client?.all()[flag] ?? none;

  const service = {
    isEnabled: () => Boolean(Env.AMPLITUDE_EXPERIMENT_DEPLOYMENT_KEY),
    isStarted: () => isStarted,

    async load() {
      if (!service.isEnabled()) return;
      if (!client) {
        try {
          client = createClient();
        } catch (error) {
          report(error, 'load');
          return;
        }
        ready = readStored(client);
      }
      await ready;
    },

    async start() {
      if (!service.isEnabled() || isStarted || !isAllowed()) return;
      await service.load();
      if (!client) return;
      try {
        await client.start();
        isStarted = true;
        isStartDue = false;
        if (!isAllowed()) pause();
        announceChange();
      } catch (error) {
        pause();
        report(error, 'start');
      }
    },

    async refetch() {
      if (isStartDue) return service.start();
      if (!client || !isStarted || !isAllowed()) return;
      try {
        await client.fetch();
        announceChange();
      } catch (error) {
        report(error, 'refetch');
      }
    },

    /** The variant of a feature that the rider now sees, which is recorded. */
    variant(featureKey: string): Variant {
      const known = seen.get(featureKey);
      if (known) return known;
      const flag = toAmplitudeFlagKey(featureKey);
      let variant = none;
      try {
        variant = client && isStarted && isAllowed() ? client.variant(flag) : readVariant(flag);
      } catch (error) {
        report(error, 'variant', flag);
      }
      seen.set(featureKey, variant);
      return variant;
    },

    /** The variant for a decision that shows the rider nothing; it isn't recorded. */
    peekVariant(featureKey: string): Variant {
      const flag = toAmplitudeFlagKey(featureKey);
      try {
        return readVariant(flag);
      } catch (error) {
        report(error, 'peek-variant', flag);
        return none;
      }
    },

    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    /** A number that differs after each change. */
    snapshot: () => changes,
  };

  ConsentService.subscribe(() => {
    if (isStarted && !isAllowed()) pause();
    else if (isStartDue) service.start();
  });

  return service;
}

const report = (error: unknown, step: string, flag?: string) =>
  captureException(error, `[ExperimentService.${step}]${flag ? ` flag=${flag}` : ''}`, {
    title: 'ExperimentServiceError',
    fingerprint: ['experiment-service', step],
  });

export const ExperimentService = createExperimentService();
