import { Hono } from 'hono';
import type * as City from '../city';
import type { Subsystem } from '../engine/http';

let served: Hono | undefined;

/** The map platform and the route planner of the town, loaded with the first call to either. */
export const town: Subsystem = {
  outside(routes) {
    routes.all('/city/*', (c) => {
      served ??= new Hono().route('/city', (require('../city') as typeof City).cityRoutes());
      return served.fetch(c.req.raw);
    });
  },
};
