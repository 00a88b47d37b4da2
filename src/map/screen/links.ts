import { type RefObject, useEffect, useRef } from 'react';
import { RootRoute } from '#/backend/routes';
import { useBookingFlow, useNewVehicleSheetUiEnabled } from '#/components/features';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import type { Vehicle } from '#/foundation/records';
import { getState, type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { isEmpty } from '#/foundation/values';
import { currentAppState, subscribeAppState } from '#/platform/app-state';
import type { CameraHandle, LngLat, MapHandle } from '#/platform/map';
import { type AppMode, openBookingDialog, setModeApp, switchToBookingStation } from '#/rental/actions';
import { selectIsRentalActive } from '#/rental/selectors';
import { type MapActions, stationHeight } from '../sheets';
import { isBehindSheet, moveAboveSheet, waitForCamera } from './camera-moves';

/** Links hand over texts. */
type Id = string | number | null;

export interface MapParams {
  vehicleCode?: string | null;
  vehicleId?: Id;
  bookingBranchId?: Id;
  /** The link opened the app. */
  initialRoute?: boolean | null;
  appMode?: AppMode | string | null;
  /** A place that the rider searched for. */
  searchLocation?: { lat?: Id; lng?: Id } | null;
  /** What the search bar shows of that search. */
  stationSearchText?: string;
  /** An address that was searched for gets a pin. */
  searchPin?: { lat: number; lng: number };
  /** Who led the rider here: named by the rental that follows. */
  ref?: string | null;
}

declare module '#/foundation/navigation' {
  interface RouteParams {
    Map: MapParams | undefined;
  }
}

const handled: MapParams = { bookingBranchId: null, vehicleCode: null, vehicleId: null, initialRoute: null };

export const useMapRoute = () => {
  const navigation = useAppNavigation();
  const { params = {} } = useRoute('Map') as { params?: MapParams };
  return { navigation, params, forget: (names: MapParams) => navigation.setParams(names) };
};

export const forgetLink = (navigation: ReturnType<typeof useAppNavigation>) => navigation.setParams(handled);

export function findLinkedVehicle(vehicles: Vehicle[], { vehicleCode, vehicleId }: MapParams) {
  if (vehicleCode) return vehicles.find(({ code }) => code === vehicleCode);
  const wanted = Number.parseInt(`${vehicleId}`, 10);
  return vehicles.find(({ id }) => id === wanted);
}

/** The vehicles that a link can open. The operator lists only those that anybody can take, not the rider's own. */
export const selectLinkable = ({ map }: Pick<RootState, 'map'>) => [
  ...map.getAllVehicles.vehicles,
  ...map.allRentals.flatMap(({ state, vehicle }) => (state === 'RESERVATION' && vehicle ? vehicle : [])),
];

/** What a link to the map names is opened as soon as it is there, and once. */
export function useMapLinks({ moveToLocation, openVehicle }: MapActions) {
  const dispatch = useAppDispatch();
  const { navigation, params, forget } = useMapRoute();
  const { appMode, bookingBranchId } = params;
  const bookingFlow = useBookingFlow();

  useEffect(() => {
    if (appMode !== 'STATION_BASED' && appMode !== 'FREE_FLOATING') return;
    dispatch(setModeApp(appMode));
    // The link's mode is forgotten once it is set, or the rider could never leave that mode.
    forget({ appMode: null });
  }, [appMode]);

  // The current sheets have a watcher of their own for linked vehicles.
  const hasSheets = useNewVehicleSheetUiEnabled();
  const isVehicleLinked = !hasSheets && Boolean(params.vehicleCode || params.vehicleId);
  const linked = useAppSelector((state) =>
    isVehicleLinked ? findLinkedVehicle(selectLinkable(state), params) : undefined,
  );
  useEffect(() => {
    if (!linked) return;
    // A linked vehicle wouldn't be on the map while that shows the stations.
    if (!selectIsRentalActive(getState())) dispatch(setModeApp('FREE_FLOATING'));
    openVehicle(linked);
  }, [linked?.id]);

  // A vehicle that somebody else has is waited for, until the rider looks at another one: a sheet that opens later
  // would take that one's place under their finger.
  const lookedAt = useAppSelector(({ map }) => map.selectedSharingVehicle.id);
  useEffect(() => {
    if (isVehicleLinked && lookedAt !== undefined) forget({ vehicleCode: null, vehicleId: null });
  }, [lookedAt]);

  const openStation = () => {
    if (bookingBranchId == null || isVehicleLinked || currentAppState() !== 'active') return;
    forget(handled);
    const { branch, appMode: mode } = getState().map;
    const station = branch.find(({ id }) => id === Number.parseInt(`${bookingBranchId}`, 10));
    if (!station) {
      dispatch(setModeApp('STATION_BASED'));
      return;
    }
    const [longitude, latitude] = station.position?.coordinates ?? [];
    if (mode !== 'FREE_FLOATING' && latitude !== undefined && longitude !== undefined) {
      moveToLocation(latitude, longitude, false, true);
    }
    dispatch(switchToBookingStation(station.id));
    if (bookingFlow === 'new')
      navigation.navigate(RootRoute.BookingRequestNavigator, { startStation: station });
    else dispatch(openBookingDialog(station));
  };
  const latest = useRef(openStation);
  latest.current = openStation;
  useEffect(() => latest.current(), [bookingBranchId]);
  // A link that came while the app lay in the background.
  useEffect(() => subscribeAppState(() => latest.current()), []);
}

const MOMENT = 300;

/** The map goes where the rider searched. A station that they found there stands above its sheet. */
export function useSearchedPlace(map: RefObject<MapHandle | null>, { moveToLocation }: MapActions) {
  const { params, forget } = useMapRoute();
  const { searchLocation } = params;
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    const [latitude, longitude] = [searchLocation?.lat, searchLocation?.lng].map((value) =>
      value == null ? Number.NaN : Number(value),
    );
    if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return;
    clearTimeout(timer.current);
    timer.current = setTimeout(async () => {
      const zoom = await map.current?.getZoom();
      if (zoom && getState().docking.selectedDockingStation)
        moveAboveSheet(moveToLocation, [longitude, latitude] as LngLat, zoom, stationHeight);
      else moveToLocation(latitude as number, longitude as number);
    }, MOMENT);
    forget({ searchLocation: null });
  }, [searchLocation]);
  useEffect(() => () => clearTimeout(timer.current), []);
}

