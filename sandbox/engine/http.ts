import { randomUUID } from 'node:crypto';
import type { Context, Hono } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { Rider } from '../riders/riders';
import { payIn } from '../tenants/money';
import { sayIn } from '../tenants/phrases';
import type { Tenant } from '../tenants/tenant';
import type { Clock } from './clock';
import type { Levers } from './levers';
import type { State } from './state';

export interface Env {
  // The socket of the request when a real server runs; absent in process.
  Bindings: { incoming?: { socket: { destroy(): void } } };
  Variables: {
    state: State;
    clock: Clock;
    tenant: Tenant;
    rider?: Rider;
    service: string;
    path: string;
    answer?: string;
  };
}

/** An answer: what this app reads of it, and whatever else operators send. */
export type Told<Known> = Known & Record<string, unknown>;

export type Call = Context<Env>;
export type Routes = Hono<Env>;

/**
 * One part of the operator's business. Each service has its own address; a subsystem adds its paths to
 * those that it needs, in any order.
 */
export interface Subsystem {
  /**
   * Brings up to date what time alone has changed. It runs before each call, so no answer has to think of it.
   */
  settle?(tenant: Tenant): void;
  /** Brings up to date what time has changed for the rider who calls. */
  settleRider?(rider: Rider): void;
  /** Adds paths for sign-in and tokens, under authUrl + "/api/" + uuid. */
  auth?(routes: Routes): void;
  /** Adds paths under coreUrl + "/front". */
  front?(routes: Routes): void;
  /** Adds paths under coreUrl itself. */
  core?(routes: Routes): void;
  /** Adds pages and outside services, under the server's own address. */
  outside?(routes: Routes): void;
  /** What people and tests can make happen in town, offered on the control page and by `control.pull`. */
  levers?(tenant: Tenant): Levers;
  /** Adds other calls for people and tests, under "/control/api". */
  control?(routes: Routes): void;
}

/** A refusal as the app's network client expects it. `userMessage` is what the rider reads. */
export class Refusal extends Error {
  constructor(
    readonly status: ContentfulStatusCode,
    readonly errorCode: string,
    readonly userMessage: string,
    message = userMessage,
  ) {
    super(message);
  }
}

export function refuse(
  status: ContentfulStatusCode,
  errorCode: string,
  userMessage: string,
  errorMessage?: string,
): never {
  throw new Refusal(status, errorCode, userMessage, errorMessage);
}

export const notFound = (what = 'This'): never =>
  refuse(404, 'X404', `${what} doesn't exist any more.`, 'Not found');

export function refusalBody(refusal: Pick<Refusal, 'errorCode' | 'userMessage' | 'message'>) {
  const { errorCode, userMessage, message } = refusal;
  return { errorCode, errorMessage: message, userMessage, traceId: randomUUID() };
}

/** The address under which the caller reached this server: behind any port, and from a phone. */
export function originOf(c: Call): string {
  const url = new URL(c.req.url);
  const proto = c.req.header('x-forwarded-proto');
  return proto ? `${proto}://${url.host}` : url.origin;
}

/**
 * Answers with a record. Pages and pictures of this server stand in it as "operator:/…"; riders get the full
 * address, the operator's own words in their language, and prices in its money.
 */
export function reply(c: Call, body: unknown, status: ContentfulStatusCode = 200) {
  const { tenant } = c.var;
  const language = c.req.header('accept-language')?.slice(0, 2) ?? 'en';
  const priced = tenant && tenant.worthOfEuro !== 1 ? JSON.parse(JSON.stringify(body, payIn(tenant))) : body;
  const text = JSON.stringify(priced, language === 'en' ? undefined : sayIn(language)).replaceAll(
    'operator:/',
    `${originOf(c)}/`,
  );
  c.set('answer', text);
  return c.body(text, status, { 'content-type': 'application/json' });
}

/** An answer that says nothing but "done". */
export const done = (c: Call) => reply(c, {});

export async function bodyOf<Body = Record<string, unknown>>(c: Call): Promise<Body> {
  const text = await c.req.text();
  if (!text) return {} as Body;
  try {
    return JSON.parse(text) as Body;
  } catch {
    return refuse(400, 'X400', 'Something went wrong. Please try again.', 'The body is no JSON');
  }
}

/** Finds the operator for calls outside the services, whose address names it. */
export function tenantOf(c: Call): Tenant {
  const named = c.req.param('tenant') ?? '';
  const found = c.var.state.tenants.find(({ name, code, uuid }) => [name, code, uuid].includes(named));
  return found ?? notFound('This operator');
}

export function riderOf(c: Call): Rider {
  return c.var.rider ?? refuse(401, 'JWT006', 'Please sign in.', 'Authorization header missing');
}

export function numberOf(value: unknown): number | null {
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : Number.NaN;
  return Number.isFinite(number) ? number : null;
}

/** Reads a number that somebody typed on the control page. */
export const numberIn = (value: unknown): number => {
  const number = value === '' || value === null ? Number.NaN : Number(value);
  return Number.isFinite(number) ? number : refuse(400, 'X400', `"${value}" is no number.`);
};

/** One page of a list, with the three headers that tell the app whether to ask for more. */
export function replyPage<Item>(
  c: Call,
  items: Item[],
  usualSize: number,
  tell: (item: Item) => unknown = (item) => item,
) {
  const size = numberOf(c.req.query('size')) ?? usualSize;
  const page = numberOf(c.req.query('page')) ?? 0;
  const last = (page + 1) * size >= items.length;
  c.header('x-pagination-number', String(page));
  c.header('x-pagination-last', String(last));
  c.header('x-pagination-totalelements', String(items.length));
  return reply(c, items.slice(page * size, (page + 1) * size).map(tell));
}
