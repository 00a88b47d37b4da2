import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import type { CrashReports, CrashScope } from './types';

export type * from './types';

/** Nothing leaves the browser: reports end in `riderApp.crashReports` and the console. */
function record(error: unknown, scope: CrashScope) {
  handles.crashReports.push({ error, ...scope });
  if (hasPage) console.warn('[crash report]', error, scope);
}

export const crashReports: CrashReports = {
  start: () => {},
  setTags: () => {},
  setUser: () => {},
  exception: record,
  message: record,
  breadcrumb: () => {},
};
