export type EventProperties = Record<string, unknown>;

/** Looks at every event on its way out and may change its properties. */
export interface AnalyticsPlugin {
  name: string;
  type: 'enrichment';
  execute(event: AnalyticsEventRecord): Promise<AnalyticsEventRecord | null>;
}
export interface AnalyticsEventRecord {
  event_type: string;
  event_properties?: EventProperties;
  [member: string]: unknown;
}
export interface ProductAnalyticsOptions {
  serverZone: 'EU' | 'US';
  minIdLength?: number;
  /** Switches for what is read from the device: "adid", "appSetId", "idfv", "ipAddress" … */
  trackingOptions?: Record<string, boolean>;
}
/** Product analytics. */
export interface ProductAnalytics {
  /** May be called again after `reset`. */
  start(key: string, options: ProductAnalyticsOptions): Promise<void>;
  /** Takes the place of a plugin of the same name. */
  addPlugin(plugin: AnalyticsPlugin): void;
  setUserId(id: string | null): void;
  setUserProperties(properties: EventProperties): void;
  unsetUserProperties(names: string[]): void;
  setGroup(type: string, name: string): void;
  track(event: string, properties?: EventProperties): void;
  /** Forgets the rider and goes on with a new anonymous one. */
  reset(): void;
}

/** Customer messaging. */
export interface CustomerMessaging {
  /** The link of its message that opened the app, if one did. */
  openingPush(): Promise<string | null>;
  /** Also switches it on again after `stop`. */
  start(key: string, endpoint: string): void;
  /** Also deletes what the service keeps of the rider on the phone. */
  stop(): void;
  changeUser(id: string): void;
  track(event: string, properties?: EventProperties): void;
  requestPushPermission(options: {
    alert: boolean;
    sound: boolean;
    badge: boolean;
    provisional: boolean;
  }): void;
}

export interface AttributionLink {
  /** The service's word for whether it knows the link: "FOUND", "NOT_FOUND" or "ERROR". */
  deepLinkStatus?: string;
  /** `deep_link_value` is the app's own link. */
  data?: { deep_link_value?: unknown; [member: string]: unknown };
}
/** Attribution of installs, and the links that come with them. */
export interface Attribution {
  /** Never reads the advertising identifier. Rejects when the service can't start. */
  start(options: { devKey: string; appId?: string; isDebug?: boolean }): Promise<void>;
  setStopped(stopped: boolean): void;
  /** The service's id of this installation; null when there is none. Answers also before `start`. */
  deviceId(): Promise<string | null>;
  /** Rejects when the event isn't taken. */
  track(event: string, properties: EventProperties): Promise<void>;
  /** Subscribe before `start`, or the link of a new installation is missed. */
  onDeepLink(report: (link: AttributionLink) => void): () => void;
}

export interface Variant {
  key?: string;
  value?: string;
  payload?: unknown;
}
/** Where variants are kept between two runs. */
export interface ExperimentStorage {
  get(key: string): Promise<string | null>;
  put(key: string, value: string): Promise<void>;
  delete(key: string): Promise<void>;
}
export interface ExperimentOptions {
  serverZone: 'EU' | 'US';
  retryFetchOnFailure: boolean;
  storage: ExperimentStorage;
}
/** Knows the rider from product analytics. */
export interface ExperimentClient {
  /** Resolves once the variants kept from the last run can be read. */
  ready(): Promise<void>;
  start(): Promise<void>;
  stop(): void;
  fetch(): Promise<void>;
  /** Records that the rider was shown it. An empty record when there is none. */
  variant(flag: string): Variant;
  /** Records nothing. */
  all(): Record<string, Variant>;
}
export type CreateExperimentClient = (key: string, options: ExperimentOptions) => ExperimentClient;
