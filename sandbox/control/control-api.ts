import type { Customer, OnboardingStep } from '../../src/foundation/records';
import { iso } from '../engine/clock';
import { bodyOf, done, notFound, numberIn, reply, type Subsystem, tenantOf } from '../engine/http';
import type { Fault } from '../engine/state';
import { ridersOf } from '../riders/riders';
import type { Rules, SettingValue } from '../tenants/tenant';
import type { Control } from './control';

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

/** The levers of `Control` as calls, for tests in a browser and for curious people. */
export const controlApi = (control: Control): Subsystem => ({
  control(routes) {
    routes.get('/outbox', (c) => {
      const to = c.req.query('to')?.toLowerCase();
      return reply(
        c,
        c.var.state.outbox.filter((message) => !to || message.to.toLowerCase() === to),
      );
    });

    routes.get('/requests', (c) => {
      const { method, path } = c.req.query();
      return reply(c, control.received([method, path].filter(Boolean).join(' ')));
    });
    routes.delete('/requests', (c) => {
      c.var.state.requests.length = 0;
      return done(c);
    });

    routes.get('/faults', (c) => reply(c, c.var.state.faults));
    routes.post('/faults', async (c) => {
      control.fail(await bodyOf<Fault>(c));
      return done(c);
    });
    routes.delete('/faults', (c) => {
      c.var.state.faults.length = 0;
      return done(c);
    });

    routes.get('/clock', (c) => reply(c, { now: c.var.clock.now() }));
    // The body is {time}, {advance: milliseconds}, or {} for the real time again.
    routes.put('/clock', async (c) => {
      const { clock } = c.var;
      const { time, advance } = await bodyOf<{ time?: number | string; advance?: number }>(c);
      if (time !== undefined) clock.set(numberIn(new Date(time).getTime()));
      else if (advance !== undefined) clock.advance(numberIn(advance));
      else clock.reset();
      return reply(c, { now: clock.now(), text: iso(clock.now()) });
    });

    routes.put('/vehicles', async (c) => {
      control.setVehicles(numberIn((await bodyOf<{ count: number }>(c)).count));
      return done(c);
    });

    routes.post('/reset', (c) => {
      control.reset();
      return done(c);
    });

    routes.get('/tenants', (c) =>
      reply(
        c,
        c.var.state.tenants.map(({ clock: _clock, outbox: _outbox, ...tenant }) => tenant),
      ),
    );
    routes.patch('/tenants/:tenant', async (c) => {
      const tenant = tenantOf(c);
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
      control.publishTerms(time, tenantOf(c).name);
      return done(c);
    });

    routes.get('/tenants/:tenant/levers', (c) => {
      const levers = Object.entries(control.leversOf(tenantOf(c)));
      return reply(
        c,
        levers.flatMap(([about, all]) =>
          all.map(({ name, now, moves }) => ({ about, name, now, moves: Object.keys(moves) })),
        ),
      );
    });
    routes.post('/tenants/:tenant/levers', async (c) => {
      const { about = '', name = '', move = '' } = await bodyOf<Record<string, string>>(c);
      control.pull(about, name, move, tenantOf(c).name);
      return done(c);
    });

    routes.get('/tenants/:tenant/riders', (c) =>
      reply(
        c,
        ridersOf(tenantOf(c)).map(({ tenant: _tenant, password: _password, ...rider }) => rider),
      ),
    );
    routes.patch('/tenants/:tenant/riders/:rider', async (c) => {
      const rider = control.rider(c.req.param('rider'), tenantOf(c).name) ?? notFound('This rider');
      const { customer, endRides, ...rest } = await bodyOf<RiderChange>(c);
      Object.assign(rider.customer, customer);
      Object.assign(rider, rest);
      if (endRides) control.endRides(rider);
      return done(c);
    });
  },
});
