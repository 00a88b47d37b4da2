export interface ConsentEntry {
  templateId: string;
  dataProcessor: string;
  status: boolean;
}
export interface ConsentManager {
  configure(settingsId: string): Promise<void>;
  /** Whether the rider still has to be asked, and what is decided so far. */
  status(): Promise<{ shouldCollectConsent: boolean; consents: ConsentEntry[] }>;
  /** The banner that needs an answer. */
  showFirstLayer(): Promise<ConsentEntry[]>;
  /** All details, for riders who want to change their mind. */
  showSecondLayer(): Promise<ConsentEntry[]>;
}
