/*
 * Picks a booking from the store, finds its station, and shows both as a notice that leads to the
 * list of upcoming rides. The choice is made in a selector and the station is looked up from its
 * result, so a booking that stops qualifying removes the notice on the next render.
 */
import { RootRoute } from '#/backend/routes';
import type { ListedBooking } from '#/bookings/actions';
import { stationMoment } from '#/bookings/booking-station';
import { Text, useTheme } from '#/design';
import { STATION_BASED } from '#/foundation/constants';
import { useAppNavigation } from '#/foundation/navigation';
import type { Branch } from '#/foundation/records';
import { type RootState, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { selectHasUpcomingBooking } from '#/rental/sheet-selectors';
import { Notice } from './notice';

function selectNextBooking(state: RootState) {
  const { map, bookings } = state;
  const isShown =
    map.appMode === STATION_BASED &&
    map.mapTabVisible &&
    !map.openBookingDialog &&
    map.rental.state !== 'ACTIVE' &&
    map.activeBooking.booking?.state !== 'DELIVERED' &&
    !['APPROVED', 'DECLINED'].includes(map.stateBooking) &&
    selectHasUpcomingBooking(state);
  // Takes the first entry as it comes, without sorting, so the order of the stored list decides
  // which booking is next. An empty or absent list gives null.
  return (isShown && bookings.getBookings.bookings?.[0]) || null;
}

/** The rider's next booking once it is near, with its station. */
export function useUpcomingBooking(): { booking: ListedBooking | null; branch: Branch | null } {
  const booking = useAppSelector(selectNextBooking);
  // Null when there is no booking or its station isn't on the map's list; the notice then appears
  // without a street.
  const branch = useAppSelector(
    ({ map }) => (booking && map.branch.find(({ id }) => id === booking.branch?.id)) || null,
  );
  return { booking, branch };
}

interface ItemProps {
  data: ListedBooking;
  branch: Branch | null;
  onPress(): void;
}

const DAY = 'DD/MM/YYYY';

export function ItemUpcomingBooking({ data, branch, onPress }: ItemProps) {
  const { colors } = useTheme();
  // The map's record of the station has precedence; the booking's own copy fills in for the zone
  // when that is absent.
  const zone = branch?.timeZoneId ?? data.branch?.timeZoneId;
  const day = data.startTime && stationMoment(data.startTime, zone).format(DAY);
  // Both days are formatted in the station's zone and compared as text. With a station one hour
  // ahead, a phone at 23:30 already sees the station's next day as today.
  const isToday = day === stationMoment(null, zone).format(DAY);
  return (
    <Notice
      icon="Calendar"
      tile={{ ground: colors.button.base, ink: colors.button.onFill }}
      title={strings('Bookings.upcomingBooking.title')}
      detail={branch?.contactInfo?.address?.street ?? undefined}
      onPress={onPress}
    >
      {day ? <Text variant="label.small">{isToday ? strings('Bookings.today') : day}</Text> : null}
    </Notice>
  );
}

/** Reminds riders at the stations of a booking that starts soon. */
export function UpcomingBookingModal() {
  const { navigate } = useAppNavigation();
  const { booking, branch } = useUpcomingBooking();
  if (!booking) return null;
  const open = () => navigate(RootRoute.Bookings, { rideType: 'upcomingRides' });
  return <ItemUpcomingBooking data={booking} branch={branch} onPress={open} />;
}
