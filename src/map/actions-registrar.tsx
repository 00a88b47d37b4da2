import { useEffect } from 'react';
import { useGroupRideWatcher } from '#/group-ride/watcher';
import { type MapActions, useRegisterMapActions } from './sheets';

/** The map's first child: offers what the map can do, and runs the map's watchers. */
export function MapActionsRegistrar({
  findCoordinates,
  getUserCoordinates,
  moveToLocation,
  openVehicle,
}: MapActions) {
  useGroupRideWatcher();
  const register = useRegisterMapActions();
  useEffect(() => {
    register({ findCoordinates, getUserCoordinates, moveToLocation, openVehicle });
    return () => register(undefined);
  }, [register, findCoordinates, getUserCoordinates, moveToLocation, openVehicle]);
  return null;
}
