/*
 * Returns a callback that records the tap and then opens one of two booking flows for the station.
 * The 'new' flow receives the station as a route parameter; any other value goes through the store
 * and the map.
 */
import { RootRoute } from '#/backend/routes';
import { useBookingFlow } from '#/components/features';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import type { Branch } from '#/foundation/records';
import { useAppDispatch } from '#/foundation/store';
import { openBookingDialog, setBookingState } from '#/rental/actions';

/** Begins a booking at a station, in the flow that the operator has chosen. */
export function useOpenBookingFlow() {
  const { track } = useAnalytics();
  const flow = useBookingFlow();
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  return (station: Branch) => {
    track(AnalyticsEvent.StationSelectTapped, { branchId: station.id, flow });
    if (flow === 'new') {
      navigation.navigate(RootRoute.BookingRequestNavigator, { startStation: station });
      return;
    }
    // The store is filled before navigating, so the dialog's station and its first section are
    // already set when the map opens.
    dispatch(openBookingDialog(station));
    dispatch(setBookingState('FIRST_SECTION'));
    navigation.navigate(RootRoute.Map);
  };
}
