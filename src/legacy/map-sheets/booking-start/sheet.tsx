/*
 * Shows a booked vehicle with its charge, its place and the stations for pick-up and return, and
 * lets the rider locate it or start the rental. The booking comes from the store; station,
 * category and settings are looked up there by the ids that it holds. The start button hands over
 * to useStartBooking, which runs the tutorials and required screens before the pick-up, while
 * locating is dispatched directly.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { PickUpReturnInfoCard } from '#/bookings/parts/pick-up-return-info-card';
import { ButtonSubmit, ModalElements, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { NavigationService } from '#/foundation/navigation';
import { getDirectionAndDistance } from '#/foundation/places/position';
import type { Booking } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { limitTextLength } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { getVehicleIndicator } from '#/foundation/texts/vehicle-names';
import { Fact, WalkingTime } from '#/legacy/vehicle-sheets/facts';
import { DamageReportIcon } from '#/legacy/vehicle-sheets/preview/damage-report-icon';
import { ParkingSpotBadge } from '#/legacy/vehicle-sheets/preview/parking-spot-badge';
import { locateVehicle } from '#/rental/actions';
import { Sheet } from '../../sheet';
import { useStartBooking } from './start';
import { VehicleImageWithPlate } from './vehicle-image';

/** A booked vehicle that waits at its station. */
export function BookingWithEndStationStartModal() {
  // Checked out here so that the content can rely on a booking and call its hooks without
  // conditions.
  const booking = useAppSelector(({ map }) => map.activeBooking.booking);
  return (
    booking && (
      <Sheet>
        <Content booking={booking} />
      </Sheet>
    )
  );
}

/** "80% - 45km" */
const describeCharge = ({ stateOfCharge, remainingKilometers }: NonNullable<Booking['vehicle']>) =>
  remainingKilometers ? `${stateOfCharge}% - ${remainingKilometers}km` : `${stateOfCharge} %`;

function Content({ booking }: { booking: Booking }) {
  const dispatch = useAppDispatch();
  const { vehicle, branchId, endBranchId, vehicleCategoryId, startTime, endTime } = booking;
  const branches = useAppSelector(({ map }) => map.branch);
  // May find nothing. The picture is then empty, and the start goes on without extra screens,
  // because the required steps are read from the category.
  const category = useAppSelector(({ map }) =>
    map.vehiclesCategories.categories.find(({ id }) => id === vehicleCategoryId),
  );
  const settings = useAppSelector(({ auth }) => auth.settings);
  const { showDamageReport } = useAppSelector(selectRentalSettings);
  const isLocating = useAppSelector(({ map }) => map.locateVehicle.inProgress);
  // Keeps the start button off while the store reports a running pick-up. The guard inside
  // useStartBooking covers only the time before, while tutorials are looked up.
  const isPickingUp = useAppSelector(({ map }) => map.pickUp.inProgress);
  const start = useStartBooking(booking, category);

  const station = branches.find(({ id }) => id === branchId);
  // A booking whose return station isn't given or isn't among the loaded branches is shown as
  // returning to where it starts.
  const returnStation = branches.find(({ id }) => id === endBranchId) ?? station;
  const position = station?.position;
  // Asks for the way to the station once its position is known and again when the store holds
  // another position object. The result isn't used here, so the promise is left alone.
  useEffect(() => {
    if (position) void getDirectionAndDistance({ position });
  }, [position]);

  const vehicleId = vehicle?.id;
  // An empty street counts as missing too, so the address of the return station is used instead.
  const street = station?.contactInfo?.address?.street || returnStation?.contactInfo?.address?.street;
  // Trimmed so that a note made only of spaces counts as none; the walking time is then shown in
  // place of the badge.
  const note = vehicle?.parkingReport?.note?.trim();
  // The title takes the first name that isn't empty: the vehicle's own indicator, then the
  // category's name in the app, then its plain name. Reporting damage needs both the operator's
  // setting and a vehicle id, since the report is filed under that id. Locating needs the id as
  // well, so its button is off without one.
  return (
    <>
      <View style={styles.header}>
        <VehicleImageWithPlate
          imageUri={category?.appProperties?.image ?? ''}
          licensePlate={vehicle?.licensePlate}
        />
        <View style={styles.facts}>
          <View style={styles.title}>
            <Title accessibilityRole="header" numberOfLines={2} style={[styles.name, { color: ink() }]}>
              {getVehicleIndicator(settings.vehicles.identifier, vehicle, category) ||
                category?.appProperties?.name ||
                category?.name}
            </Title>
            {showDamageReport && vehicleId ? (
              <DamageReportIcon
                settings={settings}
                handleDamageReport={() =>
                  NavigationService.navigate('DamageReport', {
                    vehicleId,
                    categoryId: vehicleCategoryId,
                    source: 'booking_modal',
                  })
                }
              />
            ) : null}
          </View>
          {street ? <Fact icon="map-pin">{limitTextLength(street, 20)}</Fact> : null}
          {vehicle?.stateOfCharge ? <Fact icon="battery">{describeCharge(vehicle)}</Fact> : null}
          {note ? (
            <ParkingSpotBadge note={note} />
          ) : (
            <Fact icon="walking">
              <WalkingTime />
            </Fact>
          )}
        </View>
      </View>
      <ModalElements.Separator hasLine style={styles.line} />
      <PickUpReturnInfoCard type="pickUp" date={startTime} branch={station} enableGetDirection />
      <ModalElements.Separator hasLine style={styles.line} />
      <PickUpReturnInfoCard type="return" date={endTime} branch={returnStation} enableGetDirection />
      <View style={styles.buttons}>
        <View style={styles.locate}>
          <ButtonSubmit
            white
            icon="notification"
            accessibilityLabel={strings('VehicleSheets.actions.locate')}
            inProgress={isLocating}
            disabled={!vehicleId}
            call={() => vehicleId && dispatch(locateVehicle({ vehicleId }))}
          />
        </View>
        <View style={styles.start}>
          <ButtonSubmit
            text={strings('Bookings.scanToStart')}
            inProgress={isPickingUp}
            disabled={isPickingUp}
            call={start}
          />
        </View>
      </View>
    </>
  );
}

/**
 * The two buttons share the width 2 to 8: of 300 points left after the gap, locating gets 60 and
 * starting 240. The facts take what the picture leaves, so long names wrap instead of pushing it
 * aside.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', gap: 12 },
  facts: { flex: 1, gap: 6 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  name: { flex: 1, fontSize: 18, lineHeight: 23, fontWeight: '700' },
  line: { marginVertical: 12 },
  buttons: { flexDirection: 'row', gap: 12, minHeight: 75, alignItems: 'center', marginTop: 8 },
  locate: { flex: 2 },
  start: { flex: 8 },
});
