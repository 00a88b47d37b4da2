/*
 * Lets the app look up an operator by code or uuid and learn the addresses to call, built from the
 * origin of the request itself.
 */
import type { TenantEntry } from '../../src/foundation/records';
import { type Call, originOf, refuse, reply, type Subsystem } from '../engine/http';
import type { Tenant } from './tenant';

/**
 * The directory's entry of one operator. Its addresses are those under which the caller reaches this server.
 */
function entryOf(c: Call, tenant: Tenant): TenantEntry {
  const origin = originOf(c);
  return {
    uuid: tenant.uuid,
    code: tenant.code,
    name: tenant.name,
    authUrl: `${origin}/auth`,
    ...(tenant.withoutCoreUrl ? {} : { coreUrl: `${origin}/core/${tenant.uuid}` }),
    features: tenant.features.map((key) => ({ key })),
  };
}

export const directory: Subsystem = {
  outside(routes) {
    routes.get('/directory/v1/tenants/user-api/tenants', (c) => {
      const { uuid, code } = c.req.query();
      // A code wins over a uuid when both are given; a missing or empty code falls back to the
      // uuid. No match is refused with 404.
      const tenant = c.var.state.tenants.find((one) => (code ? one.code === code : one.uuid === uuid));
      return tenant ? reply(c, entryOf(c, tenant)) : refuse(404, 'T404', "We don't know this operator.");
    });
  },
};
