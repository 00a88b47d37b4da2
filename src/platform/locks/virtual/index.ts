/*
 * Builds a radio whose scans find the locks in the set, followed by the one that stands beside the
 * scanned name.
 */
import { type VirtualLock, virtualRadio } from './air';
import { lockBeside } from './street';

export type { VirtualLock } from './air';

/** Locks that a test has built itself. */
export const locksInReach = new Set<VirtualLock>();

export const virtualLockRadio = () =>
  virtualRadio((name) => {
    const lock = lockBeside(name);
    return lock ? [...locksInReach, lock] : locksInReach;
  });
