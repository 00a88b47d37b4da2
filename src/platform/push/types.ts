export interface PushSubscription {
  id: string | null;
  optedIn: boolean;
}
export interface PushClick {
  launchUrl?: string;
  data?: Record<string, unknown>;
}
export interface PushMessage {
  title?: string;
  body?: string;
  /** Keeps the message from being shown. It has to be called at once, not after an await. */
  keepBack(): void;
}
/** Listeners may be added before `start`. Until then there is no subscription, and permission is refused. */
export interface Push {
  start(appId: string): void;
  requestPermission(fallbackToSettings: boolean): Promise<boolean>;
  subscription(): Promise<PushSubscription>;
  onSubscriptionChange(report: (subscription: PushSubscription) => void): () => void;
  onPermissionChange(report: (allowed: boolean) => void): () => void;
  onClick(report: (click: PushClick) => void): () => void;
  /** Reports a message that arrives while the app is open. It shows unless `keepBack` is called. */
  onForeground(report: (message: PushMessage) => void): () => void;
}
