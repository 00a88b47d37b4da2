import { createSelector } from '@reduxjs/toolkit';
import type { RootState } from '#/foundation/store';
import { isRental } from '#/rental/ride-records';

const isFreeFloating = ({ map }: RootState) => map.appMode === 'FREE_FLOATING';
export const selectHeldVehicle = ({ map: { rental } }: RootState) =>
  isRental(rental) && rental.state === 'RESERVATION' ? rental.vehicle : undefined;

/** Who rides needs no other vehicle. */
const isLooking = (state: RootState) => isFreeFloating(state) && state.map.rental.state !== 'ACTIVE';

/** Some operators also hide the other vehicles while the rider holds one. */
export const selectShowsVehicles = (state: RootState) =>
  isLooking(state) && !(state.auth.settings.rental.hideVehiclesDuringReservation && selectHeldVehicle(state));

/** The ids joined by commas, so that an unchanged list compares as equal. */
export const selectDockedIds = createSelector(
  ({ docking }: RootState) => docking.getDockingStations.dockingStations,
  (stations) =>
    stations.flatMap(({ connectedVehicleExternalIds = [] }) => connectedVehicleExternalIds).join(),
);

/** The chosen vehicle and the rider's own have pins of their own. */
export const selectHiddenVehicleIds = ({ map }: RootState) =>
  [map.selectedSharingVehicle.id, isRental(map.rental) && map.rental.vehicle?.id].filter(Boolean).join();

/** Clusters are shown only where the operator has no pictures of whole towns. */
export function selectShowsClusters(state: RootState) {
  const { isVisible, branchImages } = state.auth.settings['map.clusterImage'];
  return isLooking(state) && !(isVisible && branchImages);
}
