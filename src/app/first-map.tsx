import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useRef } from 'react';
import { isAuthorized, selectMapColorsSettings } from '#/backend/auth/selectors';
import { resetOnboardingSelection } from '#/backend/onboarding/session';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { Env } from '#/foundation/env';
import { useAppNavigation } from '#/foundation/navigation';
import { checkLocationPermission, getPosition } from '#/foundation/position';
import type { LngLat, Vehicle } from '#/foundation/records';
import { selectUserPosition, setUserPosition } from '#/foundation/state/home';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { MapActionsRegistrar } from '#/map/actions-registrar';
import { CityMap } from '#/map/city-map';
import {
  MapActionsProvider,
  SheetStackNavigator,
  useDismissVehiclePreviewSheet,
  useNavigateToVehiclePreviewSheet,
} from '#/map/sheets';
import { MapTopBar } from '#/map/top-bar';
import { UserPositionSync } from '#/map/user-position-sync';
import { type CameraHandle, setMapService } from '#/platform/map';
import { getAllVehicles, selectSharingVehicle, setRegionInfo } from '#/rental/actions';

/** Miles around the middle of the map: the whole town. */
const RADIUS = 6;

setMapService({ accessToken: Env.MAPBOX_PUBLIC_ACCESS_TOKEN, url: Env.MAP_SERVICE_URL });

const getUserCoordinates = () => selectUserPosition(getState()) ?? { latitude: 0, longitude: 0 };

/** What the sheets and controls over the map can ask of it. */
function useOwnActions() {
  const dispatch = useAppDispatch();
  const camera = useRef<CameraHandle>(null);
  const openPreview = useNavigateToVehiclePreviewSheet();

  const moveToLocation = useCallback(
    async (
      latitude: number,
      longitude: number,
      shiftSouth = false,
      _far = false,
      zoom = 16,
      shift = 0.0018,
    ) =>
      camera.current?.setCamera({
        center: [longitude, latitude - (shiftSouth ? shift : 0)],
        zoom,
        duration: 800,
      }),
    [],
  );
  const findCoordinates = useCallback(
    async (_asked: boolean, moveCamera: boolean) => {
      if (!(await checkLocationPermission())) return;
      const { latitude, longitude } = await getPosition();
      dispatch(setUserPosition({ latitude, longitude }));
      if (moveCamera) await moveToLocation(latitude, longitude);
    },
    [dispatch, moveToLocation],
  );
  const openVehicle = useCallback(
    async (vehicle: Vehicle) => {
      dispatch(selectSharingVehicle(vehicle));
      openPreview({ vehicleId: vehicle.id });
    },
    [dispatch, openPreview],
  );
  return { camera, actions: { findCoordinates, getUserCoordinates, moveToLocation, openVehicle } };
}

/** The town and its vehicles. */
export function FirstMap() {
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const isSignedIn = useAppSelector(isAuthorized);
  const { vehicles } = useAppSelector(({ map }) => map.getAllVehicles);
  const { categories } = useAppSelector(({ map }) => map.vehiclesCategories);
  const settings = useAppSelector(({ auth }) => auth.settings);
  const home = useAppSelector(({ auth }) => auth.checkIfUserIsInHomeCountry.firstBillableBranchMapPosition);
  const { initialLatitude, initialLongitude } = settings.map;
  const center: LngLat = home?.coordinates ?? [initialLongitude, initialLatitude];
  const [longitude, latitude] = center;

  useEffect(() => {
    dispatch(setRegionInfo({ latitude, longitude, rad: RADIUS }));
    dispatch(getAllVehicles());
  }, [dispatch, latitude, longitude]);

  const { camera, actions } = useOwnActions();
  const hasSheets = useNewVehicleSheetUiEnabled();
  const dismissPreview = useDismissVehiclePreviewSheet();
  const open = (id: number) => {
    const vehicle = vehicles.find((one) => one.id === id);
    if (vehicle) actions.openVehicle(vehicle);
  };
  const askForAccount = () => navigation.navigate('LoginOptions');

  // Who comes back here without having finished what they chose may choose again.
  useFocusEffect(resetOnboardingSelection);

  return (
    <MapActionsProvider>
      <MapActionsRegistrar {...actions} />
      <UserPositionSync checkLocationPermission={checkLocationPermission} getPosition={getPosition} />
      <CityMap
        styleUrl={`mapbox://styles/${selectMapColorsSettings(settings).mapStyle}`}
        vehicles={vehicles}
        categories={categories}
        center={center}
        dark={settings.theme.darkMode}
        onVehiclePress={isSignedIn ? (hasSheets ? open : undefined) : askForAccount}
        onGroundPress={dismissPreview}
        cameraRef={camera}
      />
      <MapTopBar />
      <SheetStackNavigator />
    </MapActionsProvider>
  );
}
