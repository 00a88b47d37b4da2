import { createSelector } from '@reduxjs/toolkit';
import type { RootState } from '#/foundation/store';
import { isRental } from '#/rental/ride-records';

const isFreeFloating = ({ map }: RootState) => map.appMode === 'FREE_FLOATING';
export const selectHeldVehicle = ({ map: { rental } }: RootState) =>
  isRental(rental) && rental.state === 'RESERVATION' ? rental.vehicle : undefined;

/** Who rides needs no other vehicle. */
const isLooking = (state: RootState) => isFreeFloating(state) && state.map.rental.state !== 'ACTIVE';

/** Some operators think the same of who holds one. */
export const selectShowsVehicles = (state: RootState) =>
  isLooking(state) && !(state.auth.settings.rental.hideVehiclesDuringReservation && selectHeldVehicle(state));

/** Joined by commas: lists that say the same are the same. */
export const selectDockedIds = createSelector(
  ({ docking }: RootState) => docking.getDockingStations.dockingStations,
  (stations) =>
    stations.flatMap(({ connectedVehicleExternalIds = [] }) => connectedVehicleExternalIds).join(),
);

/** These have a pin of their own. */
export const selectHiddenVehicleIds = ({ map }: RootState) =>
  [map.selectedSharingVehicle.id, isRental(map.rental) && map.rental.vehicle?.id].filter(Boolean).join();

/** Pictures of whole towns stand in for them, unless the operator has none. */
export function selectShowsClusters(state: RootState) {
  const { isVisible, branchImages } = state.auth.settings['map.clusterImage'];
  return isLooking(state) && !(isVisible && branchImages);
}
