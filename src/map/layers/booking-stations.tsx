import { memo, useMemo } from 'react';
import { isAuthorized, selectBooking, selectRentalSettings } from '#/backend/auth/selectors';
import { isProfileIncomplete } from '#/backend/queries/onboarding';
import { RootRoute } from '#/backend/routes';
import { useBookingFlow } from '#/components/features';
import { getTermsAndConditions, redirection } from '#/foundation/actions/auth';
import { PROFILE_DRIVING_CAR } from '#/foundation/constants';
import { NavigationService } from '#/foundation/navigation';
import { getDirectionAndDistance } from '#/foundation/places/position';
import type { Branch } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import {
  chooseEndStation,
  openBookingDialog,
  openChooseEndStation,
  setBookingState,
  setClearBookingFiltersModalOpen,
  setCustomLocationCoords,
  setInfoDialog,
} from '#/rental/actions';
import { selectBookingOf } from '#/rental/selectors';
import { useMapScreen } from '../screen/access';
import { useMapActions } from '../sheets';
import { closedInfoDialog } from '../view/region';
import { checkTutorial } from '../view/tutorial-check';
import { BookingPointer, type ShownStation } from './station-pins';

/** Asks for the route between both stations, which tells how long the ride may take. */
function showWayBetween(start: Branch | null, end: Branch) {
  const [longitude, latitude] = start?.position?.coordinates ?? [];
  if (!end.position || longitude === undefined || latitude === undefined) return;
  void getDirectionAndDistance(
    { position: end.position },
    { customPosition: { longitude, latitude }, profile: PROFILE_DRIVING_CAR },
  );
}

/** What a tap on a station does. */
function useSelectStation() {
  const dispatch = useAppDispatch();
  const { checkForLocationPermission } = useMapScreen();
  const { moveToLocation } = useMapActions();
  const bookingFlow = useBookingFlow();

  return async ({ station, isAvailable }: ShownStation) => {
    const { opened, startStation } = getState().map.chooseEndStationOperation;
    if (opened) {
      dispatch(chooseEndStation(station));
      showWayBetween(startStation, station);
      return;
    }
    const book = () => {
      const { forceGPS } = selectRentalSettings(getState());
      if (forceGPS && !getState().map.isEnabledLocation) {
        checkForLocationPermission().catch((error) =>
          console.warn('The location could not be checked', error),
        );
      } else if (bookingFlow === 'new') {
        NavigationService.navigate(RootRoute.BookingRequestNavigator, { startStation: station });
      } else if (selectBooking(getState()).properties.endDestinationEnabled) {
        dispatch(openChooseEndStation(station));
      } else {
        dispatch(openBookingDialog(station));
        dispatch(setBookingState('FIRST_SECTION'));
      }
    };

    const isSignedIn = isAuthorized(getState());
    if (isSignedIn) {
      if (!isAvailable) {
        dispatch(setClearBookingFiltersModalOpen(true));
        return;
      }
      await checkTutorial(undefined, book);
      dispatch(getTermsAndConditions({ branchId: station.id }));
    }
    dispatch(setInfoDialog(closedInfoDialog));
    if (!isSignedIn) NavigationService.navigate('LoginOptions');
    else if (isProfileIncomplete()) dispatch(redirection());
    dispatch(setCustomLocationCoords([null, null]));
    const [longitude, latitude] = station.position?.coordinates ?? [];
    if (longitude !== undefined && latitude !== undefined) moveToLocation(latitude, longitude, true, true);
  };
}

function AllStations() {
  const branches = useAppSelector(({ map }) => map.branch);
  const available = useAppSelector(({ bookings }) => bookings.availableStations.stations);
  const stations = useMemo(() => branches.filter(({ types }) => types?.[0] === 'STATION_BASED'), [branches]);
  return <BookingPointer branches={stations} availableStations={available} onPress={useSelectStation()} />;
}

const explainEndStation = () =>
  showAlert({
    title: strings('Bookings.infoAlertTitle'),
    message: strings('Bookings.infoAlertMessage'),
    buttons: [{ text: strings('Map.ok') }],
  });

/** Where the booked ride has to end. */
function EndStationPin() {
  const endId = useAppSelector(
    (state) =>
      selectBookingOf(state, state.map.rental)?.endBranchId ||
      (state.map.rental as { endBranchId?: number | null }).endBranchId,
  );
  const station = useAppSelector(({ map }) => map.branch.find(({ id }) => id === endId));
  const branches = useMemo(() => (station ? [station] : []), [station]);
  return (
    <BookingPointer
      branches={branches}
      active
      sourceId="endStationSource"
      layerId="endStationLayer"
      onPress={explainEndStation}
    />
  );
}

/** Who books sees all stations; who rides a booked vehicle sees where to bring it. */
export const BookingStations = memo(() => {
  const isAtStations = useAppSelector(({ map }) => map.appMode === 'STATION_BASED');
  const isRiding = useAppSelector(({ map }) => map.rental.state === 'ACTIVE');
  if (!isAtStations) return null;
  return isRiding ? <EndStationPin /> : <AllStations />;
});
