import { useEffect } from 'react';
import { type MapActions, useRegisterMapActions } from './sheets';
import { MapWatchers } from './watchers';

/** The map's first child: offers what the map can do, and runs the map's watchers. */
export function MapActionsRegistrar({
  findCoordinates,
  getUserCoordinates,
  moveToLocation,
  openVehicle,
}: MapActions) {
  const register = useRegisterMapActions();
  useEffect(() => {
    register({ findCoordinates, getUserCoordinates, moveToLocation, openVehicle });
    return () => register(undefined);
  }, [register, findCoordinates, getUserCoordinates, moveToLocation, openVehicle]);
  return <MapWatchers openVehicle={openVehicle} />;
}
