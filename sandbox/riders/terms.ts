import type { TermsDocument } from '../../src/foundation/records';
import { DAY, iso } from '../engine/clock';
import { type Call, notFound, numberOf, refuse, reply, riderOf, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import { findVehicle, findVehicleByCode } from '../fleet/vehicles';
import type { Tenant } from '../tenants/tenant';
import { EAST_AREA, findBranch } from '../town/branches';
import type { Rider } from './riders';

interface Publication {
  id: number;
  effectiveFrom: number;
}

/**
 * Every version of the terms that the operator has published, oldest first. Without any there is nothing to
 * accept.
 */
const publicationsOf = kept((tenant: Tenant): Publication[] => [
  { id: 31, effectiveFrom: tenant.clock.now() - 400 * DAY },
]);

export function publishTerms(tenant: Tenant, effectiveFrom = tenant.clock.now()) {
  const all = publicationsOf(tenant);
  const publication = { id: (all.at(-1)?.id ?? 30) + 1, effectiveFrom };
  all.push(publication);
  return publication;
}

/** The version that a rider reads and accepts now, even when it only applies from a later day. */
export const latestTerms = (tenant: Tenant) => publicationsOf(tenant).at(-1);

/**
 * The code of the refusal for a rider who has not accepted the terms that apply today: "U601" without any
 * accepted terms, "U602" with older ones.
 */
export function termsRefusal(rider: Rider): 'U601' | 'U602' | null {
  const now = rider.tenant.clock.now();
  const inForce = publicationsOf(rider.tenant).findLast(({ effectiveFrom }) => effectiveFrom <= now);
  if (!inForce) return null;
  if (rider.acceptedTerms === null) return 'U601';
  return rider.acceptedTerms < inForce.id ? 'U602' : null;
}

/** Refuses a ride or booking without the terms that apply today. */
export function checkTerms(rider: Rider) {
  const refusal = termsRefusal(rider);
  if (refusal === 'U601') refuse(403, refusal, 'Please accept the terms and conditions first.');
  if (refusal) refuse(403, refusal, 'Our terms and conditions have changed. Please accept them to go on.');
}

/**
 * Added to a version's id for the village across the island, which has a document of its own in each version.
 */
const VILLAGE = 1000;
const documentIdOf = ({ id }: Publication, branchId: number) => (branchId === EAST_AREA ? VILLAGE + id : id);

function branchAsked(c: Call): number {
  const { branchId, vehicleId, vehicleCode } = c.req.query();
  if (vehicleId) return findVehicle(c.var.tenant, Number(vehicleId)).branchId;
  if (vehicleCode) return findVehicleByCode(c.var.tenant, vehicleCode).branchId;
  if (numberOf(branchId) === null) {
    refuse(400, 'U606.1', 'Something went wrong. Please try again.', 'No branch given');
  }
  return findBranch(c.var.tenant, branchId).id;
}

export const terms: Subsystem = {
  front(routes) {
    routes.get('/termsandconditions', (c) => {
      const branchId = branchAsked(c);
      const latest = latestTerms(c.var.tenant);
      if (!latest) return refuse(404, 'U606.2', 'The terms are not published yet.');
      const document: TermsDocument = {
        id: documentIdOf(latest, branchId),
        termsAndConditionsUrl: `operator:/pages/terms/${documentIdOf(latest, branchId)}`,
        termsAndConditionsText: `${c.var.tenant.name} terms and conditions`,
        effectiveFrom: iso(latest.effectiveFrom),
        privacyGuidelinesText: `${c.var.tenant.name} privacy guidelines`,
        privacyGuidelinesUrl: 'operator:/pages/privacy',
      };
      return reply(c, { branchId, termsAndConditions: document });
    });

    routes.post('/termsandconditions', (c) => {
      const id = numberOf(c.req.query('id'));
      const rider = riderOf(c);
      const branchId = branchAsked(c);
      const publication =
        publicationsOf(c.var.tenant).find((one) => documentIdOf(one, branchId) === id) ??
        notFound('This document');
      rider.acceptedTerms = Math.max(rider.acceptedTerms ?? 0, publication.id);
      return reply(c, { branchId, id, acceptedAt: iso(c.var.tenant.clock.now()) });
    });
  },
};
