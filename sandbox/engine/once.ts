import type { MiddlewareHandler } from 'hono';
import type { Env } from './http';
import { kept } from './kept';

const KEPT = 200;

/** Answers by method, path and key. */
const answersOf = kept((_owner: object) => new Map<string, Promise<Response>>());

/** Answers a call that comes again with the same key as before, and does nothing for it. */
export const onlyOnce: MiddlewareHandler<Env> = async (c, next) => {
  const key = c.req.header('idempotency-key');
  if (!key) return next();
  const answers = answersOf(c.var.rider ?? c.var.tenant);
  const call = `${c.req.method} ${c.var.path} ${key}`;
  const earlier = answers.get(call);
  if (earlier) {
    c.res = (await earlier).clone();
    return;
  }
  const answer = next().then(() => c.res.clone());
  answers.set(call, answer);
  const [oldest = call] = answers.keys();
  if (answers.size > KEPT) answers.delete(oldest);
  // A call that failed here is forgotten, since it may go well the next time.
  if ((await answer).status >= 500) answers.delete(call);
};
