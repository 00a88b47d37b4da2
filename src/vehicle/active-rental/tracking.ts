/*
 * Reports to analytics that a ride's sheet was opened, as soon as the ride's id is known and the
 * guard lets this route and ride through.
 */
import { useContext, useEffect } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { SheetRouteKeyContext } from '#/map/sheets';
import { createSheetTrackingGuard } from '../tracking';
import { useShownRental } from './view';

const isFirstLook = createSheetTrackingGuard();

export function useTrackActiveRentalOpened() {
  const { track } = useAnalytics();
  const routeKey = useContext(SheetRouteKeyContext);
  const rental = useShownRental();
  // Runs again only for another ride id, so details that arrive later for the same ride send no
  // second event. The guard lives outside the hook and thus outlasts a remount.
  useEffect(() => {
    if (!rental?.id || !isFirstLook(routeKey, rental.id)) return;
    track(AnalyticsEvent.ActiveRentalOpened, {
      rentalId: rental.id,
      categoryId: rental.vehicle?.categoryId,
      isBookingRental: Boolean(rental.bookingId),
    });
  }, [rental?.id]);
}