/** The map shows the town or address by which stations are filtered. */
export function useFilteredPlace(cameraRef: RefObject<CameraHandle | null>) {
  const place = useAppSelector(({ map }) => map.bookingFilters.map);
  const shown = useRef(place);
  useEffect(() => {
    if (place === shown.current) return;
    shown.current = place;
    if (isEmpty(place)) return;
    const timer = setTimeout(async () => {
      const camera = await waitForCamera(cameraRef);
      if (place.bbox?.length) {
        const [west, south, east, north] = place.bbox;
        camera?.fitBounds([east, north], [west, south], 0, 800);
      } else if (place.center) camera?.setCamera({ center: place.center, zoom: 16, duration: 800 });
    }, MOMENT);
    return () => clearTimeout(timer);
  }, [place, cameraRef]);
}

/**
 * A vehicle whose code was read stands beside the rider, and so in the middle of the map, where its own sheet would
 * cover it.
 */
export function useScannedVehicle(map: RefObject<MapHandle | null>, { moveToLocation }: MapActions) {
  const place = useAppSelector(({ map: { selectedSharingVehicle: vehicle } }) =>
    vehicle?.codeScanned ? vehicle.position?.coordinates : undefined,
  );
  useEffect(() => {
    if (!place) return;
    void (async () => {
      const zoom = await map.current?.getZoom();
      if (zoom && (await isBehindSheet(map, place[1]))) await moveAboveSheet(moveToLocation, place, zoom);
    })();
  }, [place]);
}
