import { useEffect } from 'react';
import { isAuthorized, selectClosestBranch, selectRentalSettings } from '#/backend/auth/selectors';
import { getBookings } from '#/bookings/actions';
import { NavigationService } from '#/foundation/navigation';
import { notes } from '#/foundation/notes';
import { locationAnswered } from '#/foundation/places/position';
import { setUserPosition } from '#/foundation/state/home';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { isEmpty } from '#/foundation/values';
import {
  checkRewardStations,
  getActiveRadar,
  getActiveRental,
  getPricingInfo,
  getPromotionBranch,
  startDispatchEveryMinutes,
} from '#/rental/actions';
import { checkForLocationPermission, readPosition } from './finding';

const LOCATION_CHECKED = 'isLocationChecked';

/**
 * Asks for the rider's position: once on each phone, and at each start for operators who need to know where their
 * riders are.
 */
async function askWhereTheRiderIs() {
  const { forceGPS } = selectRentalSettings(getState());
  if (!forceGPS && (await notes.read(LOCATION_CHECKED))) return;
  await locationAnswered();
  // A link has opened something else, which the question would cover: it can wait for the next start.
  if (!forceGPS && !NavigationService.isInFront('Map')) return;
  await checkForLocationPermission();
  await notes.write(LOCATION_CHECKED, 'true');
}

/** What a map that has just come up asks the operator for. Signing in or out brings a new one. */
export function useMapStart() {
  const dispatch = useAppDispatch();
  const isReady = useAppSelector(({ auth }) => auth.appLoaded && !auth.isInitialIsSignedInProgress);
  const closestId = useAppSelector((state) => selectClosestBranch(state)?.id);

  useEffect(() => {
    const known = readPosition(getState().map.setPosition.position);
    if (known) dispatch(setUserPosition(known));
    dispatch(getPricingInfo());
    dispatch(startDispatchEveryMinutes());
    if (!isAuthorized(getState())) return;
    dispatch(getBookings());
    askWhereTheRiderIs().catch((error) => console.warn('The location could not be checked', error));
  }, []);

  useEffect(() => {
    if (!isReady) return;
    const { getActiveRadar: radar, getActiveRental: rental } = getState().map;
    dispatch(checkRewardStations());
    if (!radar.inProgress && isEmpty(radar.radar)) dispatch(getActiveRadar());
    if (isAuthorized(getState()) && !rental.inProgress && isEmpty(rental.rental)) dispatch(getActiveRental());
  }, [isReady]);

  useEffect(() => {
    if (isReady) dispatch(getPromotionBranch());
  }, [isReady, closestId]);
}
