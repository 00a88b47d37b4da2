import type { GetLockRadio } from './types';
import { virtualLockRadio } from './virtual';

export type * from './types';

export const getLockRadio: GetLockRadio = virtualLockRadio;
