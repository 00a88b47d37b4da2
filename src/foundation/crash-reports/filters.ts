import type { Breadcrumb, CrashEvent } from '#/platform/crash-reports/types';
import { withoutPersonalData } from '../failure/mail-addresses';
import { describeApiError } from './api-error';

const SECRET_MEMBERS =
  /^(headers|authorization|config|request|cookies?|password|.*token|jwt|http\.(query|fragment))$/i;

/** Removes the query of web addresses, which can hold signatures, codes and places. */
const withoutQuery = (word: string) => (word.includes('/') ? word.replace(/\?[^"'<>]*/g, '') : word);
const withoutPrivateText = (text: string) => withoutPersonalData(text.replace(/\S+/g, withoutQuery));

/** Removes secrets from a reported value: headers with the rider's token, bodies with the password. */
function withoutSecrets<Value>(value: Value, depth?: number): Value;
function withoutSecrets(value: unknown, depth = 0): unknown {
  if (typeof value === 'string') return withoutPrivateText(value);
  // An error is reduced to its text: its members can be a whole request.
  if (value instanceof Error) return withoutPrivateText(String(value));
  if (typeof value !== 'object' || value === null) return value;
  if (depth > 4) return '…';
  if (Array.isArray(value)) return value.map((item) => withoutSecrets(item, depth + 1));
  return Object.fromEntries(
    Object.entries(value)
      .filter(([name]) => !SECRET_MEMBERS.test(name))
      .map(([name, member]) => [name, withoutSecrets(member, depth + 1)]),
  );
}

/**
 * Cleans a breadcrumb: what the app did before a failure, such as requests and what it wrote to the console.
 */
export const stripBreadcrumbQuery = (breadcrumb: Breadcrumb): Breadcrumb => ({
  ...breadcrumb,
  ...(breadcrumb.message && { message: withoutPrivateText(breadcrumb.message) }),
  ...(breadcrumb.data && { data: withoutSecrets(breadcrumb.data) }),
});

interface ReportedException {
  type?: string;
  value?: string;
  mechanism?: Record<string, unknown>;
}

/** Gives a refused request that nobody caught a readable name and its own group. */
export function applyApiIdentityToEvent(event: CrashEvent, original: unknown): CrashEvent {
  if (!original || original instanceof Error) return event;
  const api = describeApiError(original);
  const [first, ...others] = event.exception?.values ?? [];
  if (!api || !first) return event;
  const named: ReportedException = { ...first, type: api.title, value: api.summary };
  if (named.mechanism) named.mechanism = { ...named.mechanism, synthetic: false };
  const [, ...group] = api.fingerprint;
  return {
    ...event,
    exception: { ...event.exception, values: [named, ...others] },
    fingerprint: ['api-error-unhandled', ...group],
    tags: { ...event.tags, ...api.tags },
    extra: { ...event.extra, __serialized__: api.context },
  };
}

/** Cleans every report before it leaves the phone. */
export function filterEvent(event: CrashEvent, original: unknown): CrashEvent {
  const { request: _, ...named } = applyApiIdentityToEvent(event, original);
  const inner = (original as { error?: unknown } | null | undefined)?.error;
  const extra =
    inner && named.message?.startsWith('Non-Error exception captured')
      ? { ...named.extra, nonErrorException: true, originalInnerError: inner }
      : named.extra;
  return {
    ...named,
    ...(named.message && { message: withoutPrivateText(named.message) }),
    ...(named.exception && { exception: withoutPrivateMessages(named.exception) }),
    ...(extra && { extra: withoutSecrets(extra) }),
    // Breadcrumbs are cleaned here as well: an iPhone adds its own list of requests to that of the app.
    ...(named.breadcrumbs && { breadcrumbs: named.breadcrumbs.map(stripBreadcrumbQuery) }),
  };
}

const withoutPrivateMessages = ({ values, ...exception }: NonNullable<CrashEvent['exception']>) => ({
  ...exception,
  values: values?.map((one) => ({ ...one, ...(one.value && { value: withoutPrivateText(one.value) }) })),
});

/**
 * Cleans the report of a measured stretch of the app's run, which names every request in it by its whole
 * address.
 */
export const filterTransaction = ({ request: _, spans, ...event }: CrashEvent): CrashEvent => ({
  ...event,
  ...(spans && { spans: withoutSecrets(spans) }),
});
