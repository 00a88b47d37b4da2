import type { Outbox } from '../riders/outbox';
import type { Tenant } from '../tenants/tenant';

/** One call as it reached the operator; secrets in it are cut short. */
export interface Recorded {
  at: string;
  tenant?: string;
  service: string;
  method: string;
  /** The path as the app names it, without the service's address. */
  path: string;
  query: Record<string, string | string[]>;
  headers: Record<string, string>;
  body?: unknown;
  riderId?: number;
  status?: number;
  /** Why the call was refused: the code, and the reason in the developer's words. */
  refusal?: string;
  milliseconds?: number;
  /** What was answered, with secrets and long lists cut short. Only the newest calls remember it. */
  answer?: () => unknown;
}

/** What goes wrong with the next calls of a path. */
export interface Fault {
  method?: string;
  // The path as the app names it, such as "/rentals/*/operation"; "*" stands for one piece. Empty for every
  // call.
  path: string;
  /** How many calls fail; 1 unless told. */
  times?: number;
  /** Refuses the call with this status, before anything is done. */
  status?: number;
  errorCode?: string;
  userMessage?: string;
  /** Answers the call with this in place of the real body. */
  body?: unknown;
  /** Does what the call asks for, but answers without a body. */
  empty?: boolean;
  /**
   * How the call gets lost. "before": it never arrives. "after": it is done, and the answer gets lost.
   * "gateway": it is done, and a gateway that has given up answers in its place.
   */
  lost?: 'before' | 'after' | 'gateway';
  /**
   * Milliseconds until the answer goes out. When that is longer than the app waits, the call is done and
   * nobody listens.
   */
  delay?: number;
}

/** All that the server remembers, for each of its operators and for all of them together. */
export interface State {
  tenants: Tenant[];
  outbox: Outbox;
  requests: Recorded[];
  faults: Fault[];
}
