export type CrashLevel = 'fatal' | 'error' | 'warning' | 'info' | 'debug';

export interface CrashScope {
  fingerprint?: string[];
  tags?: Record<string, string>;
  extras?: Record<string, unknown>;
  level?: CrashLevel;
}
/** The parts of an outgoing report that the app may look at and change. */
export interface CrashEvent {
  message?: string;
  exception?: { values?: { type?: string; value?: string }[] };
  extra?: Record<string, unknown>;
  tags?: Record<string, unknown>;
  request?: unknown;
  breadcrumbs?: Breadcrumb[];
  /** What happened in a measured stretch of the app's run, requests included. */
  spans?: object[];
  [member: string]: unknown;
}
export interface Breadcrumb {
  category?: string;
  message?: string;
  data?: Record<string, unknown>;
}
export interface CrashOptions {
  dsn: string;
  environment: string;
  release?: string;
  dist?: string;
  tracesSampleRate: number;
  /** Null keeps the report back. */
  beforeSend(event: CrashEvent, original: unknown): CrashEvent | null;
  /** The same as `beforeSend`, for measured stretches of the app's run. */
  beforeSendTransaction(event: CrashEvent): CrashEvent | null;
  beforeBreadcrumb(breadcrumb: Breadcrumb): Breadcrumb | null;
}
/** Sends reports of crashes and failures. Without `start` nothing has any effect. */
export interface CrashReports {
  start(options: CrashOptions): void;
  setTags(tags: Record<string, string>): void;
  setUser(user: { id: string } | null): void;
  exception(error: unknown, scope: CrashScope): void;
  message(text: string, scope: CrashScope): void;
  breadcrumb(breadcrumb: Breadcrumb): void;
}
