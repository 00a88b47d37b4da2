import type { LockDevice, LockRadio } from '../types';

/** What the phone does to a lock while it is connected. Uuids are those of characteristics. */
export interface VirtualConnection {
  read?(uuid: string): number[];
  write(uuid: string, bytes: number[]): void;
}
/** A lock as a phone sees it over Bluetooth. How it comes by its answers is its own business. */
export interface VirtualLock {
  name: string;
  /** The characteristics of each service. */
  services: Record<string, string[]>;
  /** `hangUp` ends the connection from the lock's side. */
  connect(notify: (uuid: string, bytes: number[]) => void, hangUp: () => void): VirtualConnection;
  /**
   * "away" is never seen, "deaf" is seen but never connects, "mute" connects and confirms nothing, "slow"
   * takes its time for everything.
   */
  trouble?: 'away' | 'deaf' | 'mute' | 'slow';
}

const toText = (bytes: number[]) => btoa(String.fromCharCode(...bytes));
const toBytes = (text: string) => [...atob(text)].map((letter) => letter.charCodeAt(0));
const never = () => new Promise<never>(() => {});
const after = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

const A_MOMENT = 20;
const SLOW = { connection: 5000, exchange: 1000 };

type Listener = (error: Error | null, value: string | null) => void;

function connectTo(lock: VirtualLock): LockDevice {
  const listeners = new Map<string, Set<Listener>>();
  let isConnected = true;
  const connection = lock.connect(
    (uuid, bytes) => {
      for (const report of listeners.get(uuid) ?? []) report(null, toText(bytes));
    },
    () => {
      isConnected = false;
    },
  );
  const checkLine = () => {
    if (!isConnected) throw new Error(`${lock.name} was disconnected`);
  };
  /** Every exchange takes a moment, and is confirmed only while the connection stands. */
  const exchange = async <Answer>(act: () => Answer) => {
    await after(lock.trouble === 'slow' ? SLOW.exchange : A_MOMENT);
    if (lock.trouble === 'mute') return never();
    checkLine();
    const answer = act();
    checkLine();
    return answer;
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

/** A radio for phones that exist only in a browser or a test. `listen` gives the locks around the rider. */
export const virtualRadio = (listen: (name: string) => Iterable<VirtualLock>): LockRadio => ({
  state: async () => 'PoweredOn',
  scan(name, report) {
    const timer = setTimeout(() => {
      for (const lock of listen(name)) {
        if (lock.trouble === 'away') continue;
        report(null, {
          id: lock.name,
          name: lock.name,
          connect: async () => {
            if (lock.trouble === 'deaf') return never();
            if (lock.trouble === 'slow') await after(SLOW.connection);
            return connectTo(lock);
          },
          letGo: async () => {},
        });
      }
    }, A_MOMENT);
    return () => clearTimeout(timer);
  },
});
