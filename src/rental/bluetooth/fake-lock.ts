import { locksInReach } from '#/platform/locks/virtual';
import type { Bolt, BoltPlace, Speech } from '#/platform/locks/virtual/bolt';

interface Fate {
  place?: BoltPlace;
  /** The number of orders that the lock doesn't follow at first. */
  jams?: number;
  /** Changes what the lock says; nothing for a lock that has gone silent. */
  twist?(bytes: number[]): number[] | null;
}

/** Sets a virtual lock beside the phone, and tells what has happened to it. */
export function placeLock(
  name: string,
  speak: (bolt: Bolt) => Speech,
  { place = 'open', jams = 0, twist }: Fate,
) {
  const seen = { place, taken: [] as BoltPlace[], connections: 0 };
  const { services, connect } = speak({
    place: () => seen.place,
    move(to) {
      seen.taken.push(to);
      if (jams-- <= 0) seen.place = to;
    },
  });
  locksInReach.add({
    name,
    services,
    connect(notify, hangUp) {
      seen.connections++;
      return connect((uuid, bytes) => {
        const words = twist ? twist(bytes) : bytes;
        if (words) notify(uuid, words);
      }, hangUp);
    },
  });
  return seen;
}

/** How a command ends, however long it takes. */
export async function outcome(work: Promise<unknown> | undefined) {
  const end = work?.catch((error) => error.message);
  await jest.advanceTimersByTimeAsync(120_000);
  return end;
}

export function clearStreet() {
  jest.useFakeTimers();
  jest.spyOn(console, 'debug').mockImplementation(() => {});
  locksInReach.clear();
}
