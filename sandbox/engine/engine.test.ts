/*
 * Checks two promises of the server in process, with no port opened: which route answers a path,
 * and what the control API turns away. The routing cases pass small made-up route tables through
 * `inOrder`; the others send requests to a whole operator.
 */
import { Hono } from 'hono';
import { createOperator } from '../operator';
import type { Env, Routes } from './http';
import { inOrder } from './paths';

/**
 * Each route answers with its own pattern, so the body tells which one won.
 */
const answering = (...paths: string[]): Routes => {
  const routes = new Hono<Env>();
  for (const path of paths) routes.get(path, (c) => c.text(path));
  return routes;
};

test.each([
  ['/vehicles/nearby', '/vehicles/nearby'],
  ['/vehicles/12', '/vehicles/:id{[0-9]+}'],
  ['/vehicles/F-12', '/vehicles/:code'],
  ['/vehicles/code/damages', '/vehicles/code/:code'],
  ['/vehicles/12/damages', '/vehicles/:id/damages'],
  ['/vehicles/12/photos/3', '/vehicles/*'],
])('%s is answered by %s, although broader paths were added first', async (path, owner) => {
  const routes = answering(
    '/vehicles/*',
    '/vehicles/:code',
    '/vehicles/:id{[0-9]+}',
    '/vehicles/:id/damages',
    '/vehicles/code/:code',
    '/vehicles/nearby',
  );
  expect(await (await inOrder(routes).request(path)).text()).toBe(owner);
});

test('a path that another one would swallow whole is refused at the start', () => {
  expect(() => inOrder(answering('/vehicles/:id', '/vehicles/:code'))).toThrow('/vehicles/:code');
});

describe('the control page', () => {
  const reset = (origin?: string) =>
    createOperator({ vehicles: 1 }).app.request('http://operator.test/control/api/reset', {
      method: 'POST',
      headers: origin ? { origin } : {},
    });

  test('is closed to pages from elsewhere', async () => {
    expect((await reset('http://localhost:3000')).status).toBe(403);
    // Browsers send the word "null" as the origin of sandboxed frames.
    expect((await reset('null')).status).toBe(403);
    const own = await reset('http://operator.test');
    expect([own.status, own.headers.get('access-control-allow-origin')]).toEqual([200, null]);
  });

  test('refuses a time that is none, and goes on', async () => {
    const { app } = createOperator({ vehicles: 1 });
    // Valid JSON, so parsing lets it through; in `Clock.set`, "soon" minus a number would give
    // NaN, on which `iso` throws.
    const body = JSON.stringify({ time: 'soon' });
    const answer = await app.request('http://operator.test/control/api/clock', { method: 'PUT', body });
    expect(answer.status).toBe(400);
    expect((await app.request('http://operator.test/control')).status).toBe(200);
  });
});
