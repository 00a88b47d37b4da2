/*
 * Provides the functions that undo a choice on the map, for vehicles, places and docking stations,
 * and one for a tap on the ground that combines them. Each reads the store when called, closes the
 * sheets concerned and resets state where needed. A ref carries the newest navigation functions
 * into them, so they can stay the same between renders without working on old values.
 */
import { useMemo, useRef } from 'react';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { getState, useAppDispatch } from '#/foundation/store';
import { isEmpty } from '#/foundation/values';
import {
  closeBookingDialog,
  closeReservationExtensionModal,
  openActiveBookingDialog,
  openSharingModal,
  selectSharingVehicle,
  setBookingState,
} from '#/rental/actions';
import { useMapScreen } from '../screen/access';
import { useMapRoute } from '../screen/links';
import { useDismissVehiclePreviewSheet, useSheetNavigation } from '../sheets';

/** How riders turn away from what they chose on the map. The functions stay the same. */
export function useSelection() {
  const dispatch = useAppDispatch();
  const { sheets } = useMapScreen();
  const { dismiss } = useSheetNavigation();
  const { params, forget } = useMapRoute();
  const dismissPreview = useDismissVehiclePreviewSheet();
  const latest = useRef({ params, forget, dismissPreview, dismiss });
  // Refreshed on each render. The functions below must read from here when called; taken directly
  // from the closure, the route's parameters would stay those of the first render.
  latest.current = { params, forget, dismissPreview, dismiss };

  return useMemo(() => {
    const clearSharingVehicle = () => {
      const { params, forget, dismissPreview, dismiss } = latest.current;
      const { map, docking } = getState();
      if (docking.selectedDockingStation) {
        dismiss('DockingStation');
        dispatch(setSelectedDockingStation(null));
      }
      // "Nothing selected" is an empty object here, not null, so a plain truth test would always
      // pass.
      if (!isEmpty(map.selectedSharingVehicle)) {
        sheets.vehicle.current?.close();
        dispatch(selectSharingVehicle({}));
        dispatch(openSharingModal(false));
        if (params.ref) forget({ ref: null });
      }
      // Runs even when no vehicle is selected, so a preview can't stay behind.
      dismissPreview();
    };
    const clearPointOfInterest = () => {
      const { pointsOfInterest, OCPIStations } = getState().map;
      latest.current.dismiss('PointOfInterest');
      if (pointsOfInterest.selectedPoint || OCPIStations.selectedPoint) sheets.place.current?.close();
    };
    const clearDockingStation = () => {
      latest.current.dismiss('DockingStation');
      if (getState().docking.selectedDockingStation) sheets.dockingStation.current?.close();
    };

    /** A tap on the ground. */
    const onPressMap = () => {
      // A snapshot from before the dispatches below: closing the booking dialog doesn't change
      // what the later conditions see. The clear functions read the store afresh.
      const { map } = getState();
      if (map.openBookingDialog) {
        dispatch(closeBookingDialog());
        dispatch(setBookingState('FIRST_SECTION'));
      }
      // During a ride, a tap with a place open closes the place and leaves the ride's dialog as it
      // is.
      const isPlaceOpen = map.pointsOfInterest.selectedPoint || map.OCPIStations.selectedPoint;
      if (map.rental.state === 'ACTIVE' && map.isOpenActiveBookingDialog && !isPlaceOpen)
        dispatch(openActiveBookingDialog(false));
      // This also clears a selected docking station, so clearDockingStation then finds none in the
      // store.
      if (!isEmpty(map.selectedSharingVehicle)) clearSharingVehicle();
      if (map.isOpenReservationExtensionModal) dispatch(closeReservationExtensionModal());
      clearPointOfInterest();
      clearDockingStation();
    };
    return { clearSharingVehicle, clearPointOfInterest, clearDockingStation, onPressMap };
  }, [sheets]);
}
