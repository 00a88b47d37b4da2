import type { GeoMultiPolygon, LngLat } from '../../src/foundation/records';
import type { Tenant } from '../tenants/tenant';
import { branchesOf } from '../town/branches';
import { isInside } from '../town/ground';
import { promotionsOf } from '../town/promotions';

interface EndCheck {
  requirements: { fulfilled: boolean; failedRequirements: { code: string; message: string }[] };
  /** Amounts in the operator's currency. */
  surcharges: { code: string; value: number }[];
}

const OUTSIDE_SURCHARGE = 15;

/** Where a vehicle stands decides whether, and for how much, a ride may end there. */
export function checkEnd(tenant: Tenant, place: LngLat): EndCheck {
  const isIn = (overlay: string) =>
    branchesOf(tenant).some((branch) => isInside(place, branch[overlay] as GeoMultiPolygon));
  const surcharges: EndCheck['surcharges'] = [];
  if (!isIn('businessArea')) surcharges.push({ code: 'OUTSIDE_AREA', value: OUTSIDE_SURCHARGE });
  for (const { value, geoFence } of promotionsOf(tenant)) {
    if (value > 0 && isInside(place, geoFence)) surcharges.push({ code: 'SURCHARGE_AREA', value });
  }
  const failedRequirements = isIn('mapOverlayProhibited')
    ? [{ code: 'PROHIBITED_AREA', message: "You can't park here. Please leave the red area first." }]
    : [];
  return { requirements: { fulfilled: failedRequirements.length === 0, failedRequirements }, surcharges };
}
