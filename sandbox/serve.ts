/*
 * Starts the operator from the command line; without `--vehicles` the operator uses its own
 * default number.
 */
import type { AddressInfo } from 'node:net';
import { parseArgs } from 'node:util';
import { createOperator } from './operator';
import { listen } from './with-app';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '4400' },
    vehicles: { type: 'string' },
    web: { type: 'string' },
    network: { type: 'boolean' },
  },
});

const { port, vehicles, web, network } = values;
const operator = createOperator(vehicles ? { vehicles: Number(vehicles) } : {});
listen(operator, { port: Number(port), web, network }).then((server) => {
  // Asks the server for its port, because with `--port 0` the system picks a free one.
  const address = `http://localhost:${(server.address() as AddressInfo).port}`;
  console.log(`The operator answers on ${address} - look at ${address}/control`);
});
