/*
 * Writes each call into `state.requests` before it is handled and completes the same entry
 * afterwards. Strings under telling names are cut short on the way in, and those of an answer when
 * somebody reads it.
 */
import type { MiddlewareHandler } from 'hono';
import { iso } from './clock';
import type { Env } from './http';
import type { Recorded } from './state';

/**
 * Entries in the list; the older ones drop out.
 */
const KEPT = 1000;
/**
 * Entries that may still hold their answer, far fewer since answers can be long.
 */
const KEPT_ANSWERS = 100;
const headersOfInterest = [
  'authorization',
  'accept-language',
  'content-type',
  'user-agent',
  'os',
  'app-version',
  'device-position',
  'appsflyer-id',
  'idempotency-key',
];

/**
 * A text of 13 or more characters keeps its first six and last four: "Bearer abcdefghijkl" becomes
 * "Bearer…ijkl". A shorter one would be nearly given away by that, so nothing of it stays.
 */
const shorten = (text: string) => (text.length > 12 ? `${text.slice(0, 6)}…${text.slice(-4)}` : '…');
const secretNames = /password|token|secret|jwt|cvc|cardNumber/i;

/**
 * The name travels down through lists, so the strings in `tokens: [...]` are shortened too, while
 * an object inside goes by its own keys. Builds new objects and leaves the given value as it was.
 */
function withoutSecrets(value: unknown, name = ''): unknown {
  if (typeof value === 'string') return secretNames.test(name) ? shorten(value) : value;
  if (Array.isArray(value)) return value.map((one) => withoutSecrets(one, name));
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, withoutSecrets(one, key)]));
}

/** The first items of a list show what the others look like. */
const withoutRest = (_name: string, value: unknown) =>
  Array.isArray(value) && value.length > 4 ? [...value.slice(0, 3), `… and ${value.length - 3} more`] : value;

/**
 * Parses only when asked, which spares each call the work. `withoutRest` runs first, as the
 * reviver: a list of ten keeps three items and "… and 7 more".
 */
const readAnswer = (text: string) => () => withoutSecrets(JSON.parse(text, withoutRest));

async function readBody(request: { header(name: string): string | undefined; text(): Promise<string> }) {
  const type = request.header('content-type') ?? '';
  // Files aren't recorded, only their size: those who store them read them.
  if (type.includes('multipart')) return `(${request.header('content-length') ?? 'some'} bytes)`;
  // Hono remembers the text, so the handler can still read the body after this.
  const text = await request.text();
  if (!text) return undefined;
  try {
    return withoutSecrets(JSON.parse(text));
  } catch {
    return text.slice(0, 200);
  }
}

/**
 * Reads a clone, since a body can be read only once and the caller still needs it. A body that
 * isn't JSON gives no reason.
 */
async function readRefusal(answer: Response) {
  const { errorCode, errorMessage } = await answer
    .clone()
    .json()
    .catch(() => ({}));
  return [errorCode, errorMessage].filter(Boolean).join(': ') || undefined;
}

export const recorder: MiddlewareHandler<Env> = async (c, next) => {
  const { state, clock } = c.var;
  const queries = Object.entries(c.req.queries());
  const headers = headersOfInterest.flatMap((name) => {
    const value = c.req.header(name);
    return value === undefined ? [] : [[name, name === 'authorization' ? shorten(value) : value]];
  });
  const recorded: Recorded = {
    at: iso(clock.now()),
    service: c.var.service,
    method: c.req.method,
    path: c.var.path,
    query: Object.fromEntries(queries.map(([key, all]) => [key, all.length > 1 ? all : (all[0] ?? '')])),
    headers: Object.fromEntries(headers),
    body: c.req.method === 'GET' ? undefined : await readBody(c.req),
  };
  // Entered before `next`, so that a call still under way, or one that throws, is in the list.
  state.requests.push(recorded);
  // Each call adds one entry, so just one, the 101st from the end, can newly fall outside the
  // hundred.
  delete state.requests.at(-KEPT_ANSWERS - 1)?.answer;
  if (state.requests.length > KEPT) state.requests.splice(0, state.requests.length - KEPT);
  const start = performance.now();
  try {
    await next();
    recorded.status = c.res.status;
    if (c.var.answer) recorded.answer = readAnswer(c.var.answer);
    if (c.res.status >= 400) recorded.refusal = await readRefusal(c.res);
  } finally {
    // Read after `next`, when the handlers further in have had their chance to set them.
    recorded.tenant = c.var.tenant?.name;
    recorded.riderId = c.var.rider?.id;
    recorded.milliseconds = Math.round(performance.now() - start);
  }
};
