import { useSelectedVehicle } from '#/backend/queries';
import { useAppSelector } from '#/foundation/store';
import { useActiveReservation } from '#/map/sheets';

/**
 * Whether the sheet shows grey shapes, because its content is on its way or just changing. On a bad line it goes
 * on with what is known of the vehicle: who holds it needs the buttons.
 */
export function useVehiclePreviewLoading(vehicleId?: number) {
  const { isLoading: isFirstList } = useActiveReservation();
  const { currentData: vehicle, isError } = useSelectedVehicle(vehicleId);
  const isChanging = useAppSelector(
    ({ map }) => map.createReservation.inProgress || map.rentalOperation.inProgress,
  );
  const isVehicleComing = vehicleId != null && !vehicle && !isError;
  const isWhole = Boolean(vehicle?.pricingOptions);
  return {
    isSheetLoading: isFirstList || isVehicleComing || isChanging,
    hasFailed: isError && !isWhole,
    /** The map alone knows neither whether the vehicle is still free nor what it costs. */
    isUnconfirmed: Boolean(vehicle) && !isWhole,
  };
}
