import { Image, StyleSheet, TouchableOpacity, View } from 'react-native';
import { selectBooking } from '#/backend/auth/selectors';
import { useBookingFlow } from '#/components/features';
import { Icon } from '#/components/icon-font';
import { Spinner, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { cardShadow } from '#/components/legacy/shadows';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { Branch, VehicleCategory } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { limitTextLength } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { stationMoment } from '../booking-station';
import { BookingDateCard } from '../parts/booking-date-card';
import { CancelBookingTouchable } from '../parts/cancel-booking-touchable';
import { DownloadInvoiceButton } from '../parts/download-invoice-button';
import { LocationGuidelinesButton } from '../parts/location-guidelines-button';
import { PickUpReturnInfoCard } from '../parts/pick-up-return-info-card';
import { BookingsTestID } from '../test-ids';
import { type AnyBooking, type Change, possibleChange, useAddVehicle, useChangeBooking } from './change';
import { BookingDetails } from './endpoints';
import { BookingStateChip } from './state-chip';
import { describeTimes, findStations, positionOf } from './stations';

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
  const { pickUp, end, pickUpZone, endZone } = findStations(booking, branches);
  const isAToB = useAppSelector((state) => Boolean(selectBooking(state).properties?.aToBBookingEnabled));
  const delivered = useAppSelector(({ bookings }) => {
    const known = bookings.detailedActiveBooking.booking;
    return known?.id === booking.id && known.state === 'DELIVERED' ? known.vehicle : undefined;
  });
  const flow = useBookingFlow({ trackExposure: false });
  const { track } = useAnalytics();
  const change = useChangeBooking(booking, pickUp);

  const vehicle = delivered ?? booking.rental?.vehicle;
  const plate = isCanceled ? undefined : vehicle?.licensePlate || vehicle?.code;
  const image = vehicleCategory?.appProperties?.image;
  const name = delivered?.name || vehicleCategory?.appProperties?.name || vehicleCategory?.name || '';
  const extras = booking.additions?.flatMap((one) => (typeof one === 'string' ? [] : [one.name])) ?? [];
  const extraRow = extras.length > 0 && (
    <BookingDateCard
      icon="apps-add"
      title={strings('Bookings.summary.extras')}
      timeText={extras.join(', ')}
    />
  );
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
      <View style={styles.body}>
        <View style={styles.facts}>
          <Title accessibilityRole="header" style={[styles.name, { color: ink() }]}>
            {name}
          </Title>
          {!isAToB && (
            <View style={styles.address}>
              <Icon name="map-pin" size={16} color={GRAY} />
              <Text style={[styles.street, { color: ink() }]}>
                {limitTextLength(address, 25) || strings('Bookings.noAddress')}
              </Text>
            </View>
          )}
          {isCanceled ? (
            <CanceledDate booking={booking} zone={pickUpZone} />
          ) : (
            !isAToB && <Dates booking={booking} pickUpZone={pickUpZone} endZone={endZone} />
          )}
          {!isAToB && extraRow}
        </View>
        <View style={styles.side}>
          {plate ? <Text style={[styles.plate, { borderColor: GRAY, color: ink() }]}>{plate}</Text> : null}
          {image && (isCanceled || !isAToB) ? (
            <Image
              accessible={false}
              source={{ uri: image }}
              resizeMode="contain"
              style={isCanceled ? styles.smallPicture : styles.picture}
            />
          ) : null}
        </View>
      </View>
      {isAToB && !isCanceled && (
        <BothEnds
          booking={booking}
          times={describeTimes(booking, pickUpZone, endZone)}
          pickUp={pickUp}
          end={end}
          image={image}
        />
      )}
      {isAToB && extraRow}
      <DownloadInvoiceButton invoiceId={booking.invoiceId} />
      {endDestinationEnabled && !isCanceled && (
        <View style={styles.stations}>
          <PickUpReturnInfoCard
            type="pickUp"
            branch={pickUp ?? booking.branch}
            date={booking.startTime}
            enableGetDirection
          />
          <View style={[styles.rule, { backgroundColor: GRAY_400 }]} />
          <PickUpReturnInfoCard
            type="return"
            branch={end ?? booking.endBranch ?? pickUp ?? booking.branch}
            date={booking.endTime}
            enableGetDirection
          />
        </View>
      )}
      {firstBooking && !isCanceled && offered >= 1 && (
        <AddVehicles booking={booking} station={pickUp} category={vehicleCategory} />
      )}
      {!isCanceled && (
        <LocationGuidelinesButton
          locationGuidelines={booking.branch?.contactInfo?.locationGuidelines as string | undefined}
          onPress={() =>
            track(AnalyticsEvent.LocationGuidelinesOpened, {
              stationId: booking.branch?.id,
              source: 'my_trips',
              flow,
            })
          }
        />
      )}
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

function CanceledDate({ booking, zone }: { booking: AnyBooking; zone?: string }) {
  const date = stationMoment(booking.startTime, zone);
  return (
    <>
      <View style={styles.address}>
        <Icon name="calendar" size={16} color={Colors.colors.GRAY} />
        <Text style={[styles.street, { color: ink() }]}>
          {date.format(strings('Bookings.cancelledRideTimeFormat') || 'L')}
        </Text>
      </View>
      <View style={styles.address}>
        <Icon name="slash" size={16} color={Colors.colors.GRAY} />
        <Text style={[styles.street, { color: ink() }]}>{strings('Bookings.canceled')}</Text>
      </View>
    </>
  );
}

interface DatesProps {
  booking: AnyBooking;
  pickUpZone?: string;
  endZone?: string;
}

function Dates({ booking, pickUpZone, endZone }: DatesProps) {
  const times = describeTimes(booking, pickUpZone, endZone);
  return times ? (
    <>
      <BookingDateCard icon="calendar" title={strings('Bookings.pickUpDate')} timeText={times.start} />
      <BookingDateCard icon="calendar" title={strings('Bookings.returnDate')} timeText={times.end} />
    </>
  ) : null;
}

interface BothEndsProps {
  booking: AnyBooking;
  times: ReturnType<typeof describeTimes>;
  pickUp?: Branch;
  end?: Branch;
  image?: string;
}

function BothEnds({ booking, times, pickUp, end, image }: BothEndsProps) {
  const onMap = useAppSelector(({ map }) => map.branch);
  const { branch, branchId, endBranch, endBranchId } = booking;
  if (!times) return null;
  return (
    <BookingDetails
      pickupEndpoint={{
        dateTime: times.start,
        station: { name: branch?.name, position: positionOf(pickUp, [branchId, branch?.id], onMap) },
      }}
      returnEndpoint={{
        dateTime: times.end,
        station: { name: endBranch?.name, position: positionOf(end, [endBranchId, endBranch?.id], onMap) },
      }}
      vehicleCategoryImage={image ? { uri: image } : null}
    />
  );
}

interface AddVehiclesProps {
  booking: AnyBooking;
  station?: Branch;
  category?: VehicleCategory;
}

function AddVehicles({ booking, station, category }: AddVehiclesProps) {
  const isBooking = useAppSelector(({ map }) => map.bookingVehicle.inProgress);
  const add = useAddVehicle(booking, station, category);
  const type = `${category?.appProperties?.type || 'car'}`.toLowerCase();
  const { GRAY, GRAY_400 } = Colors.colors;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={strings('Bookings.groupBooking.addMoreVehiclesTitle')}
      aria-busy={isBooking}
      onPress={add}
      style={[styles.band, { borderColor: GRAY_400 }]}
    >
      {isBooking ? (
        <Spinner size={40} color={ink()} style={styles.bandText} />
      ) : (
        <>
          <View>
            <Icon name={type} size={30} color={ink()} />
            <Icon name="plus" size={12} color={ink()} style={styles.plus} />
          </View>
          <View style={styles.bandText}>
            <Text style={[styles.bandTitle, { color: ink() }]}>
              {strings('Bookings.groupBooking.addMoreVehiclesTitle')}
            </Text>
            <Text style={[styles.small, { color: GRAY }]}>
              {strings('Bookings.groupBooking.addMoreVehiclesDescription')}
            </Text>
          </View>
          <Icon name={isRtlSet() ? 'arrows-left-long' : 'arrows-right-long'} size={24} color={ink()} />
        </>
      )}
    </TouchableOpacity>
  );
}

