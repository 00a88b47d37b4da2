import type { GetLockRadio } from './types';
import { type VirtualLock, virtualRadio } from './virtual';

export type * from './types';

/** The locks in reach of a browser, which has no radio for real ones. */
export const locksInReach = new Set<VirtualLock>();

export const getLockRadio: GetLockRadio = () => virtualRadio(locksInReach);
