import type { MiddlewareHandler } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { type Call, type Env, refusalBody, reply } from './http';

/** What goes wrong with the next calls of a path. */
export interface Fault {
  method?: string;
  // As the app names it, such as "/rentals/*/operation"; "*" stands for one piece. Empty for every call.
  path: string;
  /** How many calls; 1 unless told. */
  times?: number;
  /** Refused with this status before anything is done. */
  status?: number;
  errorCode?: string;
  userMessage?: string;
  /** Answered with this in place of the real body. */
  body?: unknown;
  /** Done, but answered without a body. */
  empty?: boolean;
  /**
   * "before": the call never arrives. "after": it is done, and the answer gets lost. "gateway": it is done, and a
   * gateway that has given up answers in its place.
   */
  lost?: 'before' | 'after' | 'gateway';
  /** Milliseconds until the answer goes out. Longer than the app waits: done, and nobody listens. */
  delay?: number;
}

/** Thrown through the whole server: to the caller it is a connection that broke. */
export class ConnectionLost extends Error {}

/** "*" stands for one piece of the path. */
export function isPath(path: string, wanted: string) {
  const pieces = path.replace(/\/$/, '').split('/');
  const named = wanted.replace(/\/$/, '').split('/');
  return pieces.length === named.length && named.every((piece, at) => piece === '*' || piece === pieces[at]);
}

const matches = (fault: Fault, c: Call) => {
  if (fault.method && fault.method.toUpperCase() !== c.req.method) return false;
  // Pictures and map tiles would use the fault up.
  if (!fault.path) return c.var.service !== 'outside';
  return isPath(c.var.path, fault.path);
};

export const faultMaker: MiddlewareHandler<Env> = async (c, next) => {
  const { faults } = c.var.operator.state;
  const fault = faults.find((one) => matches(one, c));
  if (!fault) return next();
  const left = (fault.times ?? 1) - 1;
  if (left > 0) fault.times = left;
  else faults.splice(faults.indexOf(fault), 1);

  const lose = () => {
    c.env?.incoming?.socket.destroy();
    throw new ConnectionLost('The connection was lost');
  };
  if (fault.lost === 'before') lose();
  if (fault.status) {
    const userMessage = fault.userMessage ?? 'Something went wrong on our side. Please try again.';
    const refusal = {
      errorCode: fault.errorCode ?? '',
      userMessage,
      message: 'Asked for on the control page',
    };
    c.res = reply(c, fault.body ?? refusalBody(refusal), fault.status as ContentfulStatusCode);
  } else {
    await next();
    if (fault.body !== undefined) c.res = reply(c, fault.body);
    if (fault.empty) c.res = c.body(null, 200);
  }
  if (fault.lost === 'gateway') c.res = c.html('<html></html>', 503);
  if (fault.delay) await new Promise((resolve) => setTimeout(resolve, fault.delay));
  if (fault.lost === 'after') lose();
};
