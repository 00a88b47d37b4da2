import { useState } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { Rental } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useActiveRental, useSheetRouteParams } from '#/map/sheets';
import { rentalOperation } from '#/rental/actions';
import { selectIsShut } from '#/rental/bluetooth/support';
import { phaseOf } from '#/rental/ride-records';
import { allows, useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { selectIsRideChanging } from '#/rental/selectors';

interface Options {
  /** Where the rider tapped, for the operators' reports. */
  source?: string;
}

/** What was so before the lock or the operator was set to work: until that is done, the buttons keep their words. */
function useSettled(now: boolean) {
  const isChanging = useAppSelector(selectIsRideChanging);
  const [settled, settle] = useState(now);
  if (!isChanging && settled !== now) settle(now);
  return isChanging ? settled : now;
}

/**
 * What the rider can do next with a vehicle: open it, as long as it may be closed, park it, or drive on. The first is
 * always possible, the others where the vehicle's kind allows them.
 */
export function useNextPhase(rental: Rental | undefined) {
  const category = useSelectedVehicleCategory(rental?.vehicle?.categoryId);
  const isDriving = phaseOf(rental) === 'DRIVING';
  const isClosed = useAppSelector((state) => Boolean(rental && selectIsShut(state, rental)));
  const isShut = useSettled(isDriving && isClosed);
  const nextOperation = isDriving && !isShut ? ('PARK' as const) : ('DRIVE' as const);
  const word = isShut ? 'Bluetooth.unlock' : isDriving ? 'VehicleSheets.park' : 'VehicleSheets.drive';
  return {
    isDriving,
    isShut,
    nextOperation,
    isAllowed: isShut || allows(category, nextOperation),
    label: strings(word),
  };
}

/** Opens a ride's vehicle, parks it, or drives on. */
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
  return { ...phase, toggle, inProgress };
}

/** Parks or drives on with the ride of the open sheet. */
export const useParkDrive = (options?: Options) =>
  useParkDriveFor(useSheetRouteParams('ActiveRental').rentalId, options);
