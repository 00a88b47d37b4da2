import * as Sentry from '@sentry/react-native';
import type { CrashReports, CrashScope } from './types';

export type * from './types';

let isStarted = false;
/** A build without a destination never loads the library. */
const ifStarted =
  <Given extends unknown[]>(report: (...given: Given) => void) =>
  (...given: Given) => {
    if (isStarted) report(...given);
  };

const inScope = ({ fingerprint, tags, extras, level }: CrashScope, send: () => void) =>
  Sentry.withScope((scope) => {
    if (fingerprint) scope.setFingerprint(fingerprint);
    if (tags) scope.setTags(tags);
    if (extras) scope.setExtras(extras);
    if (level) scope.setLevel(level);
    send();
  });

/** iPhones would note each request a second time, past the filters and with its query. */
const forNativeParts = { enableNetworkBreadcrumbs: false };

export const crashReports: CrashReports = {
  start: ({ beforeSend, beforeSendTransaction, beforeBreadcrumb, ...options }) => {
    isStarted = true;
    Sentry.init({
      ...options,
      ...forNativeParts,
      enableAutoSessionTracking: true,
      sendDefaultPii: false,
      beforeSend: (event, hint) => beforeSend({ ...event }, hint.originalException) as typeof event | null,
      beforeSendTransaction: (event) => beforeSendTransaction({ ...event }) as typeof event | null,
      beforeBreadcrumb: (breadcrumb) => beforeBreadcrumb({ ...breadcrumb }) as typeof breadcrumb | null,
    });
  },
  setTags: ifStarted((tags) => Sentry.setTags(tags)),
  setUser: ifStarted((user) => Sentry.setUser(user)),
  exception: ifStarted((error, scope) => inScope(scope, () => Sentry.captureException(error))),
  message: ifStarted((text, scope) => inScope(scope, () => Sentry.captureMessage(text))),
  breadcrumb: ifStarted((breadcrumb) => Sentry.addBreadcrumb(breadcrumb)),
};
