import { type ConsentEntry, consentManager } from '#/platform/consent';
import { captureException } from '../crash-reports';
import { Env } from '../device/env';
import type { Consent } from '../records';

/** The services that hear of what riders do: product analytics, customer messaging, attribution. */
export type Destination = 'amplitude' | 'braze' | 'appsflyer';

/** A destination that the consent service doesn't name is undecided: neither allowed nor denied. */
export type Decisions = Partial<Record<Destination, boolean>>;

interface ConsentRow {
  destination: Destination;
  templateIds: string[];
  dataProcessors: string[];
}
const consentRows: ConsentRow[] = [
  { destination: 'amplitude', templateIds: ['Sk9kb5VoOi-7'], dataProcessors: ['Amplitude'] },
  { destination: 'braze', templateIds: ['MMgpupdb_'], dataProcessors: ['Braze'] },
  { destination: 'appsflyer', templateIds: ['Gx9iMF__f'], dataProcessors: ['AppsFlyer'] },
];

export function mapConsentsToDecisions(consents: ConsentEntry[], rows = consentRows): Decisions {
  const decisions: Decisions = {};
  for (const { destination, templateIds, dataProcessors } of rows) {
    const entry =
      consents.find(({ templateId }) => templateIds.includes(templateId)) ??
      consents.find(({ dataProcessor }) => dataProcessors.includes(dataProcessor));
    if (entry) decisions[destination] = entry.status;
  }
  return decisions;
}

let decisions: Decisions | null = null;
let collection: Promise<void> | null = null;
let isBannerDue = false;
const listeners = new Set<() => void>();

function decide(consents: ConsentEntry[] | undefined) {
  decisions = mapConsentsToDecisions(consents ?? []);
  for (const listener of [...listeners]) listener();
}

async function collect() {
  try {
    await consentManager.configure(Env.USERCENTRICS_SETTINGS_ID as string);
    const { shouldCollectConsent, consents } = await consentManager.status();
    isBannerDue = shouldCollectConsent;
    decide(shouldCollectConsent ? await consentManager.showFirstLayer() : consents);
  } catch (error) {
    report(error, 'collect', '[consent.collect]');
  } finally {
    collection = null;
  }
}

const report = (error: unknown, operation: string, info: string) =>
  captureException(error, info, {
    title: 'ConsentServiceError',
    fingerprint: ['consent-service', operation],
  });

/**
 * What the rider allows. Builds without a consent id ask nobody, and every destination is allowed. The
 * consent service keeps the answer between two runs.
 */
export const ConsentService = {
  isEnabled: () => Boolean(Env.USERCENTRICS_SETTINGS_ID),
  isResolved: () => decisions !== null,
  getDecisions: () => decisions,
  wasBannerAnswered: () => isBannerDue && decisions !== null,

  isAllowed: (destination: Destination) => !ConsentService.isEnabled() || decisions?.[destination] === true,
  isDenied: (destination: Destination) => ConsentService.isEnabled() && decisions?.[destination] === false,

  /** Asks the rider if need be. However many callers wait for the answer, there is one banner. */
  async resolve() {
    if (!ConsentService.isEnabled() || decisions) return;
    collection ??= collect();
    await collection;
  },

  async showPreferences() {
    if (!ConsentService.isEnabled()) return;
    if (!decisions) {
      await ConsentService.resolve();
      // A rider who has just answered the banner isn't asked a second time.
      if (!decisions || isBannerDue) return;
    }
    try {
      const consents = await consentManager.showSecondLayer();
      if (consents) decide(consents);
    } catch (error) {
      report(error, 'show-preferences', '[consent.showPreferences]');
    }
  },

  /** Calls back after each decision. */
  subscribe(listener: () => void) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};

/**
 * The form in which the backend keeps the decisions; nothing while they say nothing about its two
 * destinations.
 */
export function buildConsentPayload(from: Decisions | null): Consent | undefined {
  if (from?.braze === undefined && from?.appsflyer === undefined) return undefined;
  return { brazeConsent: from.braze ?? null, appsflyerConsent: from.appsflyer ?? null };
}

export function hasConsentPayloadChanged(previous: Decisions | null, next: Decisions | null) {
  const before = buildConsentPayload(previous);
  const after = buildConsentPayload(next);
  if (!after) return false;
  return before?.brazeConsent !== after.brazeConsent || before?.appsflyerConsent !== after.appsflyerConsent;
}

export function withConsentPayload<Body extends object>(
  body: Body,
  from: Decisions | null,
): Body & { consent?: Consent } {
  const consent = buildConsentPayload(from);
  return consent ? { ...body, consent } : body;
}

export const shouldSendConsentOnLaunch = ({
  bannerAnswered,
  customerConsent,
}: {
  bannerAnswered: boolean;
  customerConsent?: Consent | null;
}) => bannerAnswered || !customerConsent;
