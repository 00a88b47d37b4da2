import type { Server } from 'node:http';
import { parseArgs } from 'node:util';
import { serve } from '@hono/node-server';
import { createOperator } from './operator';
import { passConnections, withApp } from './with-app';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '4400' },
    vehicles: { type: 'string' },
    /** Folder or address of the app, to serve both under one address. */
    web: { type: 'string' },
  },
});

const operator = createOperator(values.vehicles ? { vehicles: Number(values.vehicles) } : {});
const fetch = values.web ? withApp(operator, values.web) : operator.app.fetch;

// The server listens to the whole network, so that phones reach it. So does everybody else there: the control
// page has no login.
const server = serve({ fetch, port: Number(values.port), hostname: '0.0.0.0' }, ({ port }) => {
  console.log(`The operator answers on http://localhost:${port} - look at http://localhost:${port}/control`);
});
if (values.web?.startsWith('http')) passConnections(server as Server, values.web);
