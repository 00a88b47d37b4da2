export interface PushSubscription {
  id: string | null;
  optedIn: boolean;
}
export interface PushClick {
  launchUrl?: string;
  data?: Record<string, unknown>;
}
export interface Push {
  start(appId: string): void;
  requestPermission(fallbackToSettings: boolean): Promise<boolean>;
  subscription(): Promise<PushSubscription>;
  onSubscriptionChange(report: (subscription: PushSubscription) => void): () => void;
  onClick(report: (click: PushClick) => void): () => void;
  /** A message that arrives while the app is open. It shows unless `keepBack` is called. */
  onForeground(report: (message: { title?: string; body?: string; keepBack(): void }) => void): () => void;
}
