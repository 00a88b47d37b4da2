import {
  isAuthorized,
  selectMapSettings,
  selectRentalSettings,
  selectUserPosition,
} from '#/backend/auth/selectors';
import { setStatePermission } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import {
  askForLocation,
  checkLocationPermission,
  getPosition,
  locationAnswered,
} from '#/foundation/places/position';
import { setUserPosition, type UserPosition } from '#/foundation/state/home';
import { dispatch, getState } from '#/foundation/store';
import { type MapActions, nowhere } from '../sheets';

/** The position from the text that the state keeps: "48.2;16.4". */
export function readPosition(text: string): UserPosition | null {
  const [latitude = Number.NaN, longitude = Number.NaN] = text.split(';').map(Number.parseFloat);
  return Number.isFinite(latitude) && Number.isFinite(longitude) ? { latitude, longitude } : null;
}

/** Where the map opens: where the rider was last found, else where the operator wants it. */
export function startingPlace(): UserPosition {
  const { initialLatitude, initialLongitude } = selectMapSettings(getState());
  return (
    readPosition(selectUserPosition(getState())) ?? {
      latitude: Number(initialLatitude),
      longitude: Number(initialLongitude),
    }
  );
}

export function openLocationSettings() {
  NavigationService.navigate('PermissionManagement');
  dispatch(setStatePermission({ headerTitle: 'PermissionManagement.headerLocation', type: 'location' }));
}

/** Riders with several rides aren't asked for their position between them, unless the operator insists on it. */
const isLeftAlone = () => !selectRentalSettings(getState()).forceGPS && getState().map.allRentals.length > 1;

export async function checkForLocationPermission() {
  if (isLeftAlone()) return;
  await locationAnswered();
  if (await checkLocationPermission()) return;
  openLocationSettings();
  if (selectRentalSettings(getState()).forceGPS) await askForLocation();
}

/** The zoom at which riders abroad see where the operator's towns are. */
const ROAMING_ZOOM = 11;

function placeForRoaming(): UserPosition | undefined {
  const { isRoamingChecked, isUserInRoaming, roamingInfoRead, firstBillableBranchMapPosition } =
    getState().auth.checkIfUserIsInHomeCountry;
  if (!isRoamingChecked || !isUserInRoaming || roamingInfoRead) return;
  const [longitude, latitude] = firstBillableBranchMapPosition?.coordinates ?? [];
  return longitude === undefined || latitude === undefined ? undefined : { latitude, longitude };
}

/** Finds the rider, and keeps where they were found. Until then their place is unknown: the operator hears of none. */
export function createFinder(moveToLocation: MapActions['moveToLocation']) {
  let place = readPosition(selectUserPosition(getState())) ?? nowhere;

  const findCoordinates = async (asked: boolean, moveCamera: boolean) => {
    if (asked && isAuthorized(getState())) await checkForLocationPermission();
    const town = placeForRoaming();
    if (town) {
      if (moveCamera) await moveToLocation(town.latitude, town.longitude, false, true, ROAMING_ZOOM);
      return;
    }
    if (!(await checkLocationPermission())) return;
    // In a garage the last place is better than none.
    const found = await getPosition().catch(() => null);
    if (!found) return;
    const { latitude, longitude } = found;
    place = { latitude, longitude };
    dispatch(setUserPosition(place));
    if (moveCamera) await moveToLocation(latitude, longitude, false, true);
  };
  return { findCoordinates, getUserCoordinates: () => place };
}
