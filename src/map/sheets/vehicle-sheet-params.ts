import { createContext, useContext } from 'react';
import { useSheetRoute, useSheetStackContext } from './context';
import type { SheetEntry, SheetParams } from './routes';

type ShownVehicle = Partial<SheetParams['VehiclePreview']>;

/** The older sheets aren't in the stack: they say themselves which vehicle they are about. */
export const ShownVehicleContext = createContext<ShownVehicle | null>(null);

const isAboutVehicle = ({ name }: SheetEntry) => name === 'VehiclePreview' || name === 'ActiveReservation';
const nothing: ShownVehicle = {};

/** The vehicle that the caller's sheet is about; elsewhere, that of the front sheet with one. */
export function useVehicleSheetParams(): ShownVehicle {
  const shown = useContext(ShownVehicleContext);
  const own = useSheetRoute();
  const { state } = useSheetStackContext();
  const about = own && isAboutVehicle(own) ? own : state?.routes.findLast(isAboutVehicle);
  return shown ?? (about?.params as ShownVehicle | undefined) ?? nothing;
}
