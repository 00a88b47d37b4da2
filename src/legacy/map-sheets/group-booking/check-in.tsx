/*
 * Shows where and when a group of booked vehicles is picked up and returned, and picks them all up
 * with one press. Stations and dates are taken from the one active booking, while the ids sent to
 * the pick-up come from the whole group. The press is held back while a pick-up runs or the
 * distance check objects, and it asks for the position first where the operator forces GPS.
 */
import { StyleSheet, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { stationMoment } from '#/bookings/booking-station';
import { BookingDateCard } from '#/bookings/parts/booking-date-card';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, ModalElements, Text, Title } from '#/components/legacy';
import { DirectionButton } from '#/components/legacy/direction-button';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { getMapDirections } from '#/foundation/places/position';
import type { Branch } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { limitTextLength } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { selectGroupBookings } from '#/map/dialogs/conditions';
import { useMapActions } from '#/map/sheets';
import { multipleVehiclesPickUps } from '#/rental/actions';
import { Sheet } from '../../sheet';
import { usePickUpDistanceCheck } from '../pick-up/distance';

const LONGEST_STREET = 50;
/**
 * Written like "05 Mar 09:30", without the year.
 */
const DATE = 'DD MMM HH:mm';

/** The sheet for vehicles that were booked together: they are fetched together, with one press. */
export const GroupBookingCheckInModal = () => (
  <Sheet>
    <Content />
  </Sheet>
);

function Content() {
  const dispatch = useAppDispatch();
  const booking = useAppSelector(({ map }) => map.activeBooking.booking);
  // The map call builds a new array on each run. shallowEqual compares the ids one by one, so the
  // sheet renders again only when the group changes, not on every change in the store.
  const bookingIds = useAppSelector((state) => selectGroupBookings(state).map(({ id }) => id), shallowEqual);
  const branches = useAppSelector(({ map }) => map.branch);
  // Either process counts as running; the button then shows progress and can't start a second
  // pick-up.
  const isPickingUp = useAppSelector(
    ({ map }) => map.pickUp.inProgress || map.multipleRentalProcess.inProgress,
  );
  const { findCoordinates } = useMapActions();
  const stationTooFar = usePickUpDistanceCheck();

  // Both stay undefined while there is no booking or the station is not among the loaded branches.
  // The sheet is drawn all the same, with an empty street and directions disabled.
  const station = branches.find(({ id }) => id === booking?.branchId);
  const end = branches.find(({ id }) => id === booking?.endBranchId);
  // Set only for a ride that ends elsewhere. From station 4 back to 4 there is one row, labelled
  // as pick-up and return; from 4 to 9 there are two.
  const returnStation = end && end.id !== station?.id ? end : undefined;
  // Reads the state at the time of the press. When the position is missing but required, the press
  // only looks for it and picks nothing up, so the rider has to press again afterwards.
  const checkIn = () => {
    const state = getState();
    if (!state.map.isEnabledLocation && selectRentalSettings(state).forceGPS) {
      void findCoordinates(true, true, true);
    } else dispatch(multipleVehiclesPickUps(bookingIds));
  };
  // Each date is written in the time zone of its own station. The return falls back to the zone of
  // the pick-up station when the end station isn't found.
  return (
    <View style={styles.content}>
      <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
        {strings('Bookings.groupBooking.checkInModal.title')}
      </Title>
      <Station
        station={station}
        label={strings(`Bookings.groupBooking.checkInModal.${returnStation ? 'pickUp' : 'pickUpAndReturn'}`)}
      />
      {returnStation && <Station station={returnStation} label={strings('Bookings.summary.return')} />}
      {booking && (
        <View style={styles.dates}>
          <BookingDateCard
            icon="calendar"
            title={strings('Bookings.groupBooking.checkInModal.pickUpDate')}
            timeText={stationMoment(booking.startTime, station?.timeZoneId).format(DATE)}
          />
          <BookingDateCard
            icon="calendar"
            title={strings('Bookings.groupBooking.checkInModal.returnDate')}
            timeText={stationMoment(booking.endTime, (end ?? station)?.timeZoneId).format(DATE)}
          />
        </View>
      )}
      <ButtonSubmit
        text={strings('Bookings.groupBooking.checkInModal.submitButton')}
        inProgress={isPickingUp}
        disabled={stationTooFar || isPickingUp}
        call={checkIn}
      />
    </View>
  );
}

function Station({ station, label }: { station?: Branch; label: string }) {
  const { GRAY_700 } = Colors.colors;
  // The empty object lets a missing station pass. Its text falls back from the street to the
  // station's name and then to nothing, and without a position the directions are disabled.
  const { position, contactInfo } = station ?? {};
  return (
    <>
      <ModalElements.Separator hasLine />
      <View style={styles.station}>
        <Icon name="map-pin" size={20} color={ink(GRAY_700)} />
        <View style={styles.texts}>
          <Text style={[styles.label, { color: ink(GRAY_700) }]}>{label}</Text>
          <Text style={[styles.street, { color: ink() }]}>
            {limitTextLength(contactInfo?.address?.street ?? station?.name ?? '', LONGEST_STREET)}
          </Text>
        </View>
        <DirectionButton disabled={!position} onPress={() => getMapDirections(position)} />
      </View>
    </>
  );
}

/**
 * The two date cards stand side by side and wrap onto a second line where the screen is too narrow
 * for both.
 */
const styles = StyleSheet.create({
  content: { gap: 12 },
  title: { fontSize: 18, lineHeight: 23, fontWeight: '700' },
  station: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: 4 },
  label: { fontSize: 10, fontWeight: '700' },
  street: { fontSize: 14, fontWeight: '500' },
  dates: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 12 },
});
