/*
 * Builds the footer of a ride's sheet from the ride that `useShownRental` gives. The second button
 * is either the end of the ride or the way back to the return station, depending on distance. On a
 * group ride, park, unlock and end go through one shared lock, so that a tap on one vehicle blocks
 * these buttons for the others; on a ride alone, the hooks for parking and ending are called
 * directly and bring their own progress.
 */
import type { BottomSheetFooterProps } from '@gorhom/bottom-sheet';
import { View } from 'react-native';
import { Alone, EachAlone } from '#/components/alone';
import { VehicleActionsFooter } from '#/components/bottom-sheet';
import { Button, StyleSheet, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { getMapDirections } from '#/foundation/places/position';
import type { Rental } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useGroupActionLock } from '#/group-ride/action-lock';
import { useIsGroupRide } from '#/group-ride/use-is-group-ride';
import { useSheetNavigation } from '#/map/sheets';
import { selectIsRideEndChecked } from '#/rental/selectors';
import { useEndRental } from '#/rental-end/end-rental';
import { useParkDrive } from '#/rental-end/park-drive';
import { selectReturnPoint, useEndStationTooFar } from '#/rental-end/return-place';
import { useExtendBooking } from '../extend-booking';
import { ActiveRentalTestID } from '../sheet-test-ids';
import { useShownRental } from './view';

/** The buttons at the foot of a ride's sheet: park or drive, end, and keep the vehicle for longer. */
export function ActiveRentalActions(props: BottomSheetFooterProps) {
  const styles = useStyles(sheet);
  const rental = useShownRental();
  const isTooFar = useEndStationTooFar(rental);
  if (!rental) return null;
  // Both conditions are needed: a ride that is bound to no return station keeps its end button,
  // whatever the distance. The test against null lets a station with the id 0 count.
  const mustReturn = isTooFar && rental.station?.returnStationId != null;
  return (
    <VehicleActionsFooter {...props} hideOnLowestSnap>
      <View style={styles.row}>
        <EachAlone>
          <ParkDriveButton rental={rental} />
          {mustReturn ? <BringMeBackButton rental={rental} /> : <EndButton rental={rental} />}
        </EachAlone>
      </View>
      <Alone>
        <ExtendBookingButton />
      </Alone>
    </VehicleActionsFooter>
  );
}

/** Makes the buttons of one vehicle in a group wait for those of the others. */
function useGroupTurn(rental: Rental) {
  const isGroupRide = useIsGroupRide();
  const { isBusy, runningAction, run } = useGroupActionLock();
  // The lock is shared, the spinner isn't. If vehicle 7 is being parked, the buttons of vehicle 7
  // get 'park' here, while those of vehicle 8 get undefined and are merely disabled through
  // `isBusy`.
  const kind = runningAction?.rentalId === rental.id ? runningAction.kind : undefined;
  return { isGroupRide, isBusy, kind, run, options: isGroupRide ? { source: 'group' } : undefined };
}

function ParkDriveButton({ rental }: { rental: Rental }) {
  const styles = useStyles(sheet);
  const { isGroupRide, isBusy, kind: running, run, options } = useGroupTurn(rental);
  const { nextOperation, isAllowed, label, toggle, inProgress } = useParkDrive(options);
  // This is what a tap would start, under the name that the lock knows; `running` is what has been
  // started already. Anything but PARK counts as 'unlock'.
  const kind = nextOperation === 'PARK' ? 'park' : 'unlock';
  // While the end of the ride is being checked, nothing else may start: the end would overtake it.
  const isEnding = useAppSelector(selectIsRideEndChecked);
  // The return has to stay below the hooks, since React needs them in the same order on each
  // render.
  if (!isAllowed) return null;
  return (
    <Button
      title={label}
      variant="outline"
      size="small"
      fullWidth={false}
      isLoading={isGroupRide ? running === 'park' || running === 'unlock' : inProgress}
      disabled={isGroupRide ? isBusy : isEnding}
      onPress={() => (isGroupRide ? run(kind, rental.id, toggle) : toggle())}
      style={styles.phase}
    />
  );
}

function EndButton({ rental }: { rental: Rental }) {
  const styles = useStyles(sheet);
  const { isGroupRide, isBusy, kind, run, options } = useGroupTurn(rental);
  const { endRental, inProgress } = useEndRental(options);
  // In a group the title carries the vehicle's code, so that the rider sees which ride ends. A
  // vehicle without a code gets the general title.
  const code = isGroupRide ? rental.vehicle?.code : undefined;
  // Loading and disabled differ in a group: the spinner follows this vehicle's own 'end', the
  // block follows whatever the group is doing. Alone, both follow `inProgress`.
  return (
    <Button
      title={code ? strings('GroupRide.endVehicle', { code }) : strings('VehicleSheets.endRental')}
      size="small"
      isLoading={isGroupRide ? kind === 'end' : inProgress}
      disabled={isGroupRide ? isBusy : inProgress}
      onPress={() => (isGroupRide ? run('end', rental.id, endRental) : endRental())}
      style={styles.end}
      testID={ActiveRentalTestID.endButton}
    />
  );
}

/**
 * Leads to the place where the vehicle has to be returned. It stands where the end button will be once the vehicle
 * is near.
 */
function BringMeBackButton({ rental }: { rental: Rental }) {
  const styles = useStyles(sheet);
  const { track } = useAnalytics();
  const place = useAppSelector((state) => selectReturnPoint(state, rental));
  return (
    <Button
      title={strings('Map.bringMeBack')}
      size="small"
      onPress={() => {
        // Tracked before the directions are asked for, so the tap counts whatever comes of them.
        track(AnalyticsEvent.BringMeBackTapped, { rentalId: rental.id });
        getMapDirections(place);
      }}
      style={styles.end}
    />
  );
}

function ExtendBookingButton() {
  const { navigate } = useSheetNavigation();
  const { track } = useAnalytics();
  const { booking, canExtendBooking } = useExtendBooking();
  // The check for a booking also lets the press handler below read `booking.id` without another
  // test.
  if (!booking || !canExtendBooking) return null;
  return (
    <Button
      title={strings('Booking.extendBooking')}
      variant="outline"
      size="small"
      onPress={() => {
        track(AnalyticsEvent.BookingExtendOpened, { bookingId: booking.id });
        navigate('ExtendBooking');
      }}
    />
  );
}

/**
 * The park button keeps at least 30% of the row, and `end` grows into the rest. The return button
 * shares that style, so the row doesn't shift when the two swap.
 */
const sheet = StyleSheet.create(({ spacing }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'] },
  phase: { alignSelf: 'center', minWidth: '30%' },
  end: { flex: 1 },
}));
