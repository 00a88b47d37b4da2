import type { Customer, OnboardingStep } from '../../src/foundation/records';
import { iso } from '../engine/clock';
import type { Fault } from '../engine/faults';
import { bodyOf, type Call, done, notFound, numberIn, reply, type Subsystem } from '../engine/http';
import { ridersOf } from '../riders/riders';
import type { Rules, SettingValue } from '../tenants/tenant';

interface TenantChange {
  settings?: Record<string, SettingValue | null>;
  features?: Record<string, boolean>;
  rules?: Partial<Rules>;
  withoutCoreUrl?: boolean;
}

interface RiderChange {
  customer?: Partial<Customer>;
  onboarding?: OnboardingStep[];
  acceptedTerms?: number | null;
  endRides?: boolean;
}

const tenantOf = (c: Call) => {
  const name = c.req.param('tenant');
  const { state } = c.var.operator;
  return (
    state.tenants.find((one) => [one.name, one.code, one.uuid].includes(name ?? '')) ??
    notFound('This operator')
  );
};

/** The levers of `Control` as calls, for tests in a browser and for curious people. */
export const controlApi: Subsystem = {
  control(routes) {
    routes.get('/outbox', (c) => {
      const to = c.req.query('to')?.toLowerCase();
      return reply(
        c,
        c.var.operator.state.outbox.filter((message) => !to || message.to.toLowerCase() === to),
      );
    });

    routes.get('/requests', (c) => {
      const { method, path } = c.req.query();
      return reply(c, c.var.operator.control.received([method, path].filter(Boolean).join(' ')));
    });
    routes.delete('/requests', (c) => {
      c.var.operator.state.requests.length = 0;
      return done(c);
    });

    routes.get('/faults', (c) => reply(c, c.var.operator.state.faults));
    routes.post('/faults', async (c) => {
      c.var.operator.control.fail(await bodyOf<Fault>(c));
      return done(c);
    });
    routes.delete('/faults', (c) => {
      c.var.operator.state.faults.length = 0;
      return done(c);
    });

    routes.get('/clock', (c) => reply(c, { now: c.var.operator.clock.now() }));
    // The body is {time}, {advance: milliseconds}, or {} for the real time again.
    routes.put('/clock', async (c) => {
      const { clock } = c.var.operator;
      const { time, advance } = await bodyOf<{ time?: number | string; advance?: number }>(c);
      if (time !== undefined) clock.set(numberIn(new Date(time).getTime()));
      else if (advance !== undefined) clock.advance(numberIn(advance));
      else clock.reset();
      return reply(c, { now: clock.now(), text: iso(clock.now()) });
    });

    routes.put('/vehicles', async (c) => {
      c.var.operator.control.setVehicles(numberIn((await bodyOf<{ count: number }>(c)).count));
      return done(c);
    });

    routes.post('/reset', (c) => {
      c.var.operator.reset();
      return done(c);
    });

    routes.get('/tenants', (c) =>
      reply(
        c,
        c.var.operator.state.tenants.map(({ clock: _clock, outbox: _outbox, ...tenant }) => tenant),
      ),
    );
    routes.patch('/tenants/:tenant', async (c) => {
      const tenant = tenantOf(c);
      const { control } = c.var.operator;
      const { settings = {}, features = {}, rules = {}, withoutCoreUrl } = await bodyOf<TenantChange>(c);
      for (const [key, value] of Object.entries(settings)) control.setSetting(key, value, tenant.name);
      for (const [key, on] of Object.entries(features)) control.setFeature(key, on, tenant.name);
      control.setRules(rules, tenant.name);
      if (withoutCoreUrl !== undefined) tenant.withoutCoreUrl = withoutCoreUrl;
      return done(c);
    });
    routes.post('/tenants/:tenant/terms', async (c) => {
      const { effectiveFrom } = await bodyOf<{ effectiveFrom?: string }>(c);
      const time = effectiveFrom ? Date.parse(effectiveFrom) : undefined;
      c.var.operator.control.publishTerms(time, tenantOf(c).name);
      return done(c);
    });

    routes.get('/tenants/:tenant/levers', (c) => {
      const levers = Object.entries(c.var.operator.leversOf(tenantOf(c)));
      return reply(
        c,
        levers.flatMap(([about, all]) =>
          all.map(({ name, now, moves }) => ({ about, name, now, moves: Object.keys(moves) })),
        ),
      );
    });
    routes.post('/tenants/:tenant/levers', async (c) => {
      const { about = '', name = '', move = '' } = await bodyOf<Record<string, string>>(c);
      c.var.operator.control.pull(about, name, move, tenantOf(c).name);
      return done(c);
    });

    routes.get('/tenants/:tenant/riders', (c) =>
      reply(
        c,
        ridersOf(tenantOf(c)).map(({ tenant: _tenant, password: _password, ...rider }) => rider),
      ),
    );
    routes.patch('/tenants/:tenant/riders/:rider', async (c) => {
      const { control } = c.var.operator;
      const rider = control.rider(c.req.param('rider'), tenantOf(c).name) ?? notFound('This rider');
      const { customer, endRides, ...rest } = await bodyOf<RiderChange>(c);
      Object.assign(rider.customer, customer);
      Object.assign(rider, rest);
      if (endRides) control.endRides(rider);
      return done(c);
    });
  },
};
