import type { Server } from 'node:http';
import { connect } from 'node:net';
import { serve } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { Hono } from 'hono';
import { proxy } from 'hono/proxy';
import { toLngLat } from './city/position';
import { isOwnHost } from './engine/origins';
import type { Operator } from './operator';

/**
 * What the development server has for the app itself: its program, pictures, and the places of its errors. All the
 * rest are tools for whoever sits at this machine, and it can't tell whom a call was passed on for.
 */
const filesOfApp = /\.(bundle|map)$|^\/assets\/|^\/(status|symbolicate)$/;
const connectionsOfApp = /^\/(hot|message|inspector\/device)$/;

/**
 * Serves the operator and the app under one address: a browser on any device needs no other. `web` is the
 * folder of an exported app, or the address of the development server. What the operator doesn't know is the
 * app's, and unknown addresses get the app's page: the app finds its own way from there.
 */
export function withApp({ app: operator, clock }: Operator, web: string) {
  const app = new Hono();
  if (web.startsWith('http')) {
    app.all('*', (c) => {
      const { pathname, search } = new URL(c.req.url);
      const { origin, ...headers } = c.req.header();
      // The development server refuses fonts to a page that it doesn't know by its address in the network.
      const isOwn = origin?.replace(/^https?:\/\//, '') === headers.host;
      return proxy(web + (filesOfApp.test(pathname) ? pathname + search : '/'), {
        raw: c.req.raw,
        headers: isOwn ? headers : { ...headers, origin },
      });
    });
  } else {
    app.get('*', serveStatic({ root: web }));
    app.get('*', serveStatic({ root: web, path: 'index.html' }));
  }
  const firstWord = (path: string) => path.split('/')[1] ?? '';
  const known = new Set(
    operator.routes.map(({ path }) => firstWord(path)).filter((word) => /^\w/.test(word)),
  );
  return async (request: Request, env?: object) => {
    if (known.has(firstWord(new URL(request.url).pathname))) return operator.fetch(request, env);
    return withOperatorTime(await app.fetch(request, env), clock.now(), web.startsWith('http') ? inTown : '');
  };
}

/** Whoever tries the app sits far from the invented town, and would see nothing but the sea around it. */
const [longitude, latitude] = toLngLat([0, 0]);
const inTown = `globalThis.riderApp = {
  permissions: { location: 'granted' },
  position: { latitude: ${latitude}, longitude: ${longitude}, accuracy: 10, heading: null, timestamp: Date.now() },
  ...globalThis.riderApp,
};`;

/**
 * Gives the app in a browser the operator's time, which follows when the control page beside it moves that.
 */
async function withOperatorTime(answer: Response, now: number, more: string) {
  if (!answer.headers.get('content-type')?.startsWith('text/html')) return answer;
  const script = `<script>{
    const phone = Date.now;
    let shift = ${now} - phone();
    Date.now = () => phone() + shift;
    new BroadcastChannel('operator-time').onmessage = ({ data }) => { shift = data - phone(); };
    ${more}
  }</script>`;
  const headers = new Headers(answer.headers);
  headers.delete('content-length');
  // No other site may show the app in a frame of its own. Whoever serves it to browsers should send this
  // header, too.
  headers.set('Content-Security-Policy', "frame-ancestors 'self'; object-src 'none'; base-uri 'self'");
  const page = (await answer.text()).replace('<head>', `<head>${script}`);
  return new Response(page, { status: answer.status, headers });
}

/**
 * Passes on the connections of the development server, which stay open and tell the app about changed files.
 */
function passConnections(server: Server, web: string) {
  const { hostname, port } = new URL(web);
  server.on('upgrade', (request, socket, head) => {
    const { host = '', origin } = request.headers;
    const isOwn = isOwnHost(host) && (!origin || origin.replace(/^https?:\/\//, '') === host);
    if (!isOwn || !connectionsOfApp.test(request.url?.split('?')[0] ?? '')) return socket.destroy();
    const behind = connect(Number(port), hostname, () => {
      const headers = request.rawHeaders.map((part, at) => (at % 2 ? `${part}\r\n` : `${part}: `));
      behind.write(`${request.method} ${request.url} HTTP/1.1\r\n${headers.join('')}\r\n`);
      behind.write(head);
      socket.pipe(behind).pipe(socket);
    });
    for (const end of [socket, behind]) end.on('error', () => [socket, behind].map((one) => one.destroy()));
  });
}

interface Opening {
  port: number;
  /** Folder or address of the app, to serve both under one address. */
  web?: string;
  /** Whether everybody in the network may call. The control page has no login, so usually only this machine may. */
  network?: boolean;
}

/** Opens the operator to callers, and resolves once it listens. */
export function listen(operator: Operator, { port, web, network }: Opening): Promise<Server> {
  const answer = web ? withApp(operator, web) : operator.app.fetch;
  const fetch = (request: Request, env: object) =>
    isOwnHost(new URL(request.url).host)
      ? answer(request, env)
      : new Response('This server answers only to its address, or to "localhost".', { status: 421 });
  return new Promise((resolve, reject) => {
    const server = serve({ fetch, port, hostname: network ? undefined : '127.0.0.1' }, () =>
      resolve(server),
    ) as Server;
    server.once('error', reject);
    if (web?.startsWith('http')) passConnections(server, web);
  });
}
