import { createSelector } from '@reduxjs/toolkit';
import type { RootState } from '#/foundation/store';
import { isRental } from '#/rental/ride-records';

const isFreeFloating = ({ map }: RootState) => map.appMode === 'FREE_FLOATING';
const isHolding = ({ map }: RootState) => isRental(map.rental) && map.rental.state === 'RESERVATION';

/** Who rides needs no other vehicle; some operators think the same of who holds one. */
export const selectShowsVehicles = (state: RootState) =>
  isFreeFloating(state) &&
  state.map.rental.state !== 'ACTIVE' &&
  !(state.auth.settings.rental.hideVehiclesDuringReservation && isHolding(state));

/** Joined by commas: lists that say the same are the same. */
export const selectDockedIds = createSelector(
  ({ docking }: RootState) => docking.getDockingStations.dockingStations,
  (stations) =>
    stations.flatMap(({ connectedVehicleExternalIds = [] }) => connectedVehicleExternalIds).join(),
);

/** These have a pin of their own. */
export const selectHiddenVehicleIds = ({ map }: RootState) =>
  [map.selectedSharingVehicle.id, isRental(map.rental) && map.rental.vehicle?.id].filter(Boolean).join();
