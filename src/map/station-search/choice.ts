/*
 * Carries out the choice of a search result. A station already has its position, so the map is
 * opened at once and the station's sheet after it. An address first has to be looked up for its
 * coordinates, and only then does the map move, with a pin and without a selected station. Both
 * ways hide the keyboard first and pass the chosen name back to the map as its search text.
 */
import { type AddressEntry, useLazyRetrieveMapboxAddressQuery } from '#/backend/queries';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { useAppNavigation } from '#/foundation/navigation';
import type { DockingStation } from '#/foundation/records';
import { useAppDispatch } from '#/foundation/store';
import { hideKeyboard } from '#/platform/keyboard';
import { openSharingModal, selectPointsOfInterest, selectSharingVehicle } from '#/rental/actions';
import { trackDockingStationOpened } from '../docking-stations';
import { useNavigateToDockingStationSheet, useSheetNavigation } from '../sheets';

/** The map goes where the rider chose, and shows what is there. */
export function useSearchChoice() {
  const dispatch = useAppDispatch();
  const { navigate, isFocused } = useAppNavigation();
  const openStation = useNavigateToDockingStationSheet();
  const { dismiss } = useSheetNavigation();
  const [retrieve, { isFetching }] = useLazyRetrieveMapboxAddressQuery();

  function chooseStation(station: DockingStation) {
    hideKeyboard();
    trackDockingStationOpened(station, 'search');
    // Other selections are dropped before the station is set, so that it is the one thing chosen
    // when the map shows.
    dispatch(selectPointsOfInterest(null));
    dispatch(openSharingModal(false));
    dispatch(selectSharingVehicle({}));
    dispatch(setSelectedDockingStation(station));
    // Longitude comes first: [4.9, 52.4] gives lat 52.4 and lng 4.9. A station without a position
    // gives undefined for both.
    const [lng, lat] = station.info?.position?.coordinates ?? [];
    navigate('Map', {
      searchLocation: { lat, lng },
      stationSearchText: station.name,
      searchPin: undefined,
    });
    openStation({ id: station.id });
  }

  async function chooseAddress(address: AddressEntry) {
    hideKeyboard();
    const { data: place } = await retrieve(address);
    // Without a place both values stay undefined, and the check below ends the choice with the map
    // where it was.
    const [lng, lat] = place?.geometry.coordinates ?? [];
    // Who has gone back in the meantime no longer wants to go there.
    if (lat === undefined || lng === undefined || !isFocused()) return;
    navigate('Map', {
      searchLocation: { lat, lng },
      stationSearchText: address.place_name,
      searchPin: { lat, lng },
    });
    dispatch(setSelectedDockingStation(null));
    dismiss('DockingStation');
  }

  return { chooseStation, chooseAddress, isLookingUp: isFetching };
}
