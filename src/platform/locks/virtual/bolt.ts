import type { VirtualLock } from './air';

/** "halfway" is a bolt that got stuck on its way. */
export type BoltPlace = 'open' | 'closed' | 'halfway';

/** The part of a lock that moves. Everything else of a virtual lock only talks to the phone. */
export interface Bolt {
  place(): BoltPlace;
  move(to: 'open' | 'closed'): void;
}

/** How the locks of one maker speak. Written from what these locks expect, not from what the app sends. */
export type Speech = Pick<VirtualLock, 'services' | 'connect'>;

export const randomBytes = (count: number) =>
  Array.from({ length: count }, () => Math.floor(Math.random() * 256));
export const isSame = (some: readonly number[], others: readonly number[]) =>
  some.length === others.length && some.every((byte, at) => byte === others[at]);
