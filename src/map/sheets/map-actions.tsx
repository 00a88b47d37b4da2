import { createContext, type PropsWithChildren, useContext, useState } from 'react';
import type { Vehicle } from '#/foundation/records';

/** What the map can do for the sheets, controls and watchers that lie over it. */
export interface MapActions {
  /** Finds the rider and remembers where they are. Only the second flag counts: the camera follows. */
  findCoordinates(asked: boolean, moveCamera: boolean, again: boolean): Promise<unknown> | undefined;
  /** Where the map last found the rider. */
  getUserCoordinates(): { latitude: number; longitude: number } | typeof nowhere;
  moveToLocation(
    latitude: number,
    longitude: number,
    /** Leaves room for a sheet below the place. */
    shiftSouth?: boolean,
    onlyWhenZoomedOut?: boolean,
    zoomLevel?: number,
    shiftSize?: number,
  ): Promise<unknown> | undefined;
  /** Opens the vehicle as a tap on the map does. */
  openVehicle(vehicle: Vehicle): Promise<unknown> | undefined;
}

export const nowhere = { latitude: null, longitude: null };

/** The map may come later than those who call it, so each call looks for it anew. */
function createRegistry() {
  let map: MapActions | undefined;
  return {
    register(actions: MapActions | undefined) {
      map = actions;
    },
    actions: {
      findCoordinates: (...flags: Parameters<MapActions['findCoordinates']>) =>
        map?.findCoordinates(...flags),
      getUserCoordinates: () => map?.getUserCoordinates() ?? nowhere,
      moveToLocation: (...target: Parameters<MapActions['moveToLocation']>) => map?.moveToLocation(...target),
      openVehicle: (vehicle: Vehicle) => map?.openVehicle(vehicle),
    },
  };
}

/** Screens beside the map reach none. */
const RegistryContext = createContext({ ...createRegistry(), register(_: MapActions | undefined) {} });

export function MapActionsProvider({ children }: PropsWithChildren) {
  const [registry] = useState(createRegistry);
  return <RegistryContext value={registry}>{children}</RegistryContext>;
}

export const useRegisterMapActions = () => useContext(RegistryContext).register;

/** The map's actions, always the same functions. Without a map they do nothing. */
export const useMapActions = () => useContext(RegistryContext).actions;
