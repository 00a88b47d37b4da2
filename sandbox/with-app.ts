import type { Server } from 'node:http';
import { connect } from 'node:net';
import { serveStatic } from '@hono/node-server/serve-static';
import { Hono } from 'hono';
import { proxy } from 'hono/proxy';
import type { Operator } from './operator';

/**
 * Serves the operator and the app under one address: a browser on any device needs no other. `web` is the
 * folder of an exported app, or the address of the development server. What the operator doesn't know is the
 * app's.
 */
export function withApp({ app: operator, clock }: Operator, web: string) {
  const app = new Hono();
  if (web.startsWith('http')) {
    app.all('*', (c) => {
      const { pathname, search } = new URL(c.req.url);
      return proxy(web + pathname + search, c.req);
    });
  } else {
    app.get('*', serveStatic({ root: web }));
    // Unknown addresses get the app's page: the app finds its own way from there.
    app.get('*', serveStatic({ root: web, path: 'index.html' }));
  }
  const firstWord = (path: string) => path.split('/')[1] ?? '';
  const known = new Set(
    operator.routes.map(({ path }) => firstWord(path)).filter((word) => /^\w/.test(word)),
  );
  return async (request: Request, env?: object) => {
    if (known.has(firstWord(new URL(request.url).pathname))) return operator.fetch(request, env);
    return withOperatorTime(await app.fetch(request, env), clock.now());
  };
}

/**
 * Gives the app in a browser the operator's time, which follows when the control page beside it moves that.
 */
async function withOperatorTime(answer: Response, now: number) {
  if (!answer.headers.get('content-type')?.startsWith('text/html')) return answer;
  const script = `<script>{
    const phone = Date.now;
    let shift = ${now} - phone();
    Date.now = () => phone() + shift;
    new BroadcastChannel('operator-time').onmessage = ({ data }) => { shift = data - phone(); };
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
 * Passes on the connections of the development server, which stay open and tell the page about changed files.
 */
export function passConnections(server: Server, web: string) {
  const { hostname, port } = new URL(web);
  server.on('upgrade', (request, socket, head) => {
    const behind = connect(Number(port), hostname, () => {
      const headers = request.rawHeaders.map((part, at) => (at % 2 ? `${part}\r\n` : `${part}: `));
      behind.write(`${request.method} ${request.url} HTTP/1.1\r\n${headers.join('')}\r\n`);
      behind.write(head);
      socket.pipe(behind).pipe(socket);
    });
    for (const end of [socket, behind]) end.on('error', () => [socket, behind].map((one) => one.destroy()));
  });
}
