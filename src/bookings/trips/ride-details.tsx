import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { ScrollView, StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ScreenSafeArea, Text } from '#/components/legacy';
import { HeaderTitle } from '#/components/legacy/header';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { OperatorsLight } from '#/components/operators-light';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { type RouteParams, useRoute } from '#/foundation/navigation';
import type { GeoPoint, Rental } from '#/foundation/records';
import { getAddressStreet } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { openLink } from '#/platform/links';
import { stationMoment } from '../booking-station';
import { DownloadInvoiceButton } from '../parts/download-invoice-button';
import { ListItemRentals } from '../ride-card';
import { BookingsTestID } from '../test-ids';

export const bookingDetailsNavigationOptions = ({
  navigation,
  route: { params },
}: ScreenProps<RouteParams['RideDetails']>): NativeStackNavigationOptions => ({
  ...screenHeader({
    back: { onPress: () => navigation.goBack(), testID: BookingsTestID.rideDetailsBackButton },
  }),
  headerTitle: () => (
    <HeaderTitle>
      {params?.ride.startTime
        ? stationMoment(params.ride.startTime, params.branch?.timeZoneId).format(
            strings('DateFormat.dmy') || 'L',
          )
        : ''}
    </HeaderTitle>
  ),
});

/** Whether the vehicle reported a place. Some report one without coordinates, as 0 and 0. */
const hasPlace = (point?: GeoPoint | null) => Boolean(point?.coordinates?.[0] && point.coordinates[1]);

/** The address without what a link would read as its own signs; blanks and commas are fine. */
const inLink = (address: unknown) =>
  typeof address === 'string' ? address.replace(/[&#%+?]/g, encodeURIComponent) : '';

function openPlace(point: GeoPoint, address: unknown) {
  const [longitude, latitude] = point.coordinates;
  openLink(`geo:${latitude},${longitude}?q=${inLink(address)}`).catch(() => {});
}

interface Ends extends Rental {
  startPosition?: GeoPoint | null;
  endPosition?: GeoPoint | null;
  startAddress?: string | null;
  endAddress?: string | null;
  invoiceId?: number | null;
}

export function BookingDetails() {
  const { ride: rental, branch } = useRoute('RideDetails').params;
  const ride = rental as Ends;
  const { BACKGROUND, GRAY } = Colors.colors;
  const hasEnd = hasPlace(ride.endPosition);
  const timeOf = (instant?: string | null) =>
    instant ? stationMoment(instant, branch?.timeZoneId).format('HH:mm') : '';
  const isNever = ride.state === 'CANCELLED' || ride.state === 'EXPIRED';
  return (
    <ScreenSafeArea
      style={[styles.screen, { backgroundColor: BACKGROUND }]}
      testID={BookingsTestID.rideDetailsScreen}
    >
      <ScrollView contentContainerStyle={styles.content}>
        {hasEnd && (
          <OperatorsLight>
            <ListItemRentals data={ride} isDetails />
          </OperatorsLight>
        )}
        <View style={styles.route}>
          <RouteLine />
          <View style={styles.places}>
            <Place
              label={strings('Bookings.startLabel')}
              time={timeOf(ride.startTime)}
              address={ride.startAddress}
              position={ride.startPosition}
            />
            <Place
              label={strings('Bookings.endLabel')}
              time={timeOf(ride.endTime)}
              address={ride.endAddress || ride.startAddress}
              position={hasEnd ? ride.endPosition : null}
            />
          </View>
        </View>
        <DownloadInvoiceButton invoiceId={ride.invoiceId} buttonStyle="CARD" />
      </ScrollView>
      {isNever && (
        <Text style={[styles.note, { color: GRAY }]}>
          {strings(`Bookings.rentalStateMessages.${ride.state as 'CANCELLED' | 'EXPIRED'}`)}
        </Text>
      )}
    </ScreenSafeArea>
  );
}

function RouteLine() {
  const { BACKGROUND, GRAY, SUCCESS } = Colors.colors;
  const end = <View style={[styles.dot, { backgroundColor: inkOn(BACKGROUND, SUCCESS) }]} />;
  return (
    <View aria-hidden style={styles.line}>
      {end}
      {['a', 'b', 'c', 'd', 'e', 'f'].map((dash) => (
        <View key={dash} style={[styles.dash, { backgroundColor: GRAY }]} />
      ))}
      {end}
    </View>
  );
}

interface PlaceProps {
  label: string;
  time: string;
  address?: string | null;
  position?: GeoPoint | null;
}

function Place({ label, time, address, position }: PlaceProps) {
  const { ACTIVE, GRAY, GRAY_400 } = Colors.colors;
  const street = getAddressStreet(address);
  return (
    <View style={[styles.place, { borderColor: GRAY_400 }]}>
      <View style={styles.when}>
        <Text style={[styles.label, { color: GRAY }]}>{label}</Text>
        <Text style={[styles.time, { color: ink() }]}>{time}</Text>
      </View>
      <Text style={[styles.street, { color: ink() }]}>{street}</Text>
      {position ? (
        <TouchableOpacity
          accessibilityRole="link"
          accessibilityLabel={`${label}: ${street}`}
          onPress={() => openPlace(position, address)}
          style={styles.link}
        >
          <Icon name="external-link" size={18} color={ink(ACTIVE)} />
        </TouchableOpacity>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: { gap: 20, padding: 16 },
  route: { flexDirection: 'row', gap: 12 },
  line: { width: 12, alignItems: 'center', justifyContent: 'space-between', marginVertical: 30 },
  dot: { width: 12, height: 12, borderRadius: 6 },
  dash: { width: 2, height: 5, borderRadius: 1 },
  places: { flex: 1, gap: 12 },
  place: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingStart: 16,
    borderWidth: 1,
    borderRadius: 12,
  },
  when: { minWidth: 48, gap: 2 },
  label: { fontSize: 12 },
  time: { fontSize: 16, fontWeight: '700', fontVariant: ['tabular-nums'] },
  street: { flex: 1, fontSize: 14, lineHeight: 20, paddingVertical: 12 },
  link: { width: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  note: { textAlign: 'center', padding: 16, fontSize: 14 },
});
