import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { getCoordinates } from '#/foundation/places/position';
import { getState, useAppDispatch } from '#/foundation/store';
import { getActiveRadar, openRadarModal, selectPointsOfInterest } from '#/rental/actions';
import { openLocationSettings } from '../screen/finding';
import { useMapActions, useNavigateToRadarSheet, useNavigateToVehicleTypeFilterSheet } from '../sheets';
import { useSelection } from '../view/selection';
import { useChangeDialogs, useOpenDialogs } from './host';

/** Opens the vehicle filter; the older one closes by the same button. */
export function useFilterButton() {
  const dispatch = useAppDispatch();
  const hasSheets = useNewVehicleSheetUiEnabled();
  const openSheet = useNavigateToVehicleTypeFilterSheet();
  const { clearSharingVehicle } = useSelection();
  const { isFilterOpen } = useOpenDialogs();
  const change = useChangeDialogs();
  return () => {
    if (hasSheets) {
      openSheet();
      return;
    }
    change({ isFilterOpen: !isFilterOpen });
    if (isFilterOpen) return;
    clearSharingVehicle();
    dispatch(setSelectedDockingStation(null));
    dispatch(selectPointsOfInterest(null));
  };
}

/** The camera for setting up a radar: its whole circle is in sight above its sheet. */
const RADAR = { zoom: 12.8, shift: 0.015 };

export function useRadarButton() {
  const dispatch = useAppDispatch();
  const hasSheets = useNewVehicleSheetUiEnabled();
  const openSheet = useNavigateToRadarSheet();
  const { moveToLocation } = useMapActions();
  return async () => {
    if (!getState().map.isEnabledLocation) {
      openLocationSettings();
      return;
    }
    dispatch(getActiveRadar());
    const [longitude, latitude] =
      getState().map.getActiveRadar.radar?.[0]?.position.coordinates ?? (await getCoordinates()).toReversed();
    if (latitude != null && longitude != null)
      moveToLocation(latitude, longitude, true, true, RADAR.zoom, RADAR.shift);
    dispatch(openRadarModal(true));
    if (!hasSheets) dispatch(selectPointsOfInterest(null));
    openSheet();
  };
}
