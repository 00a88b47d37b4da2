import { crashReports } from '#/platform/crash-reports';
import type { CrashLevel } from '#/platform/crash-reports/types';
import { getDeviceInfo } from '#/platform/device';
import { resolveActiveTenant } from '../device/active-tenant';
import { getCustomerRuntimeVersion } from '../device/app-version';
import { Env } from '../device/env';
import { describeApiError } from './api-error';
import { filterEvent, filterTransaction, stripBreadcrumbQuery } from './filters';

export interface ReportOptions {
  /** Name of the report, in PascalCase and ending in "Error". */
  title?: string;
  /** What one group of reports has in common, in short kebab-case words. */
  fingerprint?: string[];
  tags?: Record<string, string>;
  level?: CrashLevel;
  extra?: Record<string, unknown>;
  /** The place in the tree of views where drawing failed. */
  componentStack?: string;
}

/** A fingerprint that leaves the grouping to the service. */
const DEFAULT_GROUPING = '{{ default }}';

const baseTags = () => {
  const device = getDeviceInfo();
  return {
    clientName: Env.CLIENT_NAME,
    appVersion: getCustomerRuntimeVersion(),
    binaryVersion: device.binaryVersion,
    appName: device.appName,
    buildNumber: device.buildNumber,
    bundleId: device.applicationId,
    mainVersion: Env.MAIN_VERSION || 'unknown',
  };
};

/**
 * Starts the reports, once and before anything else of the app runs. Without a destination nothing is ever
 * sent.
 */
export function initCrashReporting() {
  if (!Env.SENTRY_DSN) return;
  crashReports.start({
    dsn: Env.SENTRY_DSN,
    environment: String(Env.PRODUCTION).toLowerCase() === 'false' ? 'staging' : 'production',
    release: `${Env.CLIENT_NAME}@${Env.MAIN_VERSION}`,
    dist: getDeviceInfo().buildNumber,
    tracesSampleRate: 0.05,
    beforeSend: filterEvent,
    beforeSendTransaction: filterTransaction,
    beforeBreadcrumb: stripBreadcrumbQuery,
  });
  crashReports.setTags({ ...baseTags(), tenant: Env.TENANT });
}

/** Names the operator in reports anew after the rider has changed it. */
export async function refreshTenantTag() {
  crashReports.setTags({ ...baseTags(), tenant: (await resolveActiveTenant()) ?? '' });
}

type Wrapped = {
  error?: unknown;
  originalError?: unknown;
  message?: unknown;
  data?: { userMessage?: unknown };
};

interface ErrorIdentity {
  title?: string;
  fingerprint?: string[];
  message: string;
  tags?: Record<string, string>;
  originalError?: unknown;
}

/** Finds the name of a report and the group that it joins. */
export function resolveErrorIdentity(error: unknown, options: ReportOptions = {}): ErrorIdentity {
  const api = describeApiError(error);
  const value = error as Wrapped | null;
  const title = titleOf(error, options, api?.title);
  return {
    title,
    fingerprint: options.fingerprint ?? api?.fingerprint ?? (title ? [title, DEFAULT_GROUPING] : undefined),
    message: String(api?.summary ?? (value?.message || value?.data?.userMessage || error)),
    tags: api?.tags,
    originalError: error instanceof Error ? undefined : (api?.context ?? error),
  };
}

function titleOf(error: unknown, options: ReportOptions, apiTitle?: string) {
  if (options.fingerprint) return options.title ?? apiTitle;
  if (apiTitle) return apiTitle;
  // An error with a name of its own, such as a TypeError, says more by that than by the caller's title.
  const hasOwnName = error instanceof Error && error.name !== '' && error.name !== 'Error';
  return hasOwnName ? undefined : options.title;
}

export function buildException(error: unknown, message: string, title?: string): Error {
  const original = error instanceof Error ? error : undefined;
  if (original && original.message === message && !title) return original;
  const exception = new Error(message);
  exception.name = title ?? (original?.name || 'Error');
  if (original) exception.stack = original.stack;
  if (original?.cause) exception.cause = original.cause;
  return exception;
}

/**
 * Reports one failure. `info` names the place and the operation. Never fails its caller, and does nothing
 * without an error.
 */
export function captureException(error: unknown, info?: unknown, options: ReportOptions = {}) {
  if (error === undefined || error === null || error === 'undefined') return;
  try {
    const wrapped = error as Wrapped;
    const value = wrapped.error || wrapped.originalError || error;
    const { title, fingerprint, message, tags, originalError } = resolveErrorIdentity(value, options);
    const exception = buildException(value, message, title);
    if (__DEV__) console.warn(exception.name, message, info ?? '');
    crashReports.exception(exception, {
      fingerprint,
      tags: { ...tags, ...options.tags },
      level: options.level,
      extras: {
        ...(info ? { info } : {}),
        ...(originalError ? { originalError } : {}),
        ...(options.componentStack ? { componentStack: options.componentStack } : {}),
        ...options.extra,
      },
    });
  } catch (reason) {
    console.warn('A failure could not be reported', reason);
  }
}

/** Reports that a screen could not be drawn. */
export const captureFatalException = (error: unknown, componentStack?: string) =>
  captureException(error, undefined, {
    level: 'fatal',
    tags: { crashScreen: 'true' },
    componentStack,
    title: 'CrashScreen',
    fingerprint: ['CrashScreen', DEFAULT_GROUPING],
  });

export const captureMessage = (text: string) => crashReports.message(text, {});

/** Names the signed-in rider in reports, by id alone; null after the logout. */
export const setCrashReportUser = (customerId: number | string | null) =>
  crashReports.setUser(customerId === null ? null : { id: String(customerId) });
