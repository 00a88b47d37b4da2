import { Hono } from 'hono';
import type { Env, Routes } from './http';

/**
 * Order of the pieces that can stand in the same place of a path: a fixed word first, then an id of a certain
 * form, any id, and the rest.
 */
const rankOf = (piece: string) => {
  if (piece.includes('*')) return '3';
  if (!piece.startsWith(':')) return '0';
  return piece.includes('{') ? '1' : '2';
};
const ranksOf = (path: string) => path.split('/').map(rankOf).join('');

/** The path without the names of its ids: "/vehicles/:id" and "/vehicles/:code" answer the same calls. */
const shapeOf = (path: string) => path.replace(/:\w+/g, ':');

/**
 * Sorts routes so that fixed words come before ids: "/vehicles/nearby" is never taken for the vehicle
 * "nearby". Two routes that answer the same calls end the start, as one of them would be dead.
 */
export function inOrder(routes: Routes): Routes {
  const ordered = new Hono<Env>();
  const owners = new Map<string, string>();
  for (const { method, path } of routes.routes) {
    const call = `${method} ${shapeOf(path)}`;
    const owner = owners.get(call);
    if (owner) throw new Error(`${method} ${path} would never be reached: ${owner} answers its calls`);
    owners.set(call, path);
  }
  const byRank = routes.routes.toSorted((one, other) => {
    const [left, right] = [ranksOf(one.path), ranksOf(other.path)];
    return left < right ? -1 : Number(left > right);
  });
  for (const { method, path, handler } of byRank) ordered.on(method, path, handler);
  return ordered;
}
