import { useIsGroupRide } from '#/group-ride/use-is-group-ride';
import { useActiveRental, useSheetRouteParams } from '#/map/sheets';

/** What the ride's sheet shows: an ordinary ride, all vehicles of a group, or one of them. */
export type ActiveRentalView = 'single' | 'all' | 'vehicle';

export function useActiveRentalView(): ActiveRentalView {
  const isGroupRide = useIsGroupRide();
  const { rentalId, view } = useSheetRouteParams('ActiveRental');
  const { activeRentals } = useActiveRental();
  if (!isGroupRide) return 'single';
  // A vehicle that has just ended leads back to the group.
  const isOneShown = view !== 'all' && activeRentals.some(({ id }) => id === rentalId);
  return isOneShown ? 'vehicle' : 'all';
}

/** The ride that the sheet is about. */
export const useShownRental = () =>
  useActiveRental(useSheetRouteParams('ActiveRental').rentalId).activeRental;
