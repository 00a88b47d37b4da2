import { useFocusEffect } from '@react-navigation/native';
import { StatusBar } from 'expo-status-bar';
import { memo, type ReactNode, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectThemeDarkMode } from '#/backend/auth/selectors';
import { resetOnboardingSelection } from '#/backend/onboarding/session';
import { EachAlone } from '#/components/alone';
import { checkLocationPermission, getPosition } from '#/foundation/places/position';
import type { Vehicle } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import type { CameraHandle, MapHandle } from '#/platform/map';
import { MapActionsRegistrar } from '../actions-registrar';
import { type MapActions, MapActionsProvider, SheetStackNavigator } from '../sheets';
import { UserPositionSync } from '../user-position-sync';
import { TownMap } from '../view';
import { MapScreenContext } from './access';
import { createCameraMoves } from './camera-moves';
import { checkForLocationPermission, createFinder } from './finding';
import { useFilteredPlace, useMapLinks, useScannedVehicle, useSearchedPlace } from './links';
import { useOpenVehicle } from './open-vehicle';
import { useMapStart } from './start';
import { touchHandlers } from './touches';

export const mapNavigationOptions = { headerShown: false, gestureEnabled: false };

/**
 * The map's access and its actions stay the same records for as long as the map is there, so that nothing on it is
 * drawn anew for their sake.
 */
function useMap() {
  const map = useRef<MapHandle>(null);
  const camera = useRef<CameraHandle>(null);
  const [vehicle, place, dockingStation] = [useRef(null), useRef(null), useRef(null)];
  const openVehicle = useRef<MapActions['openVehicle']>(undefined);

  const [{ access, actions }] = useState(() => {
    const moveToLocation = createCameraMoves(map, camera);
    const actions: MapActions = {
      moveToLocation,
      ...createFinder(moveToLocation),
      openVehicle: (vehicle: Vehicle) => openVehicle.current?.(vehicle),
    };
    const sheets = { vehicle, place, dockingStation };
    return { access: { map, camera, sheets, checkForLocationPermission }, actions };
  });
  openVehicle.current = useOpenVehicle(access.map, actions.moveToLocation);
  return { access, actions };
}

/**
 * Watchers that act on the map by themselves. They are a component of their own, so that their state never draws
 * the map anew.
 */
function MapEvents({
  actions,
  map,
  camera,
}: {
  actions: MapActions;
  map: React.RefObject<MapHandle | null>;
  camera: React.RefObject<CameraHandle | null>;
}) {
  useMapStart();
  useMapLinks(actions);
  useSearchedPlace(map, actions);
  useScannedVehicle(map, actions);
  useFilteredPlace(camera);
  // Who comes back here without having finished what they chose may choose again.
  useFocusEffect(resetOnboardingSelection);
  const isDark = useAppSelector(selectThemeDarkMode);
  return <StatusBar style={isDark ? 'light' : 'dark'} animated />;
}

/** The town with all that lies over it, which `app/map.tsx` puts there. */
export const MapComponent = memo(({ children }: { children: ReactNode }) => {
  const { access, actions } = useMap();
  return (
    <MapActionsProvider>
      <MapScreenContext value={access}>
        <MapActionsRegistrar {...actions} />
        <EachAlone>
          <UserPositionSync checkLocationPermission={checkLocationPermission} getPosition={getPosition} />
          <MapEvents actions={actions} map={access.map} camera={access.camera} />
        </EachAlone>
        <View style={styles.screen} {...touchHandlers}>
          <EachAlone>
            <TownMap />
            {children}
            <SheetStackNavigator />
          </EachAlone>
        </View>
      </MapScreenContext>
    </MapActionsProvider>
  );
});

const styles = StyleSheet.create({ screen: { flex: 1 } });
