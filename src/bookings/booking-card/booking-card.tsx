import { StyleSheet, View } from 'react-native';
import { useBookingFlow } from '#/components/features';
import { Text } from '#/components/legacy';
import { cardShadow } from '#/components/legacy/shadows';
import { Colors } from '#/design/theming/legacy-palette';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { Branch, VehicleCategory } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { DownloadInvoiceButton } from '../parts/download-invoice-button';
import { LocationGuidelinesButton } from '../parts/location-guidelines-button';
import { ActionButtons, AddVehicles } from './actions';
import { type AnyBooking, possibleChange, useChangeBooking } from './change';
import { BookingStateChip } from './state-chip';
import { findStations } from './stations';
import { BothEnds, StationCards } from './trip-ends';
import { Extras, useIsAToB, VehicleFacts } from './vehicle-facts';

interface ListItemBookingsProps {
  data: AnyBooking;
  vehicleCategory?: VehicleCategory;
  address: string;
  /** The stations among which those of the booking are looked for. */
  branch: readonly Branch[];
  isCanceled?: boolean;
  /** Shows where the vehicle is fetched and brought back. */
  endDestinationEnabled?: boolean;
  /** The booking is the first of its list: only there can more vehicles be added. */
  firstBooking?: boolean;
  onCancel(): void;
  testID?: string;
}

/** One booking, with all that the rider can still do about it. */
export function ListItemBookings({
  data: booking,
  vehicleCategory,
  address,
  branch: branches,
  isCanceled = false,
  endDestinationEnabled = false,
  firstBooking = false,
  onCancel,
  testID,
}: ListItemBookingsProps) {
  const { BACKGROUND, GRAY, GRAY_400 } = Colors.colors;
  const stations = findStations(booking, branches);
  const isAToB = useIsAToB();
  const change = useChangeBooking(booking, stations);
  const offered = Number(vehicleCategory?.sharedProperties?.concurrentBookingCount ?? 0);
  const canCancel = !isCanceled && booking.state !== 'SUCCESSFUL' && booking.state !== 'DECLINED';
  const secondary = isCanceled ? undefined : possibleChange(booking);
  const hasActions = canCancel || Boolean(secondary);
  return (
    <View
      style={[
        styles.card,
        hasActions && styles.withActions,
        { backgroundColor: BACKGROUND, borderColor: GRAY_400 },
      ]}
      testID={testID}
    >
      <View style={styles.head}>
        <BookingStateChip state={`${booking.state}`.toUpperCase()} size="sm" />
        <Text style={[styles.id, { color: GRAY }]}>
          {strings('Bookings.groupBooking.idPrefix')} {booking.id}
        </Text>
      </View>
      <VehicleFacts {...{ booking, address, isCanceled, stations }} category={vehicleCategory} />
      {isAToB && !isCanceled && (
        <BothEnds booking={booking} stations={stations} image={vehicleCategory?.appProperties?.image} />
      )}
      {isAToB && <Extras booking={booking} />}
      <DownloadInvoiceButton invoiceId={booking.invoiceId} />
      {endDestinationEnabled && !isCanceled && <StationCards booking={booking} stations={stations} />}
      {firstBooking && !isCanceled && offered >= 1 && (
        <AddVehicles booking={booking} stations={stations} category={vehicleCategory} />
      )}
      {!isCanceled && <Guidelines booking={booking} />}
      {hasActions && (
        <ActionButtons
          bookingId={booking.id}
          showCancelButton={canCancel}
          onCancel={onCancel}
          secondaryButton={secondary}
          onSecondaryButtonPress={change}
        />
      )}
    </View>
  );
}

/** How to find the station. */
function Guidelines({ booking: { branch } }: { booking: AnyBooking }) {
  const flow = useBookingFlow({ trackExposure: false });
  const { track } = useAnalytics();
  return (
    <LocationGuidelinesButton
      locationGuidelines={branch?.contactInfo?.locationGuidelines as string | undefined}
      onPress={() =>
        track(AnalyticsEvent.LocationGuidelinesOpened, { stationId: branch?.id, source: 'my_trips', flow })
      }
    />
  );
}

const styles = StyleSheet.create({
  card: { gap: 16, padding: 16, borderWidth: 1, borderRadius: 12, ...cardShadow },
  withActions: { paddingBottom: 0 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  id: { fontSize: 12 },
});
