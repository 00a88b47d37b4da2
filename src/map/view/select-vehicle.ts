/*
 * Turns a tap on a vehicle into a selection: it checks login, tutorial and profile, puts the
 * vehicle in the store, opens its preview and finally adjusts the camera. The order matters, as a
 * failed check leaves early with nothing selected. State is read at the time of the tap through
 * getState, so a tap doesn't depend on the last render.
 */
import { isAuthorized } from '#/backend/auth/selectors';
import { isProfileIncomplete } from '#/backend/queries/onboarding';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { getTermsAndConditionsByVehicle, redirection } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { NavigationService } from '#/foundation/navigation';
import type { Vehicle } from '#/foundation/records';
import { getState, useAppDispatch } from '#/foundation/store';
import {
  getRentalRequirements,
  openSharingModal,
  selectPointsOfInterest,
  selectSharingVehicle,
  setRegionChanges,
} from '#/rental/actions';
import { getVehicleSheetVariant } from '#/rental/trip-analytics';
import { useMapScreen } from '../screen/access';
import { isBehindSheet, moveAboveSheet } from '../screen/camera-moves';
import { useMapActions, useNavigateToVehiclePreviewSheet } from '../sheets';
import { checkTutorial } from './tutorial-check';

/**
 * Zoom level from which the camera may stay where it is. It also stands in when the map can't tell
 * its zoom.
 */
const NEAR = 16;

/** Who rides for a company may do so before their own profile is complete. */
function ridesForCompany() {
  const { auth, business } = getState();
  const { businesses, memberships } = business.getAllBusinesses;
  // The account setting must be active, and one business or one membership is enough.
  return Boolean(
    auth.settings['user.accounts']?.businessAccounts?.active && (businesses?.[0] || memberships?.[0]),
  );
}

/** What a tap on a vehicle does. */
export function useSelectVehicle() {
  const dispatch = useAppDispatch();
  const { map } = useMapScreen();
  const { moveToLocation } = useMapActions();
  const openPreview = useNavigateToVehiclePreviewSheet();
  const hasSheets = useNewVehicleSheetUiEnabled();
  const { track } = useAnalytics();

  return async (vehicle: Vehicle) => {
    if (!isAuthorized(getState())) {
      NavigationService.navigate('LoginOptions');
      return;
    }
    const { id, branchId, categoryId, position } = vehicle;
    // Everything below waits for this, so the profile is judged as it stands after the tutorial
    // check.
    await checkTutorial(categoryId);
    dispatch(getTermsAndConditionsByVehicle({ vehicleId: id }));
    // The terms were requested just before, so that happens even for riders who are sent away
    // here.
    if (isProfileIncomplete() && !ridesForCompany()) {
      dispatch(redirection());
      return;
    }
    if (branchId && categoryId) dispatch(getRentalRequirements(branchId, categoryId));
    dispatch(selectPointsOfInterest(null));
    track(AnalyticsEvent.MapVehicleSelected, { ui: getVehicleSheetVariant(hasSheets) });
    // Stored before the preview opens, so the sheet can already find its vehicle in the store.
    dispatch(selectSharingVehicle(vehicle));
    openPreview({ vehicleId: id });
    dispatch(openSharingModal(true));
    dispatch(setSelectedDockingStation(null));

    const zoom = (await map.current?.getZoom()) ?? NEAR;
    // At zoom 14 the camera moves in any case; at 17 it moves only if the sheet would cover the
    // vehicle, judged by its latitude.
    if (zoom < NEAR) dispatch(setRegionChanges(false));
    else if (!(await isBehindSheet(map, position.coordinates[1]))) return;
    moveAboveSheet(moveToLocation, position.coordinates, zoom);
  };
}
