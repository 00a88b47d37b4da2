import { createContext, type RefObject, useContext } from 'react';
import type { CameraHandle, MapHandle } from '#/platform/map';

/** One of the older sheets. */
interface ClosableSheet {
  close(): void;
}

/** The map itself, for what is drawn on it or over it. It stays the same record for as long as the map is there. */
export interface MapScreenAccess {
  map: RefObject<MapHandle | null>;
  camera: RefObject<CameraHandle | null>;
  /** The older sheets attach themselves here, so that a tap on the map can close them. */
  sheets: {
    vehicle: RefObject<ClosableSheet | null>;
    /** The sheet of a point of interest or a charger. */
    place: RefObject<ClosableSheet | null>;
    dockingStation: RefObject<ClosableSheet | null>;
  };
  /** Leads riders who keep their position to themselves to where they can change that. */
  checkForLocationPermission(): Promise<void>;
}

export const MapScreenContext = createContext<MapScreenAccess | null>(null);

export function useMapScreen() {
  const access = useContext(MapScreenContext);
  if (!access) throw new Error('Only what belongs to the map can reach it');
  return access;
}
