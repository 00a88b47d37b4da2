import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectBooking } from '#/backend/auth/selectors';
import { getBookingsViewByState } from '#/backend/endpoints';
import { Icon } from '#/components/icon-font';
import { Retry, Spinner, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { isFailure } from '#/foundation/failure';
import { showErrorAlert } from '#/foundation/failure/error-alert';
import type { Booking, Branch, VehicleCategory } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import type { ListedBooking } from '../actions';
import { ListItemBookings } from '../booking-card';
import { BookingsTestID, bookingsRowTestID } from '../test-ids';
import { type Paging, Rows } from './rows';

export const Loading = () => (
  <View style={styles.middle}>
    <Spinner size={40} />
  </View>
);

const BookingsEmptyList = ({ text }: { text: string }) => (
  <View style={styles.empty} testID={BookingsTestID.emptyList}>
    <Icon name="route" size={58} color={ink()} />
    <Text style={[styles.emptyText, { color: Colors.colors.GRAY }]}>{text}</Text>
  </View>
);

interface NoTripsProps {
  text: string;
  errors: unknown;
  onRetry(): void;
}

/** Stands in place of an empty list, with the way to try again after a failure. */
export const NoTrips = ({ text, errors, onRetry }: NoTripsProps) =>
  isFailure(errors) ? (
    <View style={styles.empty}>
      <Retry onPress={onRetry} />
    </View>
  ) : (
    <BookingsEmptyList text={text} />
  );

const findCategory = (categories: readonly VehicleCategory[], booking: Booking<unknown>) =>
  categories.find(({ id }) => id === booking.vehicleCategoryId);

interface BookingsListProps extends Partial<Paging> {
  bookings: readonly (ListedBooking | Booking)[];
  branches: readonly Branch[];
  categories: readonly VehicleCategory[];
  endDestinationEnabled: boolean;
  isCanceled?: boolean;
  onCancel(booking: ListedBooking | Booking): void;
}

export function BookingsList({
  bookings,
  branches,
  categories,
  endDestinationEnabled,
  isCanceled = false,
  onCancel,
  ...paging
}: BookingsListProps) {
  const addressOf = (booking: ListedBooking | Booking) => {
    if (isCanceled) return booking.branch?.name;
    const branchId = booking.branch ? booking.branch.id : booking.branchId;
    return branches.find(({ id }) => id === branchId)?.contactInfo?.address?.street;
  };
  return (
    <Rows
      bookings={bookings}
      {...paging}
      renderRow={(booking, index) => (
        <ListItemBookings
          data={booking}
          vehicleCategory={findCategory(categories, booking)}
          address={addressOf(booking) ?? ''}
          branch={branches}
          isCanceled={isCanceled}
          endDestinationEnabled={endDestinationEnabled}
          firstBooking={index === 0}
          onCancel={() => onCancel(booking)}
          testID={bookingsRowTestID(index)}
        />
      )}
    />
  );
}

/** The rides that the rider has from bookings, asked for each time this opens. */
export function BookingsViewList({ state, onCancel }: { state: 'ACTIVE'; onCancel(booking: Booking): void }) {
  const [bookings, setBookings] = useState<Booking[]>();
  const categories = useAppSelector(({ map }) => map.vehiclesCategories.categories);
  const endDestinationEnabled = useAppSelector((root) =>
    Boolean(selectBooking(root).properties?.endDestinationEnabled),
  );
  useEffect(() => {
    let isOpen = true;
    setBookings(undefined);
    getBookingsViewByState(state)
      .then(({ data }) => isOpen && setBookings(data || []))
      .catch((error) => {
        if (!isOpen) return;
        showErrorAlert(error);
        setBookings([]);
      });
    return () => {
      isOpen = false;
    };
  }, [state]);

  if (!bookings) return <Loading />;
  if (!bookings.length) return <BookingsEmptyList text={strings('RideHistory.noActiveRide')} />;
  return (
    <Rows
      bookings={bookings}
      renderRow={(booking, index) => (
        <ListItemBookings
          data={booking}
          vehicleCategory={findCategory(categories, booking)}
          address={booking.branch?.contactInfo?.address?.street ?? ''}
          branch={booking.branch ? [booking.branch] : []}
          endDestinationEnabled={endDestinationEnabled}
          firstBooking={index === 0}
          onCancel={() => onCancel(booking)}
          testID={bookingsRowTestID(index)}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  empty: { flex: 1, alignItems: 'center', gap: 20, paddingTop: 120, paddingHorizontal: 40 },
  emptyText: { fontSize: 16, lineHeight: 22, textAlign: 'center' },
});
