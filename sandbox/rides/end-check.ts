import { branchesOf } from '../town/branches';
import { isInside, kilometersBetween } from '../town/ground';
import { promotionsOf } from '../town/promotions';
import type { Ride } from './rides';

interface EndCheck {
  requirements: { fulfilled: boolean; failedRequirements: { code: string; message: string }[] };
  /** Surcharges, in the operator's currency. */
  surcharges: { code: string; value: number }[];
}

const OUTSIDE_SURCHARGE = 15;
const AT_THE_STATION = 0.1;

/**
 * Whether a booked vehicle stands at a station, which has a place for it whatever holds for others around it.
 */
function isAtStation({ bookingId, rider, vehicle }: Ride) {
  const place = vehicle.position.coordinates;
  return (
    bookingId !== null &&
    branchesOf(rider.tenant).some(
      ({ position }) => position && kilometersBetween(position.coordinates, place) < AT_THE_STATION,
    )
  );
}

/** Decides whether, and for how much, a ride may end where its vehicle stands. */
export function checkEnd(ride: Ride): EndCheck {
  if (isAtStation(ride)) return { requirements: { fulfilled: true, failedRequirements: [] }, surcharges: [] };
  const { tenant } = ride.rider;
  const place = ride.vehicle.position.coordinates;
  const isIn = (overlay: 'businessArea' | 'mapOverlayProhibited') =>
    branchesOf(tenant).some((branch) => isInside(place, branch[overlay]));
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