interface ActionButtonsProps {
  bookingId: number;
  showCancelButton: boolean;
  onCancel(): void;
  secondaryButton?: Change;
  onSecondaryButtonPress(change: Change): void;
}

export function ActionButtons({
  bookingId,
  showCancelButton,
  onCancel,
  secondaryButton,
  onSecondaryButtonPress,
}: ActionButtonsProps) {
  const { BACKGROUND, DANGER, GRAY_400 } = Colors.colors;
  return (
    <View style={[styles.actions, { borderColor: GRAY_400 }]}>
      {showCancelButton && (
        <CancelBookingTouchable
          bookingId={bookingId}
          onCancel={onCancel}
          style={styles.action}
          testID={BookingsTestID.cancelBookingButton}
        >
          <Text style={[styles.actionText, { color: inkOn(BACKGROUND, DANGER) }]}>
            {strings('Bookings.cancel')}
          </Text>
        </CancelBookingTouchable>
      )}
      {showCancelButton && secondaryButton && (
        <View style={[styles.divider, { backgroundColor: GRAY_400 }]} />
      )}
      {secondaryButton && (
        <TouchableOpacity
          accessibilityRole="button"
          onPress={() => onSecondaryButtonPress(secondaryButton)}
          style={styles.action}
        >
          <Text style={[styles.actionText, { color: ink() }]}>{strings(`Bookings.${secondaryButton}`)}</Text>
        </TouchableOpacity>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 16, padding: 16, borderWidth: 1, borderRadius: 12, ...cardShadow },
  withActions: { paddingBottom: 0 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  id: { fontSize: 12 },
  body: { flexDirection: 'row', gap: 8 },
  facts: { flex: 1, gap: 12 },
  side: { alignItems: 'flex-end', gap: 8 },
  name: { fontSize: 18, lineHeight: 24, fontWeight: '700' },
  address: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  street: { flexShrink: 1, fontSize: 14, lineHeight: 20 },
  plate: { paddingHorizontal: 8, paddingVertical: 2, borderWidth: 1, borderRadius: 4, fontSize: 12 },
  picture: { width: 130, height: 110 },
  smallPicture: { width: 110, height: 84 },
  stations: { gap: 12 },
  rule: { height: 1 },
  band: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderRadius: 8,
  },
  plus: { position: 'absolute', top: -4, end: -6 },
  bandText: { flex: 1, gap: 2 },
  bandTitle: { fontSize: 14, fontWeight: '600' },
  small: { fontSize: 12 },
  actions: { flexDirection: 'row', marginHorizontal: -16, borderTopWidth: 1 },
  action: { flex: 1, minHeight: 52, alignItems: 'center', justifyContent: 'center', padding: 8 },
  actionText: { fontSize: 16, fontWeight: '600', textAlign: 'center' },
  divider: { width: 1 },
});
