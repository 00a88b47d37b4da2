import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { Rental } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useActiveRental, useSheetRouteParams } from '#/map/sheets';
import { rentalOperation } from '#/rental/actions';
import { phaseOf } from '#/rental/ride-records';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { selectIsRideChanging } from '#/rental/selectors';

interface Options {
  /** Where the rider tapped, for the operators' reports. */
  source?: string;
}

/** What the rider can do next with a vehicle that stands or moves, and whether its kind allows that. */
export function useNextPhase(rental: Rental | undefined) {
  const category = useSelectedVehicleCategory(rental?.vehicle?.categoryId);
  const isDriving = phaseOf(rental) === 'DRIVING';
  const nextOperation = isDriving ? ('PARK' as const) : ('DRIVE' as const);
  const forbidden = category?.sharedProperties?.disallowedRentalOperations as string[] | undefined;
  return { isDriving, nextOperation, isAllowed: !forbidden?.includes(nextOperation) };
}

/** Parks a ride's vehicle, or drives on. */
export function useParkDriveFor(rentalId?: number | null, { source = 'toggle' }: Options = {}) {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const { activeRental } = useActiveRental(rentalId);
  const phase = useNextPhase(activeRental);
  const inProgress = useAppSelector(selectIsRideChanging);

  const toggle = () => {
    // The store is asked, since a second tap comes before the button is drawn busy.
    if (!activeRental || selectIsRideChanging(getState())) return;
    const { id } = activeRental;
    track(AnalyticsEvent.ParkDriveToggled, { rentalId: id, operation: phase.nextOperation, source });
    dispatch(rentalOperation({ rentalId: id, state: phase.nextOperation }));
  };
  const label = strings(phase.isDriving ? 'VehicleSheets.park' : 'VehicleSheets.drive');
  return { ...phase, label, toggle, inProgress };
}

/** Parks or drives on with the ride of the open sheet. */
export const useParkDrive = (options?: Options) =>
  useParkDriveFor(useSheetRouteParams('ActiveRental').rentalId, options);
