import { parseArgs } from 'node:util';
import { serve } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { createOperator } from './operator';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '4400' },
    vehicles: { type: 'string' },
    web: { type: 'string' },
  },
});

const { app } = createOperator(values.vehicles ? { vehicles: Number(values.vehicles) } : {});

if (values.web) {
  const root = values.web;
  app.get('*', serveStatic({ root }));
  // The app finds its own way from any address.
  app.get('*', serveStatic({ root, path: 'index.html' }));
}

serve({ fetch: app.fetch, port: Number(values.port), hostname: '0.0.0.0' }, ({ port }) => {
  console.log(`The operator answers on http://localhost:${port} - look at http://localhost:${port}/control`);
});
