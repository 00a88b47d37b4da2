import type { MiddlewareHandler } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { type Call, type Env, refusalBody, reply } from './http';
import type { Fault } from './state';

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
  const { faults } = c.var.state;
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
