import { isIP } from 'node:net';
import type { MiddlewareHandler } from 'hono';
import { cors } from 'hono/cors';
import { type Env, refuse } from './http';

/**
 * Whether a caller came by this server's address or by "localhost". A page elsewhere can point a name of its own at
 * this machine and then passes for one of ours; with a bare address nobody can.
 */
export function isOwnHost(host: string) {
  const name = host.replace(/:\d+$/, '').replace(/^\[|\]$/g, '');
  return isIP(name) > 0 || /(^|\.)localhost$/.test(name);
}

/** Lets apps call from any address: in a browser the app may stand anywhere. */
const openToApps: MiddlewareHandler<Env> = cors({
  origin: '*',
  allowMethods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
  allowHeaders: [
    'Authorization',
    'Content-Type',
    'Accept-Language',
    'User-Agent',
    'OS',
    'App-Version',
    'Device-Position',
    'appsflyer-id',
    'Idempotency-Key',
  ],
  exposeHeaders: ['x-pagination-number', 'x-pagination-last', 'x-pagination-totalelements'],
  maxAge: 600,
});

/** Lets only the control page call itself: it shows every code and changes everything. */
const ownPagesOnly: MiddlewareHandler<Env> = async (c, next) => {
  const origin = c.req.header('origin');
  if (origin && origin.replace(/^https?:\/\//, '') !== new URL(c.req.url).host) {
    refuse(403, 'X403', 'Please use the control page itself.', `Called from ${origin}`);
  }
  await next();
};

export const checkOrigin: MiddlewareHandler<Env> = (c, next) =>
  (/^\/control(\/|$)/.test(c.var.path) ? ownPagesOnly : openToApps)(c, next);
