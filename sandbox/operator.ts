/*
 * Builds an operator's server in memory, for several tenants at once. A call's URL is turned into
 * a path, the path is matched to a service, time-dependent state is settled, and then the
 * subsystems' routes answer. Handlers share one state object, while values for a single call
 * travel in the Hono context: service and path first, then the tenant, then the rider. Hono runs
 * middleware in the order of registration, so moving a line inside createOperator can change which
 * values a handler finds.
 */
import { Hono } from 'hono';
import { getPath } from 'hono/utils/url';
import { type Control, createControl } from './control/control';
import { controlApi } from './control/control-api';
import { controlPage, refusedForm } from './control/control-page';
import { type Clock, createClock } from './engine/clock';
import { ConnectionLost, faultMaker } from './engine/faults';
import { type Env, Refusal, refusalBody, refuse, reply, riderOf } from './engine/http';
import { onlyOnce } from './engine/once';
import { checkOrigin } from './engine/origins';
import { inOrder } from './engine/paths';
import { recorder } from './engine/recorder';
import type { State } from './engine/state';
import type { Outbox } from './riders/outbox';
import { findRider } from './riders/riders';
import { seedRiders } from './riders/seed-riders';
import { readAccessToken } from './riders/tokens';
import { subsystems } from './routes';
import { tenantPlans } from './tenants';
import { type Tenant, usualRules } from './tenants/tenant';
import { center } from './town/ground';

interface OperatorOptions {
  /** Number of vehicles of each operator; a few hundred unless told. */
  vehicles?: number;
  clock?: Clock;
}

export interface Operator {
  /** `app.fetch` and `app.request` serve calls without a port. */
  app: Hono<Env>;
  /**
   * Stays the same object after a reset, but its tenants are replaced, so a tenant held from
   * before is no longer the one that answers.
   */
  state: State;
  clock: Clock;
  control: Control;
  reset(): void;
}

/**
 * Matches 36 characters, 8 + 1 + 27, and just lower-case hex; where the later hyphens stand is not
 * checked.
 */
const uuidForm = '[0-9a-f]{8}-[0-9a-f-]{27}';

/**
 * The path of a call. Operators without a core address of their own are reached by a host that begins with
 * their uuid.
 */
function pathOf(request: Request): string {
  const uuid = new RegExp(`^https?://(${uuidForm})\\.`).exec(request.url)?.[1];
  return uuid ? `/core/${uuid}${getPath(request)}` : getPath(request);
}

/**
 * The first match wins, so the front row must stay above the plain core row, or its paths would
 * keep "/front". The lookaheads leave the next slash in place, so what remains still starts with
 * "/".
 */
const services: [service: string, address: RegExp][] = [
  ['auth', new RegExp(`^/auth/api/${uuidForm}(?=/)`)],
  ['core', new RegExp(`^/core/${uuidForm}/front(?=/)`)],
  ['core', new RegExp(`^/core/${uuidForm}(?=/)`)],
  ['directory', /^\/directory(?=\/)/],
  ['addresses', /^\/city\/map(?=\/(search|geocoding)\/)/],
  ['routes', /^\/city\/routes(?=\/)/],
];

/**
 * For example, /core/<uuid>/front/rentals gives service "core" and path "/rentals", while an
 * address that matches no row keeps its full path as "outside".
 */
function nameService(path: string) {
  for (const [service, address] of services) {
    if (address.test(path)) return { service, path: path.replace(address, '') };
  }
  return { service: 'outside', path };
}

function seedTenants(outbox: Outbox, clock: Clock, vehicleCount: number): Tenant[] {
  return tenantPlans.map((plan) => {
    // A plan's rules win over the usual ones key by key at the top level; a nested object in a
    // plan replaces the usual one whole.
    const rules = { ...structuredClone(usualRules), ...plan.rules };
    const tenant = { ...structuredClone(plan), rules, vehicleCount, clock, outbox };
    // The app's map begins in the middle of town for riders without a position.
    const [initialLongitude, initialLatitude] = center;
    // The spread comes last, so a plan that sets its own map position keeps it.
    tenant.settings.map = { initialLongitude, initialLatitude, ...tenant.settings.map };
    seedRiders(tenant);
    return tenant;
  });
}

