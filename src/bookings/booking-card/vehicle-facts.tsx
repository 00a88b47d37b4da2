import { Image, StyleSheet, View } from 'react-native';
import { selectBooking } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import type { VehicleCategory } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { limitTextLength } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { stationMoment } from '../booking-station';
import { BookingDateCard } from '../parts/booking-date-card';
import type { AnyBooking } from './change';
import { describeTimes, type findStations } from './stations';

/** Whether bookings may end elsewhere. They then show both ends below, in place of one address. */
export const useIsAToB = () =>
  useAppSelector((state) => Boolean(selectBooking(state).properties?.aToBBookingEnabled));

/** The vehicle that waits for the rider. Until then only its kind is known. */
function useDelivered({ id }: AnyBooking) {
  return useAppSelector(({ bookings }) => {
    const known = bookings.detailedActiveBooking.booking;
    return known?.id === id && known.state === 'DELIVERED' ? known.vehicle : undefined;
  });
}

interface VehicleFactsProps {
  booking: AnyBooking;
  category?: VehicleCategory;
  address: string;
  isCanceled: boolean;
  stations: ReturnType<typeof findStations>;
}

/** What was booked, where and when. */
export function VehicleFacts({ booking, category, address, isCanceled, stations }: VehicleFactsProps) {
  const { GRAY } = Colors.colors;
  const isAToB = useIsAToB();
  const delivered = useDelivered(booking);
  const vehicle = delivered ?? booking.rental?.vehicle;
  const plate = isCanceled ? undefined : vehicle?.licensePlate || vehicle?.code;
  const image = category?.appProperties?.image;
  return (
    <View style={styles.body}>
      <View style={styles.facts}>
        <Title accessibilityRole="header" style={[styles.name, { color: ink() }]}>
          {delivered?.name || category?.appProperties?.name || category?.name || ''}
        </Title>
        {!isAToB && (
          <View style={styles.address}>
            <Icon name="map-pin" size={16} color={GRAY} />
            <Text style={[styles.street, { color: ink() }]}>
              {limitTextLength(address, 25) || strings('Bookings.noAddress')}
            </Text>
          </View>
        )}
        {isCanceled && <CanceledDate booking={booking} zone={stations.pickUpZone} />}
        {!isCanceled && !isAToB && (
          <Dates booking={booking} pickUpZone={stations.pickUpZone} endZone={stations.endZone} />
        )}
        {!isAToB && <Extras booking={booking} />}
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
  );
}

/** What the rider takes along. */
export function Extras({ booking }: { booking: AnyBooking }) {
  const names = booking.additions?.flatMap((one) => (typeof one === 'string' ? [] : [one.name])) ?? [];
  return names.length ? (
    <BookingDateCard icon="apps-add" title={strings('Bookings.summary.extras')} timeText={names.join(', ')} />
  ) : null;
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

const styles = StyleSheet.create({
  body: { flexDirection: 'row', gap: 8 },
  facts: { flex: 1, gap: 12 },
  side: { alignItems: 'flex-end', gap: 8 },
  name: { fontSize: 18, lineHeight: 24, fontWeight: '700' },
  address: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  street: { flexShrink: 1, fontSize: 14, lineHeight: 20 },
  plate: { paddingHorizontal: 8, paddingVertical: 2, borderWidth: 1, borderRadius: 4, fontSize: 12 },
  picture: { width: 130, height: 110 },
  smallPicture: { width: 110, height: 84 },
});
