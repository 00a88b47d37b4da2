/**
 * Tokens and lock keys. `clear` removes every entry that the app ever wrote, also those of an earlier run.
 * Keys are made of letters, digits, "_" and "-".
 */
export interface SecureStorage {
  hasItem(key: string): Promise<boolean>;
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<void>;
  clear(): Promise<void>;
  /** Reports what others make of an entry: in a browser all tabs share the store. */
  followOthers(key: string, report: (text: string | null) => void): void;
}
