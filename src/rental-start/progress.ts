import { useAppSelector } from '#/foundation/store';
import { useVehicleSheetParams } from '#/map/sheets';
import { useRentalAdditions } from './additions';

/** What is under way around the vehicle in the sheet, whoever began it. */
export function useRentalActionProgress() {
  const { vehicleId } = useVehicleSheetParams();
  const { isLoading: additions } = useRentalAdditions(vehicleId);
  return {
    rentalOperation: useAppSelector(({ map }) => map.rentalOperation.inProgress),
    reservation: useAppSelector(({ map }) => map.createReservation.inProgress),
    cancelReservation: useAppSelector(({ map }) => map.cancelReservation.inProgress),
    rentalRequirements: useAppSelector(({ map }) => map.rentalRequirements.inProgress),
    additions,
  };
}
