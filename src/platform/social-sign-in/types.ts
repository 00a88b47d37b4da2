export type SocialResult =
  | { outcome: 'signed-in'; token: string; email?: string; firstName?: string; lastName?: string }
  | { outcome: 'cancelled' };

/** Each rejects when the provider fails or gives no token. Only Apple tells e-mail and names, and only once. */
export interface SocialSignIn {
  google(webClientId: string): Promise<SocialResult>;
  facebook(): Promise<SocialResult>;
  apple(): Promise<SocialResult>;
  /** Whether this build, on this device, can ask the provider at all. */
  isAvailable(provider: 'google' | 'facebook' | 'apple'): boolean;
}
