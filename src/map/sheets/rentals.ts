import { isAuthorized } from '#/backend/auth/selectors';
import { shownOf, useGetActiveRentalsQuery, useGetActiveReservationsQuery } from '#/backend/queries';
import { INSURANCE } from '#/foundation/constants';
import type { Rental } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { useVehicleSheetParams } from './vehicle-sheet-params';

const noRentals: Rental[] = [];

interface RentalOptions {
  skip?: boolean;
  refetchOnFocus?: boolean;
  pollingInterval?: number;
}

/** The ride that is asked for, else the first one. One that has just ended is no longer found. */
export function useActiveRental(rentalId?: number | null, { skip, ...options }: RentalOptions = {}) {
  const isSignedIn = useAppSelector(isAuthorized);
  const {
    data,
    currentData: activeRentals = noRentals,
    ...query
  } = useGetActiveRentalsQuery(undefined, {
    refetchOnFocus: true,
    ...options,
    skip: skip || !isSignedIn,
    selectFromResult: shownOf,
  });
  const activeRental: Rental | undefined =
    rentalId == null ? activeRentals[0] : activeRentals.find(({ id }) => id === rentalId);
  const isLoading = isSignedIn && !skip && !data && !query.isError;
  return { ...query, isLoading, activeRental, activeRentals };
}

const over = ['ENDED', 'CANCELLED', 'EXPIRED'];

/** How a hold stands to the vehicle that the rider looks at. */
export function describeReservation(reservation: Rental | undefined, vehicleId: number | undefined) {
  const { vehicle, state = '' } = reservation ?? {};
  const isReservationForSelectedVehicle = Boolean(vehicle?.id) && vehicle?.id === vehicleId;
  return {
    reservation,
    isActiveReservation: Boolean(vehicle) && state === 'RESERVATION',
    isReservationForSelectedVehicle,
    isReservationEmptyOrCanceled: over.includes(state) || !isReservationForSelectedVehicle,
    hasInsurance: reservation?.additions?.includes(INSURANCE),
  };
}

/** A ride that goes on beside the hold may stand before it in the list. */
export const findReservation = (rentals: readonly Rental[] = []) =>
  rentals.find(({ state }) => state === 'RESERVATION') ?? rentals[0];

/** The rider's hold, seen from the vehicle of the open sheet unless another is named. */
export function useActiveReservation(vehicleId?: number) {
  const isSignedIn = useAppSelector(isAuthorized);
  const shown = useVehicleSheetParams();
  const { data, currentData, ...query } = useGetActiveReservationsQuery(undefined, {
    refetchOnFocus: true,
    skip: !isSignedIn,
    selectFromResult: shownOf,
  });
  const isLoading = isSignedIn && !data && !query.isError;
  return {
    ...query,
    isLoading,
    ...describeReservation(findReservation(currentData), vehicleId ?? shown.vehicleId),
  };
}
