import type { Breadcrumb, CrashEvent } from '#/platform/crash-reports/types';
import { describeApiError } from './api-error';

/** Request addresses can carry signatures and codes in their query. */
export function stripBreadcrumbQuery(breadcrumb: Breadcrumb): Breadcrumb {
  const url = breadcrumb.data?.url;
  if (typeof url !== 'string' || !url.includes('?')) return breadcrumb;
  return { ...breadcrumb, data: { ...breadcrumb.data, url: url.slice(0, url.indexOf('?')) } };
}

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

const SECRET_MEMBERS = /^(headers|authorization|config|request|cookies?|password|.*token|jwt)$/i;

/** What a thrown value drags along: headers with the rider's token, bodies with the password. */
function withoutSecrets(value: unknown, depth = 0): unknown {
  if (typeof value !== 'object' || value === null || value instanceof Error) return value;
  if (depth > 4) return '…';
  if (Array.isArray(value)) return value.map((item) => withoutSecrets(item, depth + 1));
  return Object.fromEntries(
    Object.entries(value)
      .filter(([name]) => !SECRET_MEMBERS.test(name))
      .map(([name, member]) => [name, withoutSecrets(member, depth + 1)]),
  );
}

/** Runs on every report that leaves the phone. */
export function filterEvent(event: CrashEvent, original: unknown): CrashEvent {
  const named = applyApiIdentityToEvent(event, original);
  const inner = (original as { error?: unknown } | null | undefined)?.error;
  const extra =
    inner && named.message?.startsWith('Non-Error exception captured')
      ? { ...named.extra, nonErrorException: true, originalInnerError: inner }
      : named.extra;
  const { request: _, ...rest } = named;
  return extra ? { ...rest, extra: withoutSecrets(extra) as CrashEvent['extra'] } : rest;
}