export function createOperator({ vehicles = 320, clock = createClock() }: OperatorOptions = {}): Operator {
  const app = new Hono<Env>({ getPath: pathOf });
  const state: State = { tenants: [], outbox: [], requests: [], faults: [] };
  /** Brings everything up to date with the clock; each call does it first. */
  const settle = () => {
    // Reads state.tenants on each run, so tenants seeded by a reset are included.
    for (const tenant of state.tenants) for (const subsystem of subsystems) subsystem.settle?.(tenant);
  };
  const reset = () => {
    // The arrays are emptied in place because others hold references to them, such as the outbox
    // handed to each tenant. The clock goes back before the new tenants are seeded with it.
    for (const list of [state.outbox, state.requests, state.faults]) list.length = 0;
    clock.reset();
    state.tenants = seedTenants(state.outbox, clock, vehicles);
  };
  // Unlike a reset, this leaves the clock alone, so a clock passed in keeps its time.
  state.tenants = seedTenants(state.outbox, clock, vehicles);
  const control = createControl(state, settle, reset);

  app.onError((error, c) => {
    // Thrown on instead of answered, so the caller gets no response at all, as with a broken
    // connection.
    if (error instanceof ConnectionLost) throw error;
    if (error instanceof Refusal) {
      // Control pages outside /control/api/ show a refusal as a page; other callers get it as a
      // body with its status.
      const isForm = /^\/control\/(?!api\/)/.test(c.var.path);
      return isForm ? refusedForm(c, error) : reply(c, refusalBody(error), error.status);
    }
    console.error(error);
    const userMessage = 'Something went wrong on our side. Please try again.';
    return reply(c, refusalBody({ errorCode: 'X500', userMessage, message: String(error) }), 500);
  });
  app.notFound((c) => {
    const message = `No such route: ${c.req.method} ${c.var.path}`;
    return reply(c, refusalBody({ errorCode: 'X404', userMessage: "We couldn't find that.", message }), 404);
  });

  // Has to be the first middleware: the error handlers, the recorder and the fault maker read the
  // path or service set here.
  app.use(async (c, next) => {
    c.set('state', state);
    c.set('clock', clock);
    const { service, path } = nameService(pathOf(c.req.raw));
    c.set('service', service);
    c.set('path', path);
    settle();
    await next();
  });
  app.use(checkOrigin);

  const gather = (service: 'auth' | 'front' | 'core' | 'outside' | 'control') => {
    const routes = new Hono<Env>();
    for (const subsystem of [...subsystems, controlApi(control), controlPage(control)]) {
      subsystem[service]?.(routes);
    }
    return inOrder(routes);
  };
  app.route('/control/api', gather('control'));

  // Pages, pictures and map tiles would bury the calls that people look for.
  app.use((c, next) => (c.var.service === 'outside' ? next() : recorder(c, next)));
  // Control pages are spared, so they still work while faults are switched on. Calls answered by
  // the control API, mounted above, reach neither the recorder nor this.
  app.use((c, next) => (c.var.path.startsWith('/control') ? next() : faultMaker(c, next)));

  app.route('/', gather('outside'));

  // The app looks whether both addresses answer at all before it sends its first request.
  app.get('/auth', (c) => reply(c, { service: 'auth' }));
  // Stands before the tenant lookup, so any uuid of the right form gets an answer, known or not.
  app.get(`/core/:uuid{${uuidForm}}`, (c) => reply(c, { service: 'core' }));

  for (const address of ['/auth/api/:uuid/*', '/core/:uuid/*'] as const) {
    app.use(address, async (c, next) => {
      const tenant = state.tenants.find(({ uuid }) => uuid === c.req.param('uuid'));
      c.set('tenant', tenant ?? refuse(404, 'T404', "We don't know this operator."));
      await next();
    });
  }
  // Needs the tenant from the step above to read the token. A call without a bearer token goes on
  // with no rider set.
  app.use('/core/:uuid/*', async (c, next) => {
    const [, token] = /^Bearer (.+)$/.exec(c.req.header('authorization') ?? '') ?? [];
    if (token) {
      const id = readAccessToken(c.var.tenant, token);
      const rider = findRider(c.var.tenant, (one) => one.id === id);
      // The code "U106.1" signs the phone out.
      c.set('rider', rider ?? refuse(401, 'U106.1', 'This account is closed.'));
      for (const subsystem of subsystems) subsystem.settleRider?.(riderOf(c));
    }
    await next();
  });

  // Registered after tenant and rider are known and before the routes, so it wraps the handlers
  // mounted below.
  for (const address of ['/auth/api/:uuid/*', '/core/:uuid/*']) app.use(address, onlyOnce);

  app.route('/auth/api/:uuid', gather('auth'));
  app.route('/core/:uuid/front', gather('front'));
  app.route('/core/:uuid', gather('core'));
  return { app, state, clock, control, reset };
}
