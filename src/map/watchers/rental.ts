import { useEffect, useRef } from 'react';
import { RentalService } from '#/backend/queries';
import { getState } from '#/foundation/store';
import { useIsGroupRide } from '#/group-ride/use-is-group-ride';
import { useActiveRental, useSheetNavigation, useSheetRouteParams, useSheetStackContext } from '../sheets';

const selectHoldsAndRides = RentalService.endpoints.getActiveReservations.select();

/** Keeps the sheet of the rider's ride, or of the group's, open for as long as there is one. */
export function useActiveRentalWatcher() {
  const { navigate, dismissAll } = useSheetNavigation();
  const { state: sheets } = useSheetStackContext();
  const { rentalId } = useSheetRouteParams('ActiveRental');
  const { activeRental, activeRentals } = useActiveRental(rentalId);
  const isGroupRide = useIsGroupRide();
  const isOpen = Boolean(sheets?.routes.some(({ name }) => name === 'ActiveRental'));

  const hadRental = useRef(false);
  const seen = useRef(new Set<number>());

  useEffect(() => {
    for (const { id } of activeRentals) seen.current.add(id);

    if (isGroupRide) {
      if (activeRentals.length) hadRental.current = true;
      const isShownOneGone =
        rentalId != null && seen.current.has(rentalId) && !activeRentals.some(({ id }) => id === rentalId);
      if (!isOpen || isShownOneGone) navigate('ActiveRental', { view: 'all' });
      return;
    }
    if (activeRental) {
      hadRental.current = true;
      if (!isOpen) navigate('ActiveRental', { rentalId: null });
      return;
    }
    if (!hadRental.current || !isOpen) return;
    hadRental.current = false;
    const hold = selectHoldsAndRides(getState()).data?.find(({ state }) => state === 'RESERVATION');
    if (hold?.vehicle) navigate('ActiveReservation', { vehicleId: hold.vehicle.id });
    else dismissAll();
  }, [isGroupRide, activeRental, activeRentals, rentalId, isOpen]);
}
