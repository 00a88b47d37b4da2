import { selectRentalSettings } from '#/backend/auth/selectors';
import { KILOMETERS_UNIT } from '#/foundation/constants';
import { distance } from '#/foundation/places/geometry';
import type { GeoPoint, Rental } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { useAppSelector } from '#/foundation/store';
import { phaseOf } from '#/rental/ride-records';
import { selectBookingOf, selectDisplayDockingStations } from '#/rental/selectors';

/** The station at which the booking behind the ride ends. */
export const selectEndBranch = (state: RootState, rental: Rental | undefined) => {
  const endBranchId = selectBookingOf(state, rental)?.endBranchId;
  return endBranchId ? state.map.branch.find(({ id }) => id === endBranchId) : undefined;
};

const selectReturnStation = (state: RootState, rental: Rental | undefined) => {
  const id = rental?.station?.returnStationId;
  if (id == null || !selectDisplayDockingStations(state)) return undefined;
  const { dockingStations } = state.docking.getDockingStations;
  return dockingStations.find((station) => String(station.id) === String(id));
};

/** Where the vehicle has to be brought back, if anywhere. */
export const selectReturnPoint = (state: RootState, rental: Rental | undefined): GeoPoint | undefined =>
  selectReturnStation(state, rental)?.info?.position ?? selectEndBranch(state, rental)?.position ?? undefined;

export function isFartherThan(metres: number | undefined, from?: GeoPoint | null, to?: GeoPoint | null) {
  const [lng = Number.NaN, lat = Number.NaN] = from?.coordinates ?? [];
  const [toLng = Number.NaN, toLat = Number.NaN] = to?.coordinates ?? [];
  return Boolean(metres) && distance(lat, lng, toLat, toLng, KILOMETERS_UNIT) > Number(metres) / 1000;
}

/**
 * Whether the vehicle is farther from where it must end than the operator allows. Riders who only park may do so
 * anywhere.
 */
export const useEndStationTooFar = (rental: Rental | undefined) =>
  useAppSelector((state) => {
    if (!rental || phaseOf(rental) === 'PARKING') return false;
    const { minDistanceEndStation } = selectRentalSettings(state).rentalsWithEndStations ?? {};
    return isFartherThan(minDistanceEndStation, rental.vehicle?.position, selectReturnPoint(state, rental));
  });
