export type AdapterState =
  'Unknown' | 'Resetting' | 'Unsupported' | 'Unauthorized' | 'PoweredOff' | 'PoweredOn';

/** One value of a lock that Bluetooth reads or writes. Values are base64 texts, uuids are in lower case. */
export interface LockCharacteristic {
  uuid: string;
  read(): Promise<string | null>;
  /** Resolves when the lock has confirmed it. */
  write(value: string): Promise<void>;
  /** `report` gets an error when the subscription ends by itself. */
  subscribe(report: (error: Error | null, value: string | null) => void): () => void;
}
export interface LockService {
  uuid: string;
  characteristics(): Promise<LockCharacteristic[]>;
}
export interface LockDevice {
  id: string;
  name: string | null;
  services(): Promise<LockService[]>;
  isConnected(): Promise<boolean>;
  disconnect(): Promise<void>;
}
export interface SeenDevice {
  id: string;
  name: string | null;
  /** Connects as soon as the lock answers, past what the phone remembers of it, and learns all its services. */
  connect(): Promise<LockDevice>;
  /** Ends the connection to the lock, also one that is still being made. */
  letGo(): Promise<void>;
}

/** Bluetooth Low Energy. Ask for the permission "bluetooth" first. */
export interface LockRadio {
  state(): Promise<AdapterState>;
  /**
   * Reports each device in reach once, or what went wrong; returns the end of the scan. `name` says who is
   * looked for, and others may be reported all the same.
   */
  scan(name: string, report: (error: Error | null, device: SeenDevice | null) => void): () => void;
}
/**
 * The phone's Bluetooth. It is prepared on first use, and from then on the system may ask the rider for
 * permission.
 */
export type GetLockRadio = () => LockRadio;
