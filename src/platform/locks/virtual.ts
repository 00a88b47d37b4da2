import type { LockDevice, LockRadio } from './types';

/** What the phone does to a lock while it is connected. Uuids are those of characteristics. */
export interface VirtualConnection {
  read?(uuid: string): number[];
  write(uuid: string, bytes: number[]): void;
}
/** A lock as the air sees it: what stands behind its characteristics is its own business. */
export interface VirtualLock {
  name: string;
  /** The characteristics of each service. */
  services: Record<string, string[]>;
  connect(notify: (uuid: string, bytes: number[]) => void): VirtualConnection;
  /** "away" is never seen, "deaf" is seen but never connects, "mute" connects and confirms nothing. */
  trouble?: 'away' | 'deaf' | 'mute';
}

const toText = (bytes: number[]) => btoa(String.fromCharCode(...bytes));
const toBytes = (text: string) => [...atob(text)].map((letter) => letter.charCodeAt(0));
const never = () => new Promise<never>(() => {});
const soon = () => new Promise<void>((resolve) => setTimeout(resolve, 20));

type Listener = (error: Error | null, value: string | null) => void;

function connectTo(lock: VirtualLock): LockDevice {
  const listeners = new Map<string, Set<Listener>>();
  let isConnected = true;
  const connection = lock.connect((uuid, bytes) => {
    for (const report of listeners.get(uuid) ?? []) report(null, toText(bytes));
  });
  /** Every exchange takes a moment, and none works after the end. */
  const exchange = async <Answer>(act: () => Answer) => {
    await soon();
    if (lock.trouble === 'mute') return never();
    if (!isConnected) throw new Error(`${lock.name} is not connected`);
    return act();
  };
  return {
    id: lock.name,
    name: lock.name,
    services: async () =>
      Object.entries(lock.services).map(([service, uuids]) => ({
        uuid: service,
        characteristics: async () =>
          uuids.map((uuid) => ({
            uuid,
            read: () => exchange(() => toText(connection.read?.(uuid) ?? [])),
            write: (value) => exchange(() => connection.write(uuid, toBytes(value))),
            subscribe(report) {
              const heard = listeners.get(uuid) ?? new Set();
              listeners.set(uuid, heard.add(report));
              return () => {
                heard.delete(report);
              };
            },
          })),
      })),
    isConnected: async () => isConnected,
    disconnect: async () => {
      isConnected = false;
    },
  };
}

/** A radio for phones that exist only in a browser or a test. It finds the locks that stand in `locks`. */
export const virtualRadio = (locks: Iterable<VirtualLock>): LockRadio => ({
  state: async () => 'PoweredOn',
  scan(report) {
    const timer = setTimeout(() => {
      for (const lock of locks) {
        if (lock.trouble === 'away') continue;
        report(null, {
          id: lock.name,
          name: lock.name,
          connect: async () => (lock.trouble === 'deaf' ? never() : connectTo(lock)),
          letGo: async () => {},
        });
      }
    }, 20);
    return () => clearTimeout(timer);
  },
});

/** The locks in reach of a browser, which has no radio for real ones. */
export const locksInReach = new Set<VirtualLock>();
