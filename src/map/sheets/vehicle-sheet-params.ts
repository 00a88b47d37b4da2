import { createContext, useContext, useMemo } from 'react';
import { useSheetRouteParams } from './context';
import type { SheetParams } from './routes';

type ShownVehicle = Partial<SheetParams['VehiclePreview']>;

/** The older sheets aren't in the stack: they say themselves which vehicle they are about. */
export const ShownVehicleContext = createContext<ShownVehicle | null>(null);

/** The vehicle that the open sheet is about: the one that the rider looks at, else the one on hold. */
export function useVehicleSheetParams(): ShownVehicle {
  const shown = useContext(ShownVehicleContext);
  const preview = useSheetRouteParams('VehiclePreview');
  const heldId = useSheetRouteParams('ActiveReservation').vehicleId ?? undefined;
  const held = useMemo(() => ({ vehicleId: heldId }), [heldId]);
  return shown ?? (preview.vehicleId == null ? held : preview);
}
