import { useMemo } from 'react';
import { useSheetRouteParams } from './context';
import type { SheetParams } from './routes';

/** The vehicle that the open sheet is about: the one that the rider looks at, else the one on hold. */
export function useVehicleSheetParams(): Partial<SheetParams['VehiclePreview']> {
  const preview = useSheetRouteParams('VehiclePreview');
  const heldId = useSheetRouteParams('ActiveReservation').vehicleId ?? undefined;
  const held = useMemo(() => ({ vehicleId: heldId }), [heldId]);
  return preview.vehicleId == null ? held : preview;
}
