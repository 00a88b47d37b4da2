import type { MiddlewareHandler } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { type Call, type Env, refusalBody, reply } from './http';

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

/** An error that goes through the whole server and ends the connection, which to the caller looks broken. */
export class ConnectionLost extends Error {}

/** Whether a path fits the wanted one, in which "*" stands for one piece. */
export function isPath(path: string, wanted: string) {
  const pieces = path.replace(/\/$/, '').split('/');
  const named = wanted.replace(/\/$/, '').split('/');
  return pieces.length === named.length && named.every((piece, at) => piece === '*' || piece === pieces[at]);
}

const matches = (fault: Fault, c: Call) => {
  if (fault.method && fault.method.toUpperCase() !== c.req.method) return false;
  // A fault for every call spares pictures and map tiles, which would use it up.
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
