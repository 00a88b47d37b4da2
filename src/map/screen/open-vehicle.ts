import type { RefObject } from 'react';
import { isAuthorized } from '#/backend/auth/selectors';
import { isProfileIncomplete } from '#/backend/queries/onboarding';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { getTermsAndConditionsByVehicle, redirection } from '#/foundation/actions/auth';
import { useAppNavigation } from '#/foundation/navigation';
import type { Vehicle } from '#/foundation/records';
import { getState, useAppDispatch } from '#/foundation/store';
import type { MapHandle } from '#/platform/map';
import {
  getRentalRequirements,
  openSharingModal,
  selectPointsOfInterest,
  selectSharingVehicle,
} from '#/rental/actions';
import { type MapActions, useNavigateToVehiclePreviewSheet } from '../sheets';
import { moveAboveSheet, usualZoom } from './camera-moves';
import { forgetLink } from './links';

/** Opens a vehicle that the rider found elsewhere than on the map: by a link, in a list, by its code. */
export function useOpenVehicle(
  map: RefObject<MapHandle | null>,
  moveToLocation: MapActions['moveToLocation'],
) {
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const openPreview = useNavigateToVehiclePreviewSheet();
  return async (vehicle: Vehicle) => {
    if (isAuthorized(getState())) dispatch(getTermsAndConditionsByVehicle({ vehicleId: vehicle.id }));
    if (isProfileIncomplete()) {
      dispatch(redirection());
      return;
    }
    dispatch(selectSharingVehicle(vehicle));
    dispatch(openSharingModal(true));
    dispatch(selectPointsOfInterest(null));
    dispatch(setSelectedDockingStation(null));
    // What keeps the rider from renting has to stand there as after a tap on the map.
    const { id: vehicleId, branchId, categoryId, position } = vehicle;
    if (branchId && categoryId) dispatch(getRentalRequirements(branchId, categoryId));
    openPreview({ vehicleId });
    forgetLink(navigation);
    // Operators may hide where a vehicle stands.
    if (!position) return;
    const zoom = Math.max((await map.current?.getZoom()) ?? 0, usualZoom());
    await moveAboveSheet(moveToLocation, position.coordinates, zoom);
  };
}
