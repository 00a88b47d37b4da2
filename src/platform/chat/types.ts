export interface SupportChat {
  start(key: string, appId?: string): Promise<void>;
  open(): Promise<void>;
}
