import type { CrashLevel } from '#/platform/crash-reports/types';

export interface ReportOptions {
  /** PascalCase, ending in "Error". */
  title?: string;
  fingerprint?: string[];
  tags?: Record<string, string>;
  level?: CrashLevel;
}

export function captureException(error: unknown, _info?: unknown, options: ReportOptions = {}) {
  console.warn(options.title ?? 'Error', error);
}
