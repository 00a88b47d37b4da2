import type { GetLockRadio } from './types';
import { locksInReach, virtualRadio } from './virtual';

export type * from './types';

export const getLockRadio: GetLockRadio = () => virtualRadio(locksInReach);
