export type EventProperties = Record<string, unknown>;

/** Product analytics. */
export interface ProductAnalytics {
  start(key: string, options: { serverZone: 'EU' | 'US' }): Promise<void>;
  setUserId(id: string | null): void;
  setUserProperties(properties: EventProperties): void;
  track(event: string, properties?: EventProperties): void;
  setOptOut(optOut: boolean): void;
  reset(): void;
  flush(): Promise<void>;
}
/** Customer messaging. */
export interface CustomerMessaging {
  start(key: string, endpoint: string): void;
  stop(): void;
  changeUser(id: string): void;
  setUserProperty(name: string, value: string | number | boolean | null): void;
  track(event: string, properties?: EventProperties): void;
}
/** Attribution of installs, and the links that come with them. */
export interface Attribution {
  start(options: { devKey: string; appId: string }): Promise<void>;
  stop(): void;
  setUserId(id: string): void;
  deviceId(): Promise<string | null>;
  track(event: string, properties?: EventProperties): void;
  onDeepLink(report: (link: { url?: string; value?: string; deferred: boolean }) => void): () => void;
}
export interface Variant {
  key?: string;
  value?: string;
  payload?: unknown;
}
export interface ExperimentClient {
  start(user: { userId?: string }): Promise<void>;
  stop(): void;
  fetch(user: { userId?: string }): Promise<void>;
  variant(flag: string): Variant;
  all(): Record<string, Variant>;
  exposure(flag: string): void;
  clear(): void;
}
/** Resolves once the variants kept from the last run can be read. */
export type CreateExperimentClient = (key: string) => Promise<ExperimentClient>;
